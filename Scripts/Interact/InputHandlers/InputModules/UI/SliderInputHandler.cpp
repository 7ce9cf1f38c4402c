/*
 * Adds to the base's dragging a thumb that swells by a fifth from press to release, and tells the
 * slider of each update and end. With the pad, Push changes the value directly, frame by frame,
 * and the thumb keeps its size.
 */
#include "Scripts/Interact/InputHandlers/InputModules/UI/SliderInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/RegisterButtonCombination.h"
#include "Scripts/World/CustomMeshGeneration/Slider.h"

#include <algorithm>

const ComponentClass<SliderInputHandler> SliderInputHandler::registered = ComponentClass<SliderInputHandler>("SliderInputHandler").Base<ThumbInputHandler>();

static const RegisterButtonCombination<SliderInputHandler> leaving("T_CONTROLS_BACK", 1, { GamePadButton::kButtonB });

void SliderInputHandler::Start()
{
    ThumbInputHandler::Start();
    mSlider = Get<Slider>();
    // Bounce takes this as the size at rest, so it mustn't be read while the thumb is swollen.
    mDefaultScale = mSlider->GetThumbScale();
}

Bounds SliderInputHandler::Thumb() const { return mSlider->GetThumbColliderBounds(); }
void SliderInputHandler::MoveTo(float share) { mSlider->SetValue(share); }

void SliderInputHandler::Push(GamePadDevice& pad)
{
    const float push = std::clamp(pad.GetAxis(GamePadAxis::kAxisDPadX) + pad.GetAxis(GamePadAxis::kAxisLeftAnalogX), -1.f, 1.f);
    // A full push changes the value by 1 in a second, whatever the frame rate.
    mSlider->SetValue(mSlider->GetValue() + push * RealTimesystem::RealDeltaTime());
}

void SliderInputHandler::Bounce(bool up)
{
    StopRoutine(mAction);
    // Starts from the present size, so a release midway through the swelling turns round without a
    // jump.
    mAction = StartRoutine(Scale([this](Vector3 scale) { mSlider->SetThumbScale(scale); }, mSlider->GetThumbScale(), mDefaultScale * (up ? 1.2f : 1.f)));
}

bool SliderInputHandler::PressBegin(const Press& press)
{
    ThumbInputHandler::PressBegin(press);
    if (!press.IsPad())
        Bounce(true);
    return false;
}

bool SliderInputHandler::PressUpdate(const Press& press)
{
    ThumbInputHandler::PressUpdate(press);
    mSlider->OnInputUpdate();
    return false;
}

bool SliderInputHandler::PressEnded(const Press& press, bool)
{
    if (!press.IsPad())
        Bounce(false);
    mSlider->OnInputEnded();
    return false;
}
