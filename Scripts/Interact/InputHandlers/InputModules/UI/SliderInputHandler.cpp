#include "Scripts/Interact/InputHandlers/InputModules/UI/SliderInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Physics/BoxCollider.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/World/CustomMeshGeneration/Slider.h"

#include <algorithm>

const ComponentClass<SliderInputHandler> SliderInputHandler::registered = ComponentClass<SliderInputHandler>("SliderInputHandler").Base<UIInputModule>();

void SliderInputHandler::Start()
{
    UIInputModule::Start();
    releaseGamepadOnAButtonRelease = false;
    mInputHandler = Get<ModularInputHandler>();
    mSlider = Get<Slider>();
    mCollider = Get<BoxCollider>();
    mDefaultScale = mSlider->GetThumbScale();
    setPriority(static_cast<int>(mInputHandler->GetPriority()));
}

// ---------------------------------------------------------------- Where it is

namespace
{
// On the screen, from left to right.
struct Span
{
    float from = 0;
    float to = 0;
    float length() const { return to - from; }
    float middle() const { return (from + to) / 2; }
};

Span OnScreen(const Bounds& bounds)
{
    const Camera* camera = GlobalGameObjects::UICamera();
    return camera ? Span{ camera->WorldToScreen(bounds.min()).x, camera->WorldToScreen(bounds.max()).x } : Span();
}
}

// A thumb that fills its track has nowhere to go.
void SliderInputHandler::SetValue(float x, float from, float to)
{
    if (to > from)
        mSlider->SetValue((x - from) / (to - from));
}

void SliderInputHandler::Bounce(bool up)
{
    StopRoutine(mAction);
    mAction = StartRoutine(Scale([this](Vector3 scale) { mSlider->SetThumbScale(scale); }, mSlider->GetThumbScale(), mDefaultScale * (up ? 1.2f : 1.f)));
}

// ---------------------------------------------------------------- Fingers

bool SliderInputHandler::TouchBegin(int fingerId)
{
    if (Touch touch; Helper::GetTouchByFingerId(fingerId, touch))
    {
        const Span track = OnScreen(mCollider->bounds());
        SetValue(touch.position.x, track.from, track.to);
        Bounce(true);
    }
    return false;
}

bool SliderInputHandler::TouchUpdate(int, Vector2, const Touch& touch)
{
    const Span track = OnScreen(mCollider->bounds());
    SetValue(touch.position.x, track.from, track.to);
    mSlider->OnInputUpdate();
    return false;
}

bool SliderInputHandler::TouchEnded(int, const Touch&, bool)
{
    Bounce(false);
    mSlider->OnInputEnded();
    return false;
}

// ---------------------------------------------------------------- Mouse

bool SliderInputHandler::MouseBegin(int)
{
    const Span thumb = OnScreen(mSlider->GetThumbColliderBounds());
    const float x = Input::MousePosition().x;
    mStartPosition = thumb.from < x && x < thumb.to ? x - thumb.middle() : 0;
    Bounce(true);
    return false;
}

bool SliderInputHandler::MouseUpdate(int, Vector2)
{
    const Span track = OnScreen(mCollider->bounds());
    const float half = OnScreen(mSlider->GetThumbColliderBounds()).length() / 2;
    SetValue(Input::MousePosition().x - mStartPosition, track.from + half, track.to - half);
    mSlider->OnInputUpdate();
    return false;
}

bool SliderInputHandler::MouseEnded(int, bool)
{
    Bounce(false);
    mSlider->OnInputEnded();
    return false;
}

// ---------------------------------------------------------------- Pad

void SliderInputHandler::HitControllerInput(int number)
{
    const GamePadDevice* pad = GamePadController::GetGamePad(number);
    mClaimee = pad ? pad->GetClaimee() : nullptr;
    if (mClaimee)
        mClaimee->GiveInputsToHandler(*mInputHandler);
}

bool SliderInputHandler::GamePadUpdate(GamePadDevice& gamePad, Vector2)
{
    const float push = std::clamp(gamePad.GetAxis(GamePadAxis::kAxisDPadX) + gamePad.GetAxis(GamePadAxis::kAxisLeftAnalogX), -1.f, 1.f);
    mSlider->SetValue(mSlider->GetValue() + push * RealTimesystem::RealDeltaTime());
    mSlider->OnInputUpdate();
    return false;
}

void SliderInputHandler::OnBackButtonPressed()
{
    if (mClaimee)
        mInputHandler->GiveInputsToHandler(*mClaimee);
}

bool SliderInputHandler::GamePadEnd(int, bool)
{
    mSlider->OnInputEnded();
    return false;
}

std::function<Vector3()> SliderInputHandler::GetHighlightPositionMethodPointer()
{
    if (!mInputHandler || !mInputHandler->HasUserInput())
        return {};
    return [this] { return mSlider->GetThumbColliderBounds().center; };
}

std::function<Vector3()> SliderInputHandler::GetHighlightSizeMethodPointer()
{
    if (!mInputHandler || !mInputHandler->HasUserInput())
        return {};
    return [this] { return mSlider->GetThumbColliderBounds().extents * 2; };
}
