// ActivateByDaytime.h
// Switches things on and off at certain times of the day: lamps, lit windows. Each switch has a span of time in which it
// happens, so that no two evenings are the same.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <list>
#include <vector>

class ActivateByDaytime : public Behaviour
{
public:
    // Times of the day, 0..1. It may go past midnight: from 0.9 to 0.1.
    struct TimeSpan
    {
        float min = 0;
        float max = 0;
        bool active = false;                                // what the objects are from then on
    };
    struct Activatable
    {
        std::vector<TimeSpan> times;                        // beginning with the earliest min
        std::vector<Ref<SceneObject>> gameObjects;
        size_t mIndex = 0;                                  // of the span that comes next
        float mNextPointInTime = 0;                         // when in it
        float mDaysLeft = 0;                                // from the last switch of all to that

        void Activate(bool active) const;
        void ChooseTime();
    };

protected:
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<ActivateByDaytime> registered;

    void Insert(Activatable element);

    std::vector<Activatable> elements;                      // set in the scene
    std::list<Activatable> sortedElements;                  // whose turn is next comes first
    float mLastTrigger = 0;
};
