// SliderInputHandler.h
// Drags a slider's thumb, which swells meanwhile.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/UI/ThumbInputHandler.h"

class Slider;

// The base follows the press; this class answers where the thumb is, that the horizontal screen
// coordinate counts, and what the resulting share is used for.
class SliderInputHandler : public ThumbInputHandler
{
public:
    bool PressBegin(const Press& press) override;
    bool PressUpdate(const Press& press) override;
    bool PressEnded(const Press& press, bool justCleanUp) override;
    void OnBackButtonPressed() override { GiveBackPad(); }

protected:
    void Start() override;
    Bounds Thumb() const override;
    float Along(Vector2 onScreen) const override { return onScreen.x; }
    void MoveTo(float share) override;
    void Push(GamePadDevice& pad) override;

private:
    static const ComponentClass<SliderInputHandler> registered;

    void Bounce(bool up);

    Ref<Slider> mSlider;
    Vector3 mDefaultScale;
    // The swelling or shrinking; Bounce stops it before starting another, so that two don't set
    // the thumb's scale at once.
    RoutineHandle mAction;
};
