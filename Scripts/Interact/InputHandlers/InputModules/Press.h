// Press.h
// A press, whichever device it comes from: a finger, a button of the mouse, or a pad that holds an object.
// Modules get it through PressBegin, PressUpdate and PressEnded of IInputModule.
#pragma once

#include "Engine/Maths/Vector.h"
#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"

class GamePadDevice;
class InputHandler;
struct Touch;

struct Press
{
    ActivatedByInputMethod device = ActivatedByInputMethod::kTouch;
    int number = 0;                     // which finger, button or pad
    Vector2 position;                   // on the screen; a pad's: its cursor, which lies on what the pad holds
    Vector2 movement;                   // since the last update; a pad's: what its stick and its cross say
    GamePadDevice* pad = nullptr;       // for its other buttons; none for other devices

    bool IsPad() const { return device == ActivatedByInputMethod::kGamePad; }
    bool IsMain() const { return device != ActivatedByInputMethod::kMouse || number == 0; }        // not the mouse's other buttons
    bool Lifts() const;                 // a pad's right shoulder is held: what it carries goes up, not into the depth

    // Another handler holds it, too, until it is taken away again. A pad is only ever held by one.
    void GiveTo(InputHandler& handler) const;
    void TakeFrom(InputHandler& handler) const;

    static Press OfTouch(const Touch& touch, Vector2 movement = {});
    static Press OfMouse(int button, Vector2 movement = {});
    static Press OfPad(int number, Vector2 movement = {});
};
