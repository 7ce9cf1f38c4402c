// ModalPlaneInputHandler.h
// The invisible plane behind a dialog: what misses the dialog's buttons ends here.
#pragma once

#include "Scripts/Interact/InputHandlers/InputHandler.h"

class ModalPlaneInputHandler : public InputHandler
{
public:
    bool WantsToClaim() override { return true; }
    float GetInputValue(Vector2) override { return 1; }

protected:
    void Start() override;

private:
    static const ComponentClass<ModalPlaneInputHandler> registered;
};
