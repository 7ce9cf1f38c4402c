/*
 * Shows a text in a bubble whose arrow points at a target, and keeps it there while the target
 * moves. Create builds the bubble, places it once and starts FollowTarget, which places it again
 * in every frame as long as the popup takes input. The target may belong to the game's camera or
 * to the UI camera, while the bubble itself is on the UI layer, so places go through screen
 * coordinates. A module added to the speaker refers back to the popup and is removed in
 * ClosePopup, which also ends the tutorial and calls the callback.
 */
#include "Scripts/Menu/Popups/PopupSpeechbubble.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"
#include "Scripts/Interact/InputHandlers/InputModules/Sheep/SheepSpeechbubbleModule.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

#include <algorithm>

class TutorialSpeechbubble;

using Look = PopupConfiguration;

const ComponentClass<PopupSpeechbubble> PopupSpeechbubble::registered = ComponentClass<PopupSpeechbubble>("PopupSpeechbubble").Base<Popup>();
static const PopupClass<PopupSpeechbubble> dialog(&PopupSpeechbubble::Create);

// ---------------------------------------------------------------- Building it

SceneObject* PopupSpeechbubble::CreateBackgroundWithText(Vector2& size, const std::string& text, bool arrowDown, SceneObject*& box, SceneObject*& arrow)
{
    const float border = Look::StretchBoxBorderSize();
    SceneObject* root = SceneObject::Create("Popup_Speechbubble");
    auto* textBox = SceneObject::Create("TextboxCarrier", root)->Add<TextBox>();
    SetUpTextBox(*textBox, text, GlobalGameObjects::PopupProvider()->materialSpeechBubble, false);
    textBox->setAnchorX(TextBox::AnchorX::kCenter);
    textBox->setAnchorY(TextBox::AnchorY::kMiddle);
    // The text may use the full width but just 0.4 of the height that the caller offers.
    FitTextBoxInSpace(*textBox, size.x, size.y * 0.4f, 0.15f);
    // From here on 'size' is the box: the scaled text with 0.3 added both ways. A text of 1.2 by
    // 0.4 gives a box of 1.5 by 0.7.
    size = Vector2(textBox->meshBounds().size()) * textBox->transform()->localScale().x + Vector2(0.3f, 0.3f);
    textBox->transform()->setLocalPosition({ size.x / 2, size.y / 2 + 0.03f, -0.15f });

    box = StretchBox::Create(size.x, size.y, border, Look::SpeechbubbleStretchbox(), Look::PopupBackgroundMaterial())->PlaceOn(root, {})->object();

    // The arrow is made of two objects. The inner one carries its size, the outer one its place
    // and its mirroring, so PlaceOnTarget can set the outer scale to 1 or -1 without losing the
    // size. PlaceOnTarget finds them by the name "ArrowRoot" and as its first child.
    SceneObject* arrowRoot = SceneObject::Create("ArrowRoot", root);
    arrowRoot->transform()->setLocalPosition({ 0, arrowDown ? -0.0369f : size.y + 0.067f, -0.05f });
    arrow = SceneObject::Create("Arrow", arrowRoot);
    arrow->transform()->setLocalScale(Vector3::one() * (border * 0.6f));
    arrow->Add<SpriteRenderer>()->setSprite(arrowDown ? Look::SpeechbubbleArrow() : Look::SpeechbubbleArrowTop());
    return root;
}

Popup* PopupSpeechbubble::Create(const PopupQueue::PopupSpeechbubbleParameters& parameters)
{
    Vector2 size = { 1.5f, 1 };
    SceneObject* box = nullptr;
    SceneObject* arrow = nullptr;
    SceneObject* bubble = CreateBackgroundWithText(size, parameters.Description, parameters.arrowDown, box, arrow);
    auto* popup = bubble->Add<PopupSpeechbubble>();
    popup->mTarget = parameters.Target;
    popup->mSize = size;
    popup->mFaceLeft = parameters.faceLeft;
    popup->mBlockInputs = false;
    popup->backbuttonCallback = parameters.CallbackCancel;
    // Without a target this is the game's camera, so IsInWorld() is true then as well.
    popup->mReferenceCamera = parameters.Target && parameters.Target->layer() == LayerID::UI ? GlobalGameObjects::UICamera() : Camera::Game();

    auto* collider = box->Add<BoxCollider>();
    collider->setSize({ size.x, size.y, 0 });
    // The box has its origin in the lower left corner, so the collider is moved by half its size
    // to cover it.
    collider->setCenter({ size.x / 2, size.y / 2, 0 });
    box->Add<ModularInputHandler>()->SetPriority(InputHandler::PRIORITY_HUD_POPUPS);
    auto* button = box->Add<ButtonInputHandler>();
    button->ShouldBounce(false);
    button->OnInputEnd.Add(popup, &PopupSpeechbubble::ClosePopup);

    // Must be set before the bubble is placed, because PlaceOnTarget calculates with the world
    // scale.
    bubble->transform()->setLocalScale(Vector3::one() * (ScreenData::densityScale() * Config::GetAvailableScreenHeight(true)));
    bubble->SetLayer(LayerID::UI, true);
    PlaceOnTarget(*bubble, size, popup->TargetOnScreen(), parameters.offsetPercentageX, parameters.faceLeft, parameters.arrowDown);
    // The routine does not place the bubble until input is allowed, so the call above gives it its
    // place for the time of opening.
    popup->StartRoutine(popup->FollowTarget(parameters.offsetPercentageX, parameters.faceLeft, parameters.arrowDown));
    popup->AddModule();
    if (auto* animator = popup->mTarget && !parameters.animationTrigger.empty() ? popup->mTarget->Get<Animator>() : nullptr)
        animator->SetTrigger(parameters.animationTrigger);
    TutorialSystem::ShowTutorial<TutorialSpeechbubble>(box);
    return popup;
}

