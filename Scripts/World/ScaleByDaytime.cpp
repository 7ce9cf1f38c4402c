/*
 * Blends the listed transforms between a night and a day scale, and does so again only when the
 * daytime value has changed.
 */
#include "Scripts/World/ScaleByDaytime.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Transform.h"
#include "Scripts/World/DayController.h"

const ComponentClass<ScaleByDaytime> ScaleByDaytime::registered = ComponentClass<ScaleByDaytime>("ScaleByDaytime")
    .Field("scaleDay", &ScaleByDaytime::scaleDay)
    .Field("scaleNight", &ScaleByDaytime::scaleNight)
    .Field("transforms", &ScaleByDaytime::transforms);

void ScaleByDaytime::Update()
{
    if (DayController::dayTimeValue() != mLastDayTimeValue)
        UpdateScale();
}

void ScaleByDaytime::UpdateScale()
{
    mLastDayTimeValue = DayController::dayTimeValue();
    // Value 0 gives scaleNight and 1 gives scaleDay; with night 2 and day 1, a value of 0.25 gives
    // 1.75.
    for (const Ref<Transform>& scaled : transforms)
        if (scaled)
            scaled->setLocalScale(Lerp(scaleNight, scaleDay, mLastDayTimeValue));
}
