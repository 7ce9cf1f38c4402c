// DayController.h
// The pasture's clock: a day passes in five minutes. Everything that looks or sounds different by night
// asks it for the light.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Curve.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class DayController : public Behaviour, public ISavegameSerializeable
{
public:
    static float dayTimeValue() { return mDayTimeValue; }       // 0 in deep night, 1 at full day

    float timeValue() const { return mTimeValue; }              // 0..1 over one day; saved
    void setTimeValue(float value) { mTimeValue = value; }
    float dayDuration() const { return mDayDuration; }          // seconds
    float sunRise() const { return mSunRise; }                  // when there is as much light as darkness
    float sunSet() const { return mSunSet; }
    bool IsNight() const { return sunPosition.Evaluate(mTimeValue) <= 0.3f; }

    void OnLoad(const AttributeKinds&) override {}

protected:
    void Created() override;
    void Update() override;

private:
    void FindSunRiseAndSet();
    static const ComponentClass<DayController> registered;
    static float mDayTimeValue;

    float mTimeValue = 0.5f;
    float mDayDuration = 300;
    Curve sunPosition = Curve::Smooth({ { 0.2f, 0 }, { 0.3f, 1 }, { 0.7f, 1 }, { 0.8f, 0 } });    // time of day -> light
    float mSunRise = 0;
    float mSunSet = 1;
};
