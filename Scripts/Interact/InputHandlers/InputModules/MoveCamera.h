// MoveCamera.h
// Lets a press on a display of the interface move the camera too.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class ModularInputHandler;

class MoveCamera : public IInputModule
{
public:
    void ReleaseCamera();                               // the display itself is dragged from now on

    bool WantsToClaim() override { return true; }
    bool TouchBegin(int fingerId) override;
    bool TouchEnded(int fingerId, const Touch& touch, bool justCleanUp) override;
    bool MouseBegin(int mouseBtn) override;
    bool MouseEnded(int mouseBtn, bool justCleanUp) override;

private:
    static const ComponentClass<MoveCamera> registered;
};
