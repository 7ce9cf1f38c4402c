// PopupGamepadModuleTriggerHandler.h
// Passes the shoulder buttons to a dialog that turns pages with them.
#pragma once

#include "Scripts/Menu/PopupGamePadModule.h"

class IGamepadTriggerHandler
{
public:
    virtual ~IGamepadTriggerHandler() = default;
    virtual void OnLeftTriggerPressed() = 0;
    virtual void OnRightTriggerPressed() = 0;
};

class PopupGamepadModuleTriggerHandler : public PopupGamePadModule
{
public:
    explicit PopupGamepadModuleTriggerHandler(Popup& dialog);

    void GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;

private:
    Ref<IGamepadTriggerHandler> mTriggerHandler;
};
