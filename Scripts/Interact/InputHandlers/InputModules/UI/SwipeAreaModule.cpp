/*
 * Drags the help board along with one press and decides at its end whether the page turns or goes
 * back into place. PressBegin stores the device and the starting point, PressUpdate adds up time
 * and shifts the board, and PressEnded judges distance and time together. mDevice ties the three
 * together: while it is set, no other press gets in.
 */
#include "Scripts/Interact/InputHandlers/InputModules/UI/SwipeAreaModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Menu/Popups/PopupHelpBoard.h"

const ComponentClass<SwipeAreaModule> SwipeAreaModule::registered = ComponentClass<SwipeAreaModule>("SwipeAreaModule").Base<UIInputModule>();

void SwipeAreaModule::Start()
{
    UIInputModule::Start();
    Get<ModularInputHandler>()->SetPriority(InputHandler::PRIORITY_HUD_POPUPS);
    mHelpBoard = object()->InParents<PopupHelpBoard>();
}

// The first finger counts, as long as it is down. A pad turns pages with its buttons.
bool SwipeAreaModule::PressBegin(const Press& press)
{
    if (mDevice || press.IsPad())
        return false;
    mDevice = press.device;
    time = 0;
    startPosition = currentPosition = press.position;
    return false;
}

bool SwipeAreaModule::PressUpdate(const Press& press)
{
    // An empty mDevice is unequal to every device too, so updates without a begun swipe are
    // dropped here.
    if (mDevice != press.device)
        return false;
    time += RealTimesystem::RealDeltaTime();
    currentPosition = press.position;
    const Camera& camera = *GlobalGameObjects::UICamera();
    // The shift is measured from the start of the press, not from the last frame.
    mHelpBoard->UpdatePosition(camera.ScreenToWorld({ currentPosition.x, currentPosition.y, 0 }) - camera.ScreenToWorld({ startPosition.x, startPosition.y, 0 }));
    return false;
}

bool SwipeAreaModule::PressEnded(const Press& press, bool)
{
    constexpr float kFar = 50;                          // pixels
    constexpr float kQuick = 0.75f;
    if (mDevice != press.device)
        return false;
    mDevice.reset();
    const float way = currentPosition.x - startPosition.x;
    // 80 pixels to the left within 0.3 seconds give a way of -80 and call ArrowRight; the same way
    // in one second only resets the board.
    if (std::abs(way) > kFar && time < kQuick)
        way < 0 ? mHelpBoard->ArrowRight() : mHelpBoard->ArrowLeft();
    else if (way != 0)
        mHelpBoard->ResetPosition();
    return false;
}
