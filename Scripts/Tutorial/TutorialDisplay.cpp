#include "Scripts/Tutorial/TutorialDisplay.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Tutorial/TutorialHighlight.h"

#include <algorithm>

class PopupSpeechbubble;
class PopupTutorialBoard;

const ComponentClass<TutorialDisplay> TutorialDisplay::registered = ComponentClass<TutorialDisplay>("TutorialDisplay")
    .Field("arrowDown", &TutorialDisplay::arrowDown)
    .Field("arrowUp", &TutorialDisplay::arrowUp)
    .Field("highlightBackground", &TutorialDisplay::highlightBackground)
    .Field("defaultMaterial", &TutorialDisplay::defaultMaterial)
    .Field("highlightTextMaterial", &TutorialDisplay::highlightTextMaterial);

using Visibility = PopupQueue::Visibility;

TutorialDisplay::TutorialDisplay() = default;
TutorialDisplay::~TutorialDisplay() = default;

int TutorialDisplay::ShowHighlight(SceneObject* target, const std::string& description, Direction direction, float height, bool hideIfOutOfScreen,
    Vector3 offset)
{
    auto free = std::ranges::find_if(mHighlights, [](const auto& one) { return one->IsAvailable(); });
    if (free == mHighlights.end())
        free = mHighlights.insert(free, std::make_unique<TutorialHighlight>(*this));
    (*free)->ShowHighlight(target, description, direction, offset, height, hideIfOutOfScreen);
    return static_cast<int>(free - mHighlights.begin());
}

void TutorialDisplay::HideHighlight(int index)
{
    if (index >= 0 && index < static_cast<int>(mHighlights.size()))
        mHighlights[static_cast<size_t>(index)]->HideHighlight();
}

float TutorialDisplay::FindFreeHeight(const TutorialHighlight& highlight) const
{
    constexpr float kGap = 0.02f;
    std::vector<Rect> taken;
    bool isBefore = true;
    for (const auto& other : mHighlights)
    {
        isBefore &= other.get() != &highlight;
        if (isBefore)
            taken.push_back(other->caption());
        if (other.get() != &highlight)
            taken.push_back(other->arrow());
    }
    Rect words = highlight.caption();
    const auto covers = [&](const Rect& one) {
        return one.width > 0 && words.x < one.xMax() && one.x < words.xMax() && words.y < one.yMax() && one.y < words.yMax();
    };
    for (auto found = taken.begin(); (found = std::ranges::find_if(taken, covers)) != taken.end();)
        words.y = found->yMax() + kGap;
    return words.y;
}

// ---------------------------------------------------------------- Dialogs

static std::shared_ptr<PopupQueue::PopupSpeechbubbleParameters> Bubble(SceneObject* target, const std::string& text, TutorialDisplay::Action confirm,
    TutorialDisplay::Action cancel)
{
    auto bubble = std::make_shared<PopupQueue::PopupSpeechbubbleParameters>();
    bubble->Description = text;
    bubble->Target = target;
    bubble->CallbackConfirm = std::move(confirm);
    bubble->CallbackCancel = std::move(cancel);
    bubble->ShouldPause = false;
    bubble->ShopVisibility = Visibility::kHide;
    bubble->ResourceDisplayVisibility = Visibility::kHide;
    return bubble;
}

void TutorialDisplay::ShowSpeechBubble(SceneObject* target, const std::string& text, bool faceLeft, Action confirmCallback, Action cancelCallback)
{
    const auto bubble = Bubble(target, text, std::move(confirmCallback), std::move(cancelCallback));
    bubble->faceLeft = faceLeft;
    PopupQueue::CreatePopup<PopupSpeechbubble>(bubble);
}

static std::shared_ptr<PopupQueue::PopupSpeechbubbleParameters> HudBubble(SceneObject* target, const std::string& text, TutorialDisplay::Action confirm,
    TutorialDisplay::Action cancel)
{
    auto bubble = Bubble(target, text, std::move(confirm), std::move(cancel));
    bubble->faceLeft = false;
    bubble->ShopVisibility = Visibility::kShow;
    bubble->offsetPercentageX = 0.5f;
    bubble->animationTrigger = "Talk";
    return bubble;
}

void TutorialDisplay::ShowSpeechBubbleShop(SceneObject* target, const std::string& text, Action confirmCallback, Action cancelCallback)
{
    PopupQueue::CreatePopup<PopupSpeechbubble>(HudBubble(target, text, std::move(confirmCallback), std::move(cancelCallback)));
}

void TutorialDisplay::ShowSpeechBubbleBook(SceneObject* target, const std::string& text, Action confirmCallback, Action cancelCallback)
{
    const auto bubble = HudBubble(target, text, std::move(confirmCallback), std::move(cancelCallback));
    bubble->BookVisibility = Visibility::kShow;
    bubble->arrowDown = false;
    PopupQueue::CreatePopup<PopupSpeechbubble>(bubble);
}

void TutorialDisplay::ShowBoardAnimation(const std::string& description, const std::string& animationName, Action confirmCallback)
{
    auto board = std::make_shared<PopupQueue::PopupTutorialBoardParameters>();
    board->Description = description;
    board->AnimationName = animationName;
    board->CallbackConfirm = std::move(confirmCallback);
    board->ShopVisibility = Visibility::kHide;
    board->ResourceDisplayVisibility = Visibility::kHide;
    board->AddBackgroundPlane = true;
    PopupQueue::CreatePopup<PopupTutorialBoard>(board);
}
