// PopupGamePadModule.h
// What the pad can do in a dialog besides going from button to button. Most dialogs need no more.
#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Maths/Vector.h"

#include <vector>

class GamePadDevice;
class InputHandler;
class Popup;

class PopupGamePadModule
{
public:
    explicit PopupGamePadModule(Popup& dialog);
    virtual ~PopupGamePadModule() = default;

    virtual void FindInputHandler(std::vector<Ref<InputHandler>>& /*handlers*/) {}          // may add some
    virtual void GamePadUpdate(GamePadDevice& /*gamePad*/, Vector2 /*movement*/) {}

protected:
    Ref<Popup> popup;
};
