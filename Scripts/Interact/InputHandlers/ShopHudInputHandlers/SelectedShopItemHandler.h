// SelectedShopItemHandler.h
// Sits beside the camera's handler: when an item of the shop was tapped, the next press in the world uses it.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class SelectedShopItemHandler : public IInputModule
{
public:
    bool PressBegin(const Press& press) override { return !press.IsPad() && UseSelectedItem(); }

protected:
    void Init() override;

private:
    static const ComponentClass<SelectedShopItemHandler> registered;

    bool UseSelectedItem();
};
