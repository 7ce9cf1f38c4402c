/*
 * Lets a press that begins on a button also drag the scrolled window around it: PressBegin shares
 * the press with the window, and PressEnded takes it back from there.
 */
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollableButton.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollAreaModule.h"

#include <algorithm>

const ComponentClass<ScrollableButton> ScrollableButton::registered = ComponentClass<ScrollableButton>("ScrollableButton").Base<IInputModule>();

// Before the button itself, which it may keep from hearing of a press.
void ScrollableButton::Init()
{
    constexpr int kBeforeButtons = 350;
    IInputModule::Init();
    // A higher priority that was set before is kept: 400 stays, 0 becomes 350.
    setPriority(std::max(priority(), kBeforeButtons));
}

bool ScrollableButton::PressBegin(const Press& press)
{
    if (!scrollArea || press.IsPad())
        return false;
    if (!scrollArea->IsValidInputPosition(press.position))
        return true;
    scrollArea->Claim(press);
    return false;
}

bool ScrollableButton::PressEnded(const Press& press, bool)
{
    if (scrollArea && !press.IsPad())
        scrollArea->Release(press);
    return false;
}
