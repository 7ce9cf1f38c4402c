/*
 * Builds a challenge dialog out of scene objects: background, headline, a box with the task, the
 * buttons and the rewards, plus a ring for the time that is left if there is a limit. Create runs
 * the whole construction in one go; most parts are made as loose objects and then hung in by
 * Place. The rewards take their height from the confirming button, so the buttons have to exist
 * first. A press goes through the wrapper in GetButtons, which closes the dialog before it runs
 * the action.
 */
#include "Scripts/Menu/Popups/PopupChallengeBase.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/Player/Experience/ExperienceDisplay.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/CooldownMeshGenerator.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

class PopupYesNo;
using Look = PopupConfiguration;

const ComponentClass<PopupChallengeBase> PopupChallengeBase::registered = ComponentClass<PopupChallengeBase>("PopupChallengeBase").Base<Popup>();

SceneObject* PopupChallengeBase::Place(SceneObject* object, SceneObject* parent, Vector3 position)
{
    object->SetParent(parent, Keep::Local);
    object->transform()->setLocalPosition(position);
    return object;
}

// The text sits in a child of a carrier, and the carrier gets the position. To move or turn the
// text later, use its parent, as AddTask does.
TextBox* PopupChallengeBase::AddText(SceneObject* parent, const char* name, const std::string& text, Material* material, Vector3 position)
{
    SceneObject* carrier = Place(SceneObject::Create(name), parent, position);
    return Helper::CreateText(*SceneObject::Create("Main", carrier), material, text);
}

// Scales the sprite evenly until its height, or else its longer side, equals size: 4 by 2 units
// with size 1 give a scale of 0.5 by height and 0.25 by the longer side. Without a sprite the
// object is still made, unscaled.
SceneObject* PopupChallengeBase::CreatePicture(SceneObject* parent, const char* name, Sprite* sprite, float size, bool isHeight)
{
    SceneObject* picture = SceneObject::Create(name, parent);
    picture->Add<SpriteRenderer>()->setSprite(sprite);
    if (sprite)
        picture->transform()->setLocalScale(Vector3::one() * (size / (isHeight ? sprite->size().y : std::max(sprite->size().x, sprite->size().y))));
    return picture;
}

// As a child of the picture the overlay shares its scale, which applies to depth as well. A
// negative depth puts it in front.
void PopupChallengeBase::AddOverlay(SceneObject* picture, Sprite* sprite, Color color, float depth)
{
    if (!sprite)
        return;
    SceneObject* overlay = SceneObject::Create("Overlay", picture);
    overlay->transform()->setLocalPosition({ 0, 0, depth });
    overlay->Add<SpriteRenderer>()->setSprite(sprite);
    overlay->Get<SpriteRenderer>()->setColor(color);
}

// ---------------------------------------------------------------- Building it

void PopupChallengeBase::Create(const Parameters& parameters, const std::string& analyticsHandler, const Action& callbackRemove)
{
    mSoundAppear = "sfx_popup_challenge_appears";
    mSoundDisappear = "sfx_popup_challenge_disappears";
    backbuttonCallback = parameters.CallbackConfirm;
    const Vector2 size = mPopupSize;

    CreateBackground(size, mPopupBorder)->PlaceOn(object(), {});
    CreateHeadline(parameters.Headline);
    // With the default size of 2 by 1.1 the box is 1.4 by 0.363, and its lower edge lies at 1.1 -
    // 0.363 - 0.15125 - 0.0825 - 0.11 = 0.39325.
    const Vector2 description = size * Vector2(0.7f, 0.33f);
    Place(CreateDescription(description, parameters), object(), { 0.15f * size.x, size.y - description.y - mHeadLineHeight - mOffset - 0.1f * size.y, -0.01f });

    constexpr float kButtonScale = 0.275f;
    constexpr float kRingRadius = 0.1f;
    // CreateTimeRing divides by the total, so it may only be called behind this check.
    const bool isTimed = parameters.secondsTotal > 0;
    // A timed challenge gets no dustbin even if there is a callback for it: the ring stands in
    // that corner instead.
    SceneObject* buttons = GetButtons(size, kButtonScale, isTimed ? Action() : callbackRemove, parameters.CallbackConfirm, mPopupBorder);
    Place(buttons, object(), {});
    if (isTimed)
        Place(CreateTimeRing(parameters.secondsLeft, parameters.secondsTotal, kRingRadius), buttons,
            Vector3(kButtonScale / 2 + kRingRadius, kButtonScale / 2 + kRingRadius, -0.05f));
    const Vector2 rewards = { 0.4f * size.x, 0.125f };
    // Child(0) is the confirming button, because GetButtons makes it first; an override has to
    // keep that order. Taking off half the box's height puts the rewards level with the middle of
    // the button.
    Place(CreateRewards(rewards, parameters), object(), { 0.3f * size.x, buttons->Child(0)->transform()->localPosition().y - rewards.y / 2, -0.075f });

    // Centres the dialog in what the ad leaves free: with a height of 1000 and an ad of 100, its
    // middle is at 450. Half the size is taken off because the origin is a corner.
    const float free = static_cast<float>(Screen::Height()) - Config::GetAdHeight(true);
    transform()->setPosition(GlobalGameObjects::UICamera()->ScreenToWorld({ static_cast<float>(Screen::Width()) / 2, free / 2, 1 }) - Vector3(size / 2));
    object()->SetLayer(LayerID::UI, true);
    GoogleAnalyticsHandler::LogView(analyticsHandler);
}

