#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollableButton.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollAreaModule.h"

#include <algorithm>

const ComponentClass<ScrollableButton> ScrollableButton::registered = ComponentClass<ScrollableButton>("ScrollableButton").Base<IInputModule>();

// Before the button itself, which it may keep from hearing of a press.
void ScrollableButton::Init()
{
    constexpr int kBeforeButtons = 350;
    IInputModule::Init();
    setPriority(std::max(priority(), kBeforeButtons));
}

bool ScrollableButton::TouchBegin(int fingerId)
{
    Touch touch;
    if (!scrollArea || !Helper::GetTouchByFingerId(fingerId, touch))
        return false;
    if (!scrollArea->IsValidInputPosition(touch.position))
        return true;
    scrollArea->ClaimTouch(touch);
    return false;
}

bool ScrollableButton::MouseBegin(int mouseBtn)
{
    if (!scrollArea)
        return false;
    if (!scrollArea->IsValidInputPosition(Input::MousePosition()))
        return true;
    scrollArea->ClaimMouse(mouseBtn);
    return false;
}

bool ScrollableButton::TouchEnded(int fingerId, const Touch&, bool)
{
    if (scrollArea)
        scrollArea->ReleaseTouch(fingerId);
    return false;
}

bool ScrollableButton::MouseEnded(int mouseBtn, bool)
{
    if (scrollArea)
        scrollArea->ReleaseMouse(mouseBtn);
    return false;
}
