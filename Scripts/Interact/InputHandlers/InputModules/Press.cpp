/*
 * Builds the same kind of press from a finger, a mouse button or a pad, and shares it with a
 * second handler. GiveTo and TakeFrom belong together: what one claims by device and number the
 * other releases, and for a pad both do nothing.
 */
#include "Scripts/Interact/InputHandlers/InputModules/Press.h"

#include "Engine/Platform/Input.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"

#include <cmath>

Press Press::OfTouch(const Touch& touch, Vector2 movement) { return { ActivatedByInputMethod::kTouch, touch.fingerId, touch.position, movement }; }
Press Press::OfMouse(int button, Vector2 movement) { return { ActivatedByInputMethod::kMouse, button, Input::MousePosition(), movement }; }

Press Press::OfPad(int number, Vector2 movement)
{
    // Without a pad of this number, the pointer stays null, which Lifts checks before it asks for
    // buttons.
    GamePadDevice* pad = GamePadController::GetGamePad(number);
    return { ActivatedByInputMethod::kGamePad, number, pad ? pad->GetCursorScreenPosition(false) : Vector2(), movement, pad };
}

bool Press::Lifts() const
{
    return pad && (pad->GetButton(GamePadButton::kButtonRightShoulderUpper) || std::abs(pad->GetAxis(GamePadAxis::kAxisShoulderRight)) > Config::AxisPressedRatio());
}

void Press::GiveTo(InputHandler& handler) const
{
    // Claiming needs the whole touch, so a finger that is gone is not claimed; TakeFrom manages
    // with the number alone.
    if (device == ActivatedByInputMethod::kMouse)
        handler.ClaimMouseInput(number);
    else if (Touch touch; device == ActivatedByInputMethod::kTouch && Helper::GetTouchByFingerId(number, touch))
        handler.ClaimTouch(touch);
}

void Press::TakeFrom(InputHandler& handler) const
{
    if (device == ActivatedByInputMethod::kMouse)
        handler.ReleaseMouseInput(number);
    else if (device == ActivatedByInputMethod::kTouch)
        handler.ReleaseTouchInput(number);
}