// Without a key there is no headline, but Create still keeps its space free.
void PopupChallengeBase::CreateHeadline(const std::string& key)
{
    if (key.empty())
        return;
    const PopupProvider* look = GlobalGameObjects::PopupProvider();
    TextBox* text = AddText(object(), "TextboxCarrier", kzutil::Language::Get(key), look->materialChallengeTitle,
        { mPopupSize.x / 2, mPopupSize.y - mHeadLineHeight / 2 - mOffset, -0.05f });
    FitTextBoxInSpace(*text, (mPopupSize.x * Look::HeadlineWidthPercentage() - 0.5f) * 1.2f, mHeadLineHeight, FONT_SIZE_HEADLINE);
    Helper::CreateTextShadow(*text, look->materialBackground, { 0, -0.015f }, 0, Color(0.133f, 0.314f, 0.455f));
    // The second shadow drops twice as far and is pushed back by 0.01, so that it lies behind the
    // first.
    Helper::CreateTextShadow(*text, look->materialShadow, { 0, -0.03f }, 0)->transform()->Translate({ 0, 0, 0.01f });
}

SceneObject* PopupChallengeBase::CreateDescription(Vector2 size, const Parameters& parameters) const
{
    constexpr float kBorder = 0.1f;
    const PopupProvider* look = GlobalGameObjects::PopupProvider();
    SceneObject* root = SceneObject::Create("Description");
    StretchBox::Create(size.x, size.y, kBorder, Look::ChallengeDescriptionBackground(), Look::PopupBackgroundMaterial())->PlaceOn(root, {});
    StretchBox::Create(size.x, size.y, kBorder, Look::ChallengeDescriptionBackgroundOverlay(), Look::PopupBackgroundMaterial())
        ->PlaceOn(root, { 0, 0, -0.005f })
        ->SetColor(Look::ChallengeDescriptionBackgroundOverlayColor());

    AddTask(root, size, parameters, look->materialChallengeDescription);
    return root;
}

