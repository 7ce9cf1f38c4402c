/*
 * Keeps a pool of arrow highlights and turns requests for bubbles and boards into parameters for
 * the PopupQueue. A highlight is known to callers by its index in the pool, which grows when none
 * is free and doesn't shrink. Arrows ask back here for what they must keep clear of: the
 * interface, the arrows before them and the things shown on the pasture. Dialogs hand their
 * callbacks on to the queue, and it is through these that a tutorial continues.
 */
#include "Scripts/Tutorial/TutorialDisplay.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/Adventures/AdventureDisplay.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Sheep/SheepParts/SheepPartHead.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateTutorialTalk.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Tutorial/TutorialHighlight.h"

#include <algorithm>
#include <utility>

class PopupSpeechbubble;
class PopupTutorialBoard;

const ComponentClass<TutorialDisplay> TutorialDisplay::registered = ComponentClass<TutorialDisplay>("TutorialDisplay")
    .Field("arrowDown", &TutorialDisplay::arrowDown)
    .Field("arrowUp", &TutorialDisplay::arrowUp)
    .Field("highlightBackground", &TutorialDisplay::highlightBackground)
    .Field("defaultMaterial", &TutorialDisplay::defaultMaterial)
    .Field("highlightTextMaterial", &TutorialDisplay::highlightTextMaterial);

using Visibility = PopupQueue::Visibility;

// Constructor and destructor stand here because the unique_ptrs need the complete
// TutorialHighlight, which the header only declares.
TutorialDisplay::TutorialDisplay() = default;
TutorialDisplay::~TutorialDisplay() = default;

// Takes the first free highlight or adds one, and returns its index. With three in the pool and
// the second free the answer is 1; with none free it is 3. Since numbers are given out again, a
// caller must forget its own after hiding, or it may later hide another's arrow.
int TutorialDisplay::ShowHighlight(SceneObject* target, const std::string& description, Direction direction, float height, bool hideIfOutOfScreen,
    Vector3 offset)
{
    auto free = std::ranges::find_if(mHighlights, [](const auto& one) { return one->IsAvailable(); });
    // Inserting may move the vector's storage, so the iterator has to be taken from the result.
    if (free == mHighlights.end())
        free = mHighlights.insert(free, std::make_unique<TutorialHighlight>(*this));
    (*free)->ShowHighlight(target, description, direction, offset, height, hideIfOutOfScreen);
    return static_cast<int>(free - mHighlights.begin());
}

// A target on the pasture gives its own position. One on the interface is seen by another camera,
// so its place goes through the screen: from the interface camera to pixels, and from there to the
// world.
Vector3 TutorialDisplay::GetPlaceOnPasture(const SceneObject& target)
{
    const Vector3 place = target.transform()->position();
    const Camera* ui = target.layer() == LayerID::UI ? GlobalGameObjects::UICamera() : nullptr;
    if (!ui)
        return place;
    // The middle of the collider is used if there is one, otherwise the object's position.
    const Collider* shape = target.InChildren<Collider>();
    return Helper::GetWorldPositionForScreenPosition(ui->WorldToScreen(shape ? shape->bounds().center : place));
}

// Other numbers are ignored, so -1 may be passed for "none shown".
void TutorialDisplay::HideHighlight(int index)
{
    if (index >= 0 && index < static_cast<int>(mHighlights.size()))
        mHighlights[static_cast<size_t>(index)]->HideHighlight();
}

// ---------------------------------------------------------------- What arrows have to know

std::vector<Collider*> TutorialDisplay::FindInterface(const SceneObject& target)
{
    // Radius around the interface camera; colliders farther away aren't found.
    constexpr float kAll = 20;
    const Camera* ui = GlobalGameObjects::UICamera();
    const SceneObject* arrows = TutorialSystem::GetTutorialDisplay() ? TutorialSystem::GetTutorialDisplay()->object() : nullptr;
    std::vector<Collider*> found = ui ? Physics::Sphere(ui->transform()->position(), kAll, Layers::MaskOf(LayerID::UI)) : std::vector<Collider*>();
    // Walks up the parents of each collider: it is dropped if the target or this display is the
    // object itself or anywhere above it. Otherwise an arrow would give way to its own target or
    // to other parts of the display.
    std::erase_if(found, [&](const Collider* one) {
        for (const SceneObject* part = one->object(); part; part = part->parent())
            if (part == &target || part == arrows)
                return true;
        return false;
    });
    return found;
}

// Stops at the asking highlight, so that each arrow gives way only to those before it in the pool
// and two never dodge each other. Of three that are seen, the first gets nothing and the third
// gets four rectangles, an arrow and its words from each of the other two.
void TutorialDisplay::AddOtherArrows(const TutorialHighlight& highlight, std::vector<Rect>& taken) const
{
    for (const auto& other : mHighlights)
        if (other.get() == &highlight)
            return;
        else if (other->isSeen())
        {
            taken.push_back(other->place().arrow);
            taken.push_back(other->place().words);
        }
}

std::vector<Rect> TutorialDisplay::FindShownThings() const
{
    std::vector<const SceneObject*> things;
    for (const auto& arrow : mHighlights)
        if (arrow->isSeen())
            things.push_back(arrow->target());
    // The cast gives null when no popup is open or when it is of another kind; then nobody speaks.
    if (const auto* bubble = dynamic_cast<const PopupQueue::PopupSpeechbubbleParameters*>(PopupQueue::currentlyOpenPopupParameters().get()))
        things.push_back(bubble->Target);
    std::vector<Rect> places;
    // Targets that are gone are passed over, as are those on the interface, which FindInterface
    // covers.
    for (const SceneObject* thing : things)
        if (thing && thing->layer() != LayerID::UI)
            places.push_back(TutorialHighlight::FindThing(*thing));
    return places;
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
    // The game goes on behind the bubble.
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

// The same callback serves for confirming and cancelling, so the tutorial goes on whichever way
// the bubble is closed.
void TutorialDisplay::LetSheepTalk(SceneObject& sheep, const std::string& text, bool smiles, const Action& closedCallback)
{
    if (auto* states = sheep.Get<SheepStateMachine>())
        states->Force<StateTutorialTalk>([&](StateTutorialTalk& talk) { talk.useSmileAnimation = smiles; });
    const auto* head = sheep.Only<SheepPartHead>();
    // The bubble hangs at the head if the sheep has one. The sign of the sheep's scale tells which
    // way it is turned: 1 gives faceLeft true, -1 false.
    ShowSpeechBubble(head ? head->object() : &sheep, text, sheep.transform()->localScale().x > 0, closedCallback, closedCallback);
}

static std::shared_ptr<PopupQueue::PopupSpeechbubbleParameters> HudBubble(SceneObject* target, const std::string& text, TutorialDisplay::Action confirm,
    TutorialDisplay::Action cancel)
{
    auto bubble = Bubble(target, text, std::move(confirm), std::move(cancel));
    bubble->faceLeft = false;
    // Bubble hides the shop; here it has to stay visible, and the book's bubble builds on this
    // too.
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
    bubble->OnTurn = [] {                               // the shop may come back only then, from behind another dialog
        if (const AdventureDisplay* book = GlobalGameObjects::AdventureDisplay(); book && book->IsBehindShop())
            GlobalGameObjects::ShopHud()->CloseShop();
    };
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
