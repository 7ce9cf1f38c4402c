#include "Scripts/Interact/InputHandlers/InputModules/UI/SwipeAreaModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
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

void SwipeAreaModule::Begin(Pointer pointer, Vector2 position)
{
    if (mPointer != Pointer::kNone)
        return;
    mPointer = pointer;
    time = 0;
    startPosition = currentPosition = position;
}

void SwipeAreaModule::Move(Pointer pointer, Vector2 position)
{
    if (mPointer != pointer)
        return;
    time += RealTimesystem::RealDeltaTime();
    currentPosition = position;
    const Camera& camera = *GlobalGameObjects::UICamera();
    mHelpBoard->UpdatePosition(camera.ScreenToWorld({ currentPosition.x, currentPosition.y, 0 }) - camera.ScreenToWorld({ startPosition.x, startPosition.y, 0 }));
}

void SwipeAreaModule::End(Pointer pointer)
{
    constexpr float kFar = 50;                          // pixels
    constexpr float kQuick = 0.75f;
    if (mPointer != pointer)
        return;
    mPointer = Pointer::kNone;
    const float way = currentPosition.x - startPosition.x;
    if (std::abs(way) > kFar && time < kQuick)
        way < 0 ? mHelpBoard->ArrowRight() : mHelpBoard->ArrowLeft();
    else if (way != 0)
        mHelpBoard->ResetPosition();
}

bool SwipeAreaModule::TouchBegin(int fingerId)
{
    if (Touch touch; Helper::GetTouchByFingerId(fingerId, touch))
        Begin(Pointer::kTouch, touch.position);
    return false;
}

bool SwipeAreaModule::TouchUpdate(int, Vector2, const Touch& touch)
{
    Move(Pointer::kTouch, touch.position);
    return false;
}

bool SwipeAreaModule::TouchEnded(int, const Touch&, bool)
{
    End(Pointer::kTouch);
    return false;
}

bool SwipeAreaModule::MouseBegin(int)
{
    Begin(Pointer::kMouse, Input::MousePosition());
    return false;
}

bool SwipeAreaModule::MouseUpdate(int, Vector2)
{
    Move(Pointer::kMouse, Input::MousePosition());
    return false;
}

bool SwipeAreaModule::MouseEnded(int, bool)
{
    End(Pointer::kMouse);
    return false;
}
