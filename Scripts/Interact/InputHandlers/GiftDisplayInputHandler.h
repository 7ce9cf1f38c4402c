// GiftDisplayInputHandler.h
// The counter of gifts as a button. Gifts are switched off, so the pad never gets to it.
#pragma once

#include "Scripts/General/IResourceBarElement.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"

class GiftDisplayInputHandler : public ButtonInputHandler, public IResourceBarElement
{
public:
    void ActivateElement() override { OnTap(ActivatedByInputMethod::kGamePad); }
    bool BelongsToCurrentPopup() override { return false; }
    bool IsActive() override { return false; }
    int GetOrder() override { return 6; }
    InputHandler* GetInputHandler() override { return mHandler; }

protected:
    void Start() override;
    void Destroyed() override;

private:
    static const ComponentClass<GiftDisplayInputHandler> registered;
};
