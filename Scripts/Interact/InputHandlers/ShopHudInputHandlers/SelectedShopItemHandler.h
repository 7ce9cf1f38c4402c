// SelectedShopItemHandler.h
// Sits beside the camera's handler: when an item of the shop was tapped, the next press in the world uses it.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class SelectedShopItemHandler : public IInputModule
{
public:
    bool MouseBegin(int mouseBtn) override;
    bool TouchBegin(int fingerId) override;

protected:
    void Init() override;

private:
    static const ComponentClass<SelectedShopItemHandler> registered;

    bool UseSelectedItem();
};
