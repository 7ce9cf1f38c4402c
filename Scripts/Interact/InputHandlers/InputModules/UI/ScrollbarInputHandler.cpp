#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollbarInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Physics/BoxCollider.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/World/CustomMeshGeneration/Scrollbar.h"

#include <algorithm>

const ComponentClass<ScrollbarInputHandler> ScrollbarInputHandler::registered = ComponentClass<ScrollbarInputHandler>("ScrollbarInputHandler").Base<UIInputModule>();

void ScrollbarInputHandler::Start()
{
    UIInputModule::Start();
    releaseGamepadOnAButtonRelease = false;
    mInputHandler = Get<ModularInputHandler>();
    mScrollbar = Get<Scrollbar>();
    mCollider = Get<BoxCollider>();
    setPriority(static_cast<int>(mInputHandler->GetPriority()));
}

// ---------------------------------------------------------------- Fingers and mouse

// From the lower to the upper end, on the screen.
static std::pair<float, float> OnScreen(const Bounds& bounds)
{
    const Camera& camera = *GlobalGameObjects::UICamera();
    return { camera.WorldToScreen(bounds.min()).y, camera.WorldToScreen(bounds.max()).y };
}

// A thumb that fills its bar has nowhere to go.
void ScrollbarInputHandler::SetValue(float y, float from, float to)
{
    if (to > from)
        mScrollbar->SetValue((y - from) / (to - from), false);
}

bool ScrollbarInputHandler::TouchBegin(int fingerId)
{
    Touch touch;
    return Helper::GetTouchByFingerId(fingerId, touch) && TouchUpdate(fingerId, {}, touch);
}

bool ScrollbarInputHandler::TouchUpdate(int, Vector2, const Touch& touch)
{
    const auto [low, high] = OnScreen(mCollider->bounds());
    SetValue(touch.position.y, low, high);
    return false;
}

bool ScrollbarInputHandler::MouseBegin(int)
{
    const auto [low, high] = OnScreen(mScrollbar->GetThumbColliderBounds());
    const float y = Input::MousePosition().y;
    mStartPosition = low < y && y < high ? y - (low + high) / 2 : 0;
    return false;
}

bool ScrollbarInputHandler::MouseUpdate(int, Vector2)
{
    const auto [low, high] = OnScreen(mCollider->bounds());
    const auto [thumbLow, thumbHigh] = OnScreen(mScrollbar->GetThumbColliderBounds());
    const float half = (thumbHigh - thumbLow) / 2;
    SetValue(Input::MousePosition().y - mStartPosition, low + half, high - half);
    return false;
}

// ---------------------------------------------------------------- Pad

void ScrollbarInputHandler::HitControllerInput(int number)
{
    const GamePadDevice* pad = GamePadController::GetGamePad(number);
    mClaimee = pad ? pad->GetClaimee() : nullptr;
    if (mClaimee)
        mClaimee->GiveInputsToHandler(*mInputHandler);
}

bool ScrollbarInputHandler::GamePadUpdate(GamePadDevice& gamePad, Vector2)
{
    const float push = std::clamp(gamePad.GetAxis(GamePadAxis::kAxisDPadY) + gamePad.GetAxis(GamePadAxis::kAxisLeftAnalogY), -1.f, 1.f);
    mScrollbar->SetValue(mScrollbar->GetValue() + RealTimesystem::RealDeltaTime() * push * mScrollbar->GetThumbSize() * 2, false);
    if (mClaimee && gamePad.GetButtonUp(GamePadButton::kButtonB))
        mInputHandler->GiveInputsToHandler(*mClaimee);
    return false;
}

std::function<Vector3()> ScrollbarInputHandler::GetHighlightPositionMethodPointer()
{
    if (!mInputHandler || !mInputHandler->HasUserInput())
        return {};
    return [this] { return mScrollbar->GetThumbColliderBounds().center; };
}

std::function<Vector3()> ScrollbarInputHandler::GetHighlightSizeMethodPointer()
{
    if (!mInputHandler || !mInputHandler->HasUserInput())
        return {};
    return [this] { return mScrollbar->GetThumbColliderBounds().size(); };
}
