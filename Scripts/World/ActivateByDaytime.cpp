/*
 * Keeps the entries in a list ordered by the time left until their next switch, so Update only has
 * to look at the first. Start gives an entry the state that fits the present time, draws its next
 * moment and inserts it. Once due, it is taken out, switches its objects and goes back in with a
 * new moment. The mDaysLeft values count from mLastTrigger, so the two must change together.
 */
#include "Scripts/World/ActivateByDaytime.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/World/DayController.h"

const ComponentClass<ActivateByDaytime> ActivateByDaytime::registered =
    ComponentClass<ActivateByDaytime>("ActivateByDaytime").Field("elements", &ActivateByDaytime::elements);

static const RecordClass<ActivateByDaytime::TimeSpan> span = RecordClass<ActivateByDaytime::TimeSpan>("ActivateByDaytime.TimeSpan")
    .Field("min", &ActivateByDaytime::TimeSpan::min)
    .Field("max", &ActivateByDaytime::TimeSpan::max)
    .Field("active", &ActivateByDaytime::TimeSpan::active);

static const RecordClass<ActivateByDaytime::Activatable> activatable = RecordClass<ActivateByDaytime::Activatable>("ActivateByDaytime.Activatable")
    .Field("times", &ActivateByDaytime::Activatable::times)
    .Field("gameObjects", &ActivateByDaytime::Activatable::gameObjects);

void ActivateByDaytime::Activatable::Activate(bool active) const
{
    for (const Ref<SceneObject>& object : gameObjects)
        if (object)
            object->setActive(active);
}

void ActivateByDaytime::Activatable::ChooseTime()
{
    const TimeSpan& next = times[mIndex];
    // A span from 0.9 to 0.1 is drawn between 0.9 and 1.1; Repeat then turns 1.05 into 0.05.
    mNextPointInTime = Repeat(Random::Float(next.min, next.min <= next.max ? next.max : next.max + 1), 1);
}

void ActivateByDaytime::Start()
{
    const DayController* day = GlobalGameObjects::DayController();
    const float now = mLastTrigger = day ? day->timeValue() : 0;
    for (Activatable& element : std::exchange(elements, {}))
    {
        if (element.times.empty() || element.gameObjects.empty())
            continue;
        // With spans from 0.25 and 0.75 and the time at 0.5, the second comes next and the state
        // of the first holds now. If none is left today, the first one of tomorrow is next, and
        // the last one's state holds.
        const auto next = std::ranges::find_if(element.times, [now](const TimeSpan& time) { return time.min > now; });
        element.mIndex = next == element.times.end() ? 0 : static_cast<size_t>(next - element.times.begin());
        element.Activate((element.mIndex == 0 ? element.times.back() : element.times[element.mIndex - 1]).active);
        element.ChooseTime();
        Insert(std::move(element));
    }
}

// An entry that has just had its turn gets its next one a day later, even if its time is the current one.
void ActivateByDaytime::Insert(Activatable element)
{
    // Wraps over midnight: from 0.9 to 0.1 it is 0.2 of a day.
    const float days = Repeat(element.mNextPointInTime - mLastTrigger, 1);
    element.mDaysLeft = days > 0 ? days : 1;
    const auto place = std::ranges::find_if(sortedElements, [&](const Activatable& other) { return element.mDaysLeft <= other.mDaysLeft; });
    sortedElements.insert(place, std::move(element));
}

void ActivateByDaytime::Update()
{
    const DayController* day = GlobalGameObjects::DayController();
    if (!day)
        return;
    // A loop, because several entries may fall due within one frame.
    while (!sortedElements.empty() && sortedElements.front().mDaysLeft <= Repeat(day->timeValue() - mLastTrigger, 1))
    {
        Activatable element = std::move(sortedElements.front());
        sortedElements.pop_front();
        // The planned moment, not the present time, so late frames do not push later switches
        // back.
        mLastTrigger = element.mNextPointInTime;
        // Entries due at the same moment drop to 0 here and get their turn in the next round.
        for (Activatable& other : sortedElements)
            other.mDaysLeft -= element.mDaysLeft;
        element.Activate(element.times[element.mIndex].active);
        element.mIndex = (element.mIndex + 1) % element.times.size();
        element.ChooseTime();
        Insert(std::move(element));
    }
}
