// GiftDisplayInputHandler.h
// The button that leads to gifts and wishes of friends, in the bar of counters.
#pragma once

#include "Scripts/General/IResourceBarElement.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"

class GiftDisplayInputHandler : public ButtonInputHandler, public IResourceBarElement
{
public:
    void ActivateElement() override { OnTap(ActivatedByInputMethod::kGamePad); }
    bool BelongsToCurrentPopup() override;
    bool IsActive() override;
    int GetOrder() override { return 6; }
    InputHandler* GetInputHandler() override { return mHandler; }

protected:
    void Start() override;
    void Destroyed() override;

private:
    static const ComponentClass<GiftDisplayInputHandler> registered;
};
