// SelectedShopItemHandler.h
// Sits beside the camera's handler: when an item of the shop was tapped, the next press in the world uses it. Until then
// somebody who would take it is framed.
#pragma once

#include "Scripts/Interact/IHighlightRequester.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class SelectedShopItemHandler : public IInputModule, public IHighlightRequester
{
public:
    bool PressBegin(const Press& press) override { return !press.IsPad() && UseSelectedItem(); }
    HighlightProperties GetHighlightProperties() override;

protected:
    void Init() override;
    void Update() override;

private:
    static const ComponentClass<SelectedShopItemHandler> registered;

    bool UseSelectedItem();

    bool mIsLooking = false;                    // for somebody to frame
};