void PopupSpeechbubble::AddModule()
{
    if (!mTarget)
        return;
    // A sheep gets its own kind of module. For others in the world the input handler is looked for
    // among the parents too, but for a target in the UI just on the target itself. If there is
    // none, the bubble works without a module.
    const auto* sheep = mTarget->InParents<SheepStateMachine>();
    if (sheep)
        mModule = sheep->object()->Add<SheepSpeechbubbleModule>();
    else if (auto* speaker = IsInWorld() ? mTarget->InParents<ModularInputHandler>() : mTarget->Get<ModularInputHandler>())
        mModule = speaker->object()->Add<SpeechbubbleModule>();
    if (mModule)
        mModule->popup = this;
}

void PopupSpeechbubble::RemoveModule()
{
    // Setting mModule to null at the end makes a second call harmless. The module leaves its input
    // handler before it is destroyed, so that the handler does not go on using it.
    if (!mModule)
        return;
    mModule->setEnabled(false);
    mModule->RemoveFromInputHandler();
    Destroy(mModule.get());
    mModule = nullptr;
}

// ---------------------------------------------------------------- Where it is

Vector2 PopupSpeechbubble::TargetOnScreen() const
{
    return mTarget && mReferenceCamera ? Vector2(mReferenceCamera->WorldToScreen(mTarget->transform()->position())) : Vector2();
}

bool PopupSpeechbubble::IsInWorld() const { return mReferenceCamera == Camera::Game(); }

void PopupSpeechbubble::PlaceOnTarget(SceneObject& bubble, Vector2 size, Vector2 screenPosition, float offsetPercentageX, bool faceLeft, bool arrowDown)
{
    constexpr float kAbove = 0.25f;
    constexpr float kBelow = 0.2f;
    constexpr float kMouth = 0.15f;                     // from the target's middle
    const Camera& ui = *GlobalGameObjects::UICamera();
    const Vector2 low = ScreenHelper::GetScreenLowerLeftCorner(true);
    const Vector2 high = ScreenHelper::GetScreenUpperRightCorner(true, true);
    const Vector3 scale = bubble.transform()->worldScale();
    const Vector2 box = { size.x * scale.x, size.y * scale.y };
    const Vector3 target = ui.ScreenToWorld({ screenPosition, -1.25f });

    // An offset of 0 centres the box on the target, and 0.5 puts its left edge there. With a box 2
    // wide, an offset of 0.25 starts it 0.5 to the left of the target.
    Vector2 place = { target.x + box.x * (offsetPercentageX - 0.5f), arrowDown ? target.y + kAbove : target.y - box.y - kBelow };
    // The inner maximum matters when the box is larger than the screen: the upper limit would fall
    // below the lower one, which std::clamp does not allow. The box then keeps to the left or
    // lower edge and sticks out on the other side.
    place.x = std::clamp(place.x, low.x, std::max(low.x, high.x - box.x));
    place.y = std::clamp(place.y, low.y, std::max(low.y, high.y - box.y));
    // Runs again in every frame while following, so z can only stay or become smaller.
    bubble.transform()->setPosition({ place.x, place.y, std::min(bubble.transform()->position().z, target.z) });

    SceneObject* arrowRoot = bubble.Find("ArrowRoot");
    // Half the arrow's width in world units: the sprite's width times the inner object's scale
    // times that of the bubble.
    const float half = arrowRoot->Child(0)->Get<SpriteRenderer>()->localBounds().size().x * arrowRoot->Child(0)->transform()->localScale().x * scale.x / 2;
    // The arrow's middle stays two halves away from the box's ends, which leaves half an arrow's
    // width free beside it. If the box is too narrow for that, the left limit counts.
    const float from = place.x + 2 * half;
    const float x = std::clamp(target.x + (faceLeft ? -kMouth : kMouth), from, std::max(from, place.x + box.x - 2 * half));
    // Goes back from world units to those of the bubble: an arrow 0.6 to the right of the box's
    // edge is at 1.2 when the scale is 0.5.
    arrowRoot->transform()->setLocalPosition({ (x - place.x) / scale.x, arrowRoot->transform()->localPosition().y, arrowRoot->transform()->localPosition().z });
    // Mirrors the arrow when the target is to the right of it. This is decided after the clamping,
    // so it also fits when the screen's edge has pushed the bubble aside.
    arrowRoot->transform()->setLocalScale({ target.x > x ? -1.f : 1.f, arrowDown ? 1.f : -1.f, 1 });
}

