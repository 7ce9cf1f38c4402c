// ScrollableButton.h
// For buttons on the content of a scrolled window: a drag that begins on them moves the content, and the part of
// them that is scrolled out of the window can't be pressed.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class ScrollAreaModule;

class ScrollableButton : public IInputModule
{
public:
    Ref<ScrollAreaModule> scrollArea;                   // set by whoever makes the button

    bool WantsToClaim() override { return true; }
    bool PressBegin(const Press& press) override;
    bool PressEnded(const Press& press, bool justCleanUp) override;

protected:
    void Init() override;

private:
    static const ComponentClass<ScrollableButton> registered;
};
