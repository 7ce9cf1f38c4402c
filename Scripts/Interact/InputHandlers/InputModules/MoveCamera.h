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
    bool PressBegin(const Press& press) override;
    bool PressEnded(const Press& press, bool justCleanUp) override;

private:
    static const ComponentClass<MoveCamera> registered;
};
