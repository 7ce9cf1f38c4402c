/*
 * Brings presses by finger, mouse and pad down to one path: InputBegin remembers where the press
 * started and swells the button, InputUpdate gives it up once it has travelled too far, and
 * InputEnd decides whether it was a click. A click plays the sound, and OnTap then fires
 * OnInputEnd. The routine in mAction carries the size between mDefaultScale and the swollen one.
 */
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/Interact/Fingertip.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"

#include <algorithm>

const ComponentClass<ButtonInputHandler> ButtonInputHandler::registered = ComponentClass<ButtonInputHandler>("ButtonInputHandler")
    .Base<UIInputModule>()
    .Interface<Highlightable>()
    .Field("bounciness", &ButtonInputHandler::bounciness);

void ButtonInputHandler::Start()
{
    UIInputModule::Start();
    mHandler = Get<InputHandler>();
    if (mHandler && mHandler->GetPriority() == InputHandler::PRIORITY_DEFAULT)
        mHandler->SetPriority(InputHandler::PRIORITY_HUD_DEFAULT);
    // A size given through SetDefaultScale before this runs isn't zero and so wins over the
    // current one.
    if (mDefaultScale == Vector3())
        mDefaultScale = transform()->localScale();
    AddObject(Get<Collider>());
}

void ButtonInputHandler::AddObject(Collider* collider)
{
    // Null is ignored, so Start may pass on a missing collider, and one that is added twice is
    // kept once.
    if (collider && std::find(mCollider.begin(), mCollider.end(), collider) == mCollider.end())
        mCollider.push_back(collider);
}

void ButtonInputHandler::RemoveObject(Collider* collider) { std::erase(mCollider, collider); }

int ButtonInputHandler::GetHighlightMask() const { return HighlightProperties::HIGHLIGHT_CLOUD; }

bool ButtonInputHandler::WantsToClaim()
{
    // Only the collider on its own object counts here; those added with AddObject matter when the
    // press ends.
    const Collider* collider = mUseHitAction ? nullptr : Get<Collider>();
    return collider && collider->enabled();
}

// ---------------------------------------------------------------- A press

void ButtonInputHandler::InputBegin(Vector2 screenPosition)
{
    mIsPressed = true;
    mMovedTooMuch = false;
    mPositionOnInputBegin = screenPosition;
    if (!mBounceOnTap)
        return;
    // An unfinished bounce is set back first: otherwise its half-swollen size would be read below
    // as the size at rest, and the button would grow with quick presses.
    if (mAction)
        transform()->setLocalScale(mDefaultScale);
    // Code may have given it another size since the last press.
    mDefaultScale = transform()->localScale();
    StartBounce(true);
}

void ButtonInputHandler::InputUpdate(Vector2 screenPosition, ActivatedByInputMethod)
{
    // Pixels become centimetres, so the limit doesn't depend on the screen's density: at 254 dpi,
    // 50 pixels are 0.5 cm and pass, 100 pixels are 1 cm and don't.
    const Vector2 centimetres = (screenPosition - mPositionOnInputBegin) / ScreenData::dpi() * 2.54f;
    if (mMovedTooMuch || centimetres.magnitude() <= MAX_MOVEMENT_DELTA)
        return;
    // Stays set until the next InputBegin: moving back onto the button doesn't bring the click
    // back.
    mMovedTooMuch = true;
    UnselectButton();
}

void ButtonInputHandler::InputEnd(Vector2 screenPosition, ActivatedByInputMethod method)
{
    mIsPressed = false;
    // Colliders that are gone must be dropped before the test below dereferences them.
    std::erase_if(mCollider, [](const Ref<Collider>& collider) { return !collider; });
    const bool isOnIt = std::any_of(mCollider.begin(), mCollider.end(),
        [&](const Ref<Collider>& collider) {
            return Helper::CheckIfScreenpositionIsOnCollider(*collider, screenPosition) || Fingertip::DistanceTo(*collider, screenPosition);
        });
    // A pad clicks wherever its cursor is; a finger or the mouse has to be on one of the
    // colliders.
    if (method == ActivatedByInputMethod::kGamePad || (isOnIt && !mMovedTooMuch))
    {
        Sound::Play("Button");
        OnTap(method);
    }
    UnselectButton();
}

void ButtonInputHandler::OnTap(ActivatedByInputMethod method)
{
    GamePadDevice* pad = GamePadController::GetGamePad(0);
    if (pad && method != ActivatedByInputMethod::kGamePad)
        pad->SetIsActive(false);
    OnInputEnd();
}

// ---------------------------------------------------------------- How it swells

void ButtonInputHandler::UnselectButton()
{
    if (!mBounceOnTap || !enabled())
        return;
    if (isActiveAndEnabled())
        return StartBounce(false);
    StopRoutine(mAction);
    transform()->setLocalScale(mDefaultScale);
}

void ButtonInputHandler::StartBounce(bool up)
{
    // The old routine must stop first, or both would write the scale. The new one starts from the
    // present size, so a change of direction midway doesn't jump. With a bounciness of 0.2, a size
    // of 1 swells to 1.2.
    StopRoutine(mAction);
    const Vector3 size = mDefaultScale * (up ? 1 + bounciness : 1);
    mAction = StartRoutine(Scale([this](Vector3 scale) { transform()->setLocalScale(scale); }, transform()->localScale(), size));
}

// ---------------------------------------------------------------- Fingers, mouse and pad

bool ButtonInputHandler::PressBegin(const Press& press)
{
    if (!press.IsPad())
        InputBegin(press.position);
    return false;
}

bool ButtonInputHandler::PressUpdate(const Press& press)
{
    InputUpdate(press.position, press.device);
    return false;
}

// Another module may have kept the begin from it: then the end is none of its business.
bool ButtonInputHandler::PressEnded(const Press& press, bool)
{
    if (mIsPressed && !press.IsPad())
        InputEnd(press.position, press.device);
    return false;
}

// The pad may hold a button that it doesn't press: what counts is its A.
bool ButtonInputHandler::GamePadUpdate(GamePadDevice& gamePad, Vector2)
{
    const Vector2 cursor = gamePad.GetCursorScreenPosition(false);
    if (gamePad.GetButtonDown(GamePadButton::kButtonA))
        InputBegin(cursor);
    if (gamePad.GetButtonUp(GamePadButton::kButtonA))
        InputEnd(cursor, ActivatedByInputMethod::kGamePad);
    return false;
}

void ButtonInputHandler::HitPress(const Press& press)
{
    mPositionOnInputBegin = press.position;
    InputEnd(press.position, press.device);
}

// Taken away without an end: it clicks nothing, but doesn't stay swollen.
void ButtonInputHandler::CancelPress()
{
    // The flag is cleared here, so a PressEnded that still comes won't click, and a second cancel
    // does nothing.
    if (std::exchange(mIsPressed, false))
        UnselectButton();
}

void ButtonInputHandler::OnBackButtonPressed() { onBackButtonPressed(); }
