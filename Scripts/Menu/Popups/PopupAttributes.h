// PopupAttributes.h
// What a dialog's class says of itself by inheriting it: how the pad works in it.
#pragma once

#include <memory>

class Popup;
class PopupGamePadModule;

class PopupBaseAttribute
{
public:
    virtual ~PopupBaseAttribute() = default;
    virtual std::unique_ptr<PopupGamePadModule> CreateModule(Popup& popup) const = 0;
};

// Belongs to one of the counters on the screen: the pad steps from one to the next, and only one such dialog waits.
class PopupSupportsResourceBarAttribute : public PopupBaseAttribute
{
public:
    std::unique_ptr<PopupGamePadModule> CreateModule(Popup& popup) const override;
};

// Has pages that the shoulder buttons turn.
class PopupHandleGamepadTriggerAttribute : public PopupBaseAttribute
{
public:
    std::unique_ptr<PopupGamePadModule> CreateModule(Popup& popup) const override;
};