// The picture gets a square on the left, as wide as the box is high, and the text gets the rest.
// In a box of 1.4 by 0.363 the middle of that rest is at (1.4 + 0.363) / 2 = 0.8815.
void PopupChallengeBase::AddTask(SceneObject* box, Vector2 size, const Parameters& parameters, Material* textMaterial)
{
    SceneObject* icon = CreatePicture(box, "Icon", parameters.TargetIcon, 0.8f * size.y, false);
    // Things of the landscape are drawn from their foot.
    const Vector3 middle = icon->Get<SpriteRenderer>()->localBounds().center * icon->transform()->localScale().x;
    // Takes off the scaled offset between the sprite's pivot and its middle, so that the visible
    // middle ends up in the middle of the square.
    icon->transform()->setLocalPosition({ size.y / 2 - middle.x, size.y / 2 - middle.y, -0.05f });
    AddOverlay(icon, parameters.OverlayIcon, parameters.OverlayColor, -0.1f);
    if (parameters.TargetAmount > 0)
    {
        TextBox* amount = AddText(box, "TextAmount", Format("x {0}", parameters.TargetAmount), GlobalGameObjects::PopupProvider()->materialChallengeAmount,
            { 0.0625f * size.x, size.y, -0.075f });
        FitTextBoxInSpace(*amount, 0.25f * size.x, 0.35f * size.y, FONT_SIZE_RESOURCES);
        amount->object()->parent()->transform()->setLocalRotation(Quaternion::Euler(0, 0, 8));
    }
    std::string task = parameters.Description;
    kzutil::Language::ReplaceParams("number", std::to_string(parameters.TargetAmount), task);
    const Vector3 place = { (size.x + size.y) / 2, 0.55f * size.y, -0.075f };
    TextBox* text = AddText(box, "TextDescription", task, textMaterial, place);
    FitTextBoxInSpace(*text, 0.9f * (size.x - size.y), 0.75f * size.y, FONT_SIZE_TEXT);
    // Up to two lines stay as they are. Three or more move left by 0.09 * 1.4 = 0.126 while a pad
    // is active, and are fitted anew into 0.8 instead of 0.9 of the free width.
    if (text->lineCount() <= 2 || GamePadController::GetActiveGamePads().empty())
        return;
    // The pad's frame around the button below needs some room.
    text->object()->parent()->transform()->setLocalPosition(place - Vector3(0.09f * size.x, 0));
    FitTextBoxInSpace(*text, 0.8f * (size.x - size.y), 0.75f * size.y, FONT_SIZE_TEXT);
}

// The amount stands on the left of its picture.
SceneObject* PopupChallengeBase::CreateRewards(Vector2 size, const Parameters& parameters) const
{
    constexpr float kGap = 0.02f;
    SceneObject* root = SceneObject::Create("Rewards");
    // The empty root is still returned, so that the caller can place it in any case.
    if (parameters.SolvedResourceAmount == 0 && parameters.SolvedExpAmount == 0)
        return root;
    StretchBox::Create(size.x, size.y, 0.1f, Look::ChallengeRewardBackground(), Look::PopupBackgroundMaterial())->PlaceOn(root, {});
    // Lays out from the right. In a box 0.125 high a square picture is 0.175 wide; with right at
    // 0.4 its middle is at 0.4 - 0.0875 - 0.02 = 0.2925, and the number ends at 0.4 - 0.175 - 0.04
    // = 0.185.
    const auto add = [&](const char* name, Sprite* sprite, int amount, float right) {
        SceneObject* icon = CreatePicture(root, name, sprite, 1.4f * size.y, true);
        const float width = icon->Get<SpriteRenderer>()->bounds().size().x;
        icon->transform()->setLocalPosition({ right - width / 2 - kGap, size.y / 2, -0.05f });
        TextBox* text = AddText(root, "Amount", std::to_string(amount), GlobalGameObjects::PopupProvider()->materialChallengeReward,
            { right - width - 2 * kGap, size.y / 2, -0.05f });
        text->setAlignment(TextBox::Alignment::kRight);
        text->setAnchorX(TextBox::AnchorX::kRight);
        FitTextBoxInSpace(*text, size.x / 4, 0.925f * size.y, FONT_SIZE_RESOURCES);
        return icon;
    };
    // The resource ends at the middle of the box, the experience at its right edge. Each keeps its
    // half even if the other is missing.
    if (parameters.SolvedResourceAmount > 0)
        AddOverlay(add("ResourceIcon", parameters.rewardIcon, parameters.SolvedResourceAmount, size.x / 2), parameters.rewardOverlayIcon,
            parameters.rewardOverlayColor, -0.001f);
    const ExperienceDisplay* experience = GlobalGameObjects::ExperienceDisplay();
    if (parameters.SolvedExpAmount > 0 && experience)
        add("ExpIcon", experience->ExperienceBubbleWithShadow, parameters.SolvedExpAmount, size.x);
    return root;
}

// Rounds down to whole units: 9000 seconds give "2h", 3599 give "59m" and 59 give "59s".
std::string PopupChallengeBase::TimeText(int secondsLeft)
{
    if (secondsLeft >= 7200)
        return Format("{0}h", secondsLeft / 3600);
    if (secondsLeft >= 3600)
        return ">1h";
    return secondsLeft >= 60 ? Format("{0}m", secondsLeft / 60) : Format("{0}s", secondsLeft);
}

