#include "Scripts/World/DayController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"

const ComponentClass<DayController> DayController::registered = ComponentClass<DayController>("DayController")
    .Interface<ISavegameSerializeable>()
    .Field("dayDuration", &DayController::mDayDuration)
    .Field("sunPosition", &DayController::sunPosition)
    .Saved("timeValue", &DayController::timeValue, &DayController::setTimeValue);

float DayController::mDayTimeValue = 0.5f;

void DayController::Created()
{
    mDayTimeValue = 0.5f;
    FindSunRiseAndSet();
}

void DayController::Update()
{
    mTimeValue += Time::DeltaTime() / mDayDuration;
    mDayTimeValue = sunPosition.Evaluate(mTimeValue);
    if (mTimeValue >= 1)
        mTimeValue -= 1;
}

void DayController::FindSunRiseAndSet()
{
    static constexpr int kSteps = 1000;
    for (int i = 0; i < kSteps; ++i)
    {
        const float time = static_cast<float>(i) / kSteps;
        const bool light = sunPosition.Evaluate(time) >= 0.5f;
        const bool lightLater = sunPosition.Evaluate(time + 1.f / kSteps) >= 0.5f;
        if (!light && lightLater)
            mSunRise = time;
        if (light && !lightLater)
            mSunSet = time;
    }
}
