// MoveCamera.h
// Lets a press on a display of the interface reach the pasture: who drags there means what lies behind it, a cloud for
// one, or moves the view.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/DragBehind.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class MoveCamera : public IInputModule
{
public:
    float seenShare = 1;                                // of its size. A tap on the rim around that is for what is seen there
    void ReleaseCamera();                               // the display itself is dragged from now on

    bool WantsToClaim() override { return true; }
    bool PressBegin(const Press& press) override;
    bool PressUpdate(const Press& press) override;
    bool PressEnded(const Press& press, bool justCleanUp) override;

private:
    bool IsOnRim(Vector2 place) const;

    static const ComponentClass<MoveCamera> registered;

    DragBehind mBehind;
};