SceneObject* PopupChallengeBase::CreateTimeRing(int secondsLeft, int totalSeconds, float radius)
{
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    SceneObject* root = SceneObject::Create("timeIndicator");
    SceneObject* back = CreatePicture(root, "meshBackground", shop->cooldownBackground, 2 * 1.15f * radius, false);
    back->transform()->setLocalPosition({ 0, 0, 0.01f });
    auto* ring = SceneObject::Create("meshForeground", root)->Add<CooldownMeshGenerator>();
    ring->sprite = shop->cooldownSprite;
    ring->radius = radius;
    ring->Init();
    // The first value is the share of time that is gone: 30 of 120 seconds left give 0.75. Without
    // the casts the division would yield 0 for any time below the total.
    ring->UpdateMesh(1 - Clamp01(static_cast<float>(secondsLeft) / static_cast<float>(totalSeconds)), 1);
    TextBox* text = AddText(root, "textCarrier", TimeText(std::max(secondsLeft, 0)), GlobalGameObjects::PopupProvider()->materialChallengeReward, { 0, 0, -0.05f });
    FitTextBoxInSpace(*text, 1.35f * radius, radius, 1);        // its letters have a rim
    return root;
}

// ---------------------------------------------------------------- Buttons

SceneObject* PopupChallengeBase::CreateButton(SceneObject& root, const char* name, Sprite* icon, float scale, Action callback)
{
    SceneObject* button = BasicButton::CreateButton(name, icon, std::move(callback), &root, InputHandler::PRIORITY_HUD_POPUPS, true, 0.1f);
    button->transform()->setLocalScale(Vector3::one() * scale);
    return button;
}

// The confirming button is always there: it closes the dialog. Who presses the dustbin is asked once more; "no" accepts.
SceneObject* PopupChallengeBase::GetButtons(Vector2 size, float scale, const Action& negativeCallback, const Action& positiveCallback, float border)
{
    // With the defaults, 0.275 * 0.5 * 0.85 keeps the buttons about 0.117 away from the edges.
    const float margin = scale * border * 0.85f;
    SceneObject* root = SceneObject::Create("Buttons");
    // Wraps a button's action: nothing happens while the dialog takes no input; otherwise it
    // closes first and then acts. An empty action just closes.
    const auto answer = [this](Action act) {
        return [this, act = std::move(act)] {
            if (!CanProcessInputs())
                return;
            ClosePopup();
            if (act)
                act();
        };
    };
    // Reads half the drawn size, so the button must have its scale already; CreateButton sees to
    // that.
    const auto place = [&](SceneObject* button, bool isRight) {
        const Vector3 half = button->Get<SpriteRenderer>()->bounds().size() / 2;
        button->transform()->setLocalPosition({ isRight ? size.x - half.x - margin : half.x + margin, half.y + margin, -0.05f });
    };
    SceneObject* confirm = CreateButton(*root, "ButtonConfirm", Look::ButtonAccept(), scale, answer(positiveCallback));
    defaultInputHandler = confirm->Get<InputHandler>();
    place(confirm, true);
    // The press itself removes nothing: negativeCallback only runs once the question is confirmed.
    // Both actions are captured by copy, as they are called after this method has returned.
    if (negativeCallback)
        place(CreateButton(*root, "ButtonRemove", Look::ButtonDustBin(), scale, answer([this, negativeCallback, positiveCallback] {
            mIsAskingOnceMore = true;
            auto question = std::make_shared<PopupQueue::PopupYesNoParameters>();
            question->Title = "T_SKIP_CHALLENGE";
            question->CallbackConfirm = negativeCallback;
            question->CallbackCancel = positiveCallback;
            PopupQueue::CreatePopup<PopupYesNo>(question);
            GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_SKIP_QUEST_POPUP);
        })), false);
    return root;
}

// The callback is taken out of its member before the call, so that closing again can't run it
// twice. After a press it runs before the button's own action.
void PopupChallengeBase::ClosePopup()
{
    RemovePopup(object());
    if (const Action cancel = std::exchange(mCancelCallback, nullptr))
        cancel();
}
