// Behaviour.h
// A scripted component. The engine calls its hooks; all of them may be left out.
//
//   Created       once, when the object first is active
//   Enabled       each time when it becomes enabled on an active object, before Start
//   Start         once, before the first update; never inside the call that added the component
//   Update        each frame; AfterUpdate likewise, when everybody was updated and animated
//   Disabled      the counterpart of Enabled, also before Destroyed
//   Destroyed     once, at the sweep that ends the component
//
// On an object that is not active nothing of this happens, but direct calls and events still work.
#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Core/Routine.h"

class Collider;

class Behaviour : public Component
{
public:
    ~Behaviour() override;

    // Runs the body at once up to its first wait. The routine belongs to this behaviour: it ends without
    // finishing when the component is destroyed or its object becomes inactive, and doesn't come back.
    RoutineHandle StartRoutine(Routine routine);
    RoutineHandle StartRoutine(const std::string& name, Routine routine);
    void StopRoutine(const RoutineHandle& handle);
    void StopRoutine(const std::string& name);          // all of that name
    void StopAllRoutines();

    // Scaled seconds; ends with the behaviour, like a routine.
    void CallLater(const std::string& name, float seconds, std::function<void()> call);
    void CancelCalls(const std::string& name);

protected:
    virtual void Created() {}
    virtual void Enabled() {}
    virtual void Start() {}
    virtual void Update() {}
    virtual void AfterUpdate() {}
    virtual void Disabled() {}
    virtual void Destroyed() {}
    virtual void ContactBegan(Collider&) {}
    virtual void ContactStays(Collider&) {}
    virtual void ContactEnded(Collider&) {}
    virtual void AppPaused(bool) {}
    virtual void AppFocus(bool) {}
    virtual void AppQuits() {}

private:
    friend class Activation;
    friend class Destruction;
    friend class FrameLists;
    friend class Contacts;
    friend class RoutineScheduler;
    friend class AppEvents;

    bool mStarted = false;
    bool mEnabledRan = false;                           // Enabled ran and Disabled has not yet
    std::vector<std::shared_ptr<RoutineState>> mRoutines;
};