Vector3 PopupSpeechbubble::GetPositionForRootObject()
{
    // A target in the UI can be used as it is. One in the world is seen by another camera, so its
    // place is carried over through the screen.
    if (!IsInWorld())
        return mTarget ? mTarget->transform()->position() : Popup::GetPositionForRootObject();
    return GlobalGameObjects::UICamera()->ScreenToWorld({ TargetOnScreen(), -6 });
}

// Without its speaker it has nothing more to say.
Routine PopupSpeechbubble::FollowTarget(float offsetPercentageX, bool faceLeft, bool arrowDown)
{
    // Waits until the popup takes input. The camera is turned to the speaker once after that, and
    // the loop below ends as soon as input is refused again.
    while (!CanProcessInputs())
        co_await NextFrame();
    if (IsInWorld())
        FocusTarget();
    while (CanProcessInputs())
    {
        if (!mTarget || mTarget->isParked())
            ClosePopup();
        else
            PlaceOnTarget(*object(), mSize, TargetOnScreen(), offsetPercentageX, faceLeft, arrowDown);
        co_await NextFrame();
    }
}

// The farther back it stands, the wider is what the camera keeps in view.
void PopupSpeechbubble::FocusTarget() const
{
    CameraController* camera = GlobalGameObjects::CameraController();
    if (!mTarget || !camera)
        return;
    const Vector3 place = mTarget->transform()->position();
    // At z 8 the extent is 2, so the view spans 4 with the target in its middle. At z 0 or less it
    // is 1, for a span of 2.
    const float extent = std::max(place.z, 0.f) * 0.125f + 1;
    camera->FocusTarget(place - Vector3(extent, 0), { 2 * extent, 0 });
}

Vector3 PopupSpeechbubble::GetTutorialArrowOffset() const
{
    const Transform* arrow = object()->Find("ArrowRoot")->transform();
    // The arrow's distance from the bubble's left edge, with the scale taken out so that it can be
    // compared with mSize.
    const float place = (arrow->position().x - transform()->position().x) / transform()->localScale().x;
    // For a box 1.5 wide the limits are 0.45 and 0.9: an arrow at 0.3 gives 0.6, one at 0.7 gives
    // 0.85, and one at 1.2 gives 0.6.
    return { place < mSize.x * 0.3f ? 2 * place : place < mSize.x * 0.6f ? 0.85f : 0.5f * place, 0 };
}

// ---------------------------------------------------------------- Opening and closing

void PopupSpeechbubble::OnFadeInStarts() { LongPressable::SetLongpressActive(false); }

// Undoes what OnFadeInStarts has switched off. The camera keeps its focus if the next popup in the
// queue is a speech bubble too, so that it does not swing back between two sentences.
void PopupSpeechbubble::OnFadeOutFinished()
{
    LongPressable::SetLongpressActive(true);
    const bool anotherFollows = dynamic_cast<PopupQueue::PopupSpeechbubbleParameters*>(PopupQueue::GetNextPopupParameters().get()) != nullptr;
    if (CameraController* camera = GlobalGameObjects::CameraController(); camera && IsInWorld() && !anotherFollows)
        camera->ResetFocus();
}

void PopupSpeechbubble::ClosePopup()
{
    if (!CanProcessInputs())
        return;
    TutorialSystem::FinishTutorial<TutorialSpeechbubble>();
    RemoveModule();
    RemovePopup(object());
    // The callback is taken out of its field before it is called, so it cannot run a second time,
    // even if it leads back to this method. It runs after the popup has been given up for removal.
    if (const Action cancel = std::exchange(backbuttonCallback, nullptr))
        cancel();
}
