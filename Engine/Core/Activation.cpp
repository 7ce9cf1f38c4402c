/*
 * Brings components in line with the state of their object and runs the hooks that follow from it.
 * Flags are worked out for the tree first; then each component is switched by comparing what it is
 * due with what its own flags say has already run. Hooks may change or end anything, so components
 * are held by Ref and tested again between steps. Flags change before the call they stand for, so
 * a nested call sees the new state.
 */
#include "Engine/Core/Activation.h"

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/FrameLists.h"
#include "Engine/Core/SceneObject.h"

#include <utility>

// Enabled, not ending, and on an object that is active with all above it. Being parked doesn't
// count here; it only holds back the engine part.
bool Activation::IsDue(const Component* component)
{
    return component->mEnabled && !component->mEnding && component->mObject && component->mObject->mActiveInTree;
}

void Activation::Added(Component* component)
{
    const Ref<Component> guard(component);
    // An object still being built gets all this from Refresh, once it is whole.
    if (component->mObject->mBuilding || component->mObject->mTemplate)
        return;
    SwitchEnginePart(component);
    RunCreated(component);
    // Created may have ended the component.
    if (guard)
        RunEnabled(component);
}

void Activation::Refresh(SceneObject* root) { Refresh(std::vector<SceneObject*>{ root }); }

void Activation::Refresh(const std::vector<SceneObject*>& roots)
{
    // All flags are settled before the first hook runs, so no hook sees a half-updated tree. What
    // is no longer due is switched off before anything is switched on.
    std::vector<Component*> changed;
    for (SceneObject* root : roots)
        if (!root->mTemplate)
            UpdateFlags(root, !root->mParent || root->mParent->mActiveInTree, root->mParent && root->mParent->mParkedInTree, changed);

    // Hooks may end or switch off any of the others.
    const std::vector<Ref<Component>> components(changed.begin(), changed.end());
    for (const Ref<Component>& component : components)
        if (component && !IsDue(component))
            SwitchOff(component);
    for (const Ref<Component>& component : components)
        if (component)
            SwitchEnginePart(component);
    for (const Ref<Component>& component : components)
        if (component)
            RunCreated(component);
    for (const Ref<Component>& component : components)
        if (component)
            RunEnabled(component);
}

// Depth first; collects the components of all objects whose state changed.
void Activation::UpdateFlags(SceneObject* object, bool parentActive, bool parentParked, std::vector<Component*>& changed)
{
    const bool active = object->mActive && parentActive;
    const bool parked = object->mParked || parentParked;
    // With both flags unchanged nothing below can differ through this object, so the walk stops.
    // An object being built goes on regardless: its flags may happen to match although its
    // components were never switched.
    if (active == object->mActiveInTree && parked == object->mParkedInTree && !object->mBuilding)
        return;
    object->mActiveInTree = active;
    object->mParkedInTree = parked;
    object->mBuilding = false;
    changed.insert(changed.end(), object->mComponents.begin(), object->mComponents.end());
    for (SceneObject* child : object->mChildren)
        UpdateFlags(child, active, parked, changed);
}

void Activation::EnabledChanged(Component* component)
{
    if (!component->mObject || component->mObject->mBuilding || component->mObject->mTemplate)
        return;
    const Ref<Component> guard(component);
    SwitchEnginePart(component);
    if (!component->mEnabled)
        SwitchOff(component);
    else if (guard)
        RunEnabled(component);
}

void Activation::SwitchEnginePart(Component* component)
{
    // A parked object's components lose their engine part, but behaviours stay enabled and keep
    // their place in the frame lists.
    const bool on = IsDue(component) && !component->mObject->mParkedInTree;
    if (on == component->mSwitchedOn)
        return;
    component->mSwitchedOn = on;
    if (on)
        component->SwitchedOn();
    else
        component->SwitchedOff();
}

void Activation::RunCreated(Component* component)
{
    auto* behaviour = As<Behaviour>(component);
    // Enabled isn't asked for: a disabled behaviour on an active object still gets Created, once.
    if (!behaviour || behaviour->mCreated || behaviour->mEnding || !behaviour->mObject->mActiveInTree)
        return;
    behaviour->mCreated = true;
    EventBase::Guard([&] { behaviour->Created(); });
}

void Activation::RunEnabled(Component* component)
{
    auto* behaviour = As<Behaviour>(component);
    // Tested afresh, because Created may have disabled the behaviour or made its object inactive.
    // Then Enabled waits for a later switch.
    if (!behaviour || !behaviour->mCreated || behaviour->mEnabledRan || !IsDue(behaviour))
        return;
    behaviour->mEnabledRan = true;
    // Listed before the hook: if Enabled disables its own behaviour, SwitchOff finds the flag set,
    // takes it off the list and runs Disabled. Listing it afterwards would put it back.
    FrameLists::Add(*behaviour);
    EventBase::Guard([&] { behaviour->Enabled(); });
}

// Its object may have ceased to be active, too: then its routines end.
void Activation::SwitchOff(Component* component)
{
    auto* behaviour = As<Behaviour>(component);
    if (!behaviour)
        return;
    const Ref<Component> guard(component);
    if (behaviour->mEnabledRan)
    {
        behaviour->mEnabledRan = false;
        FrameLists::Remove(*behaviour);
        EventBase::Guard([&] { behaviour->Disabled(); });
    }
    // Disabled may have ended the component, hence the guard. A behaviour that is only disabled,
    // on an active object, keeps its routines.
    if (guard && !behaviour->mObject->mActiveInTree)
        behaviour->StopAllRoutines();
}

void Activation::TakeOut(Component* component)
{
    // Works once for each component. With mEnding set, IsDue is false, so no hook from here on can
    // switch it on again.
    if (std::exchange(component->mEnding, true))
        return;
    const Ref<Component> guard(component);
    if (auto* behaviour = As<Behaviour>(component))
    {
        SwitchOff(component);
        // Destroyed runs only as the counterpart of a Created that ran, and after Disabled.
        if (guard && std::exchange(behaviour->mCreated, false))
            EventBase::Guard([&] { behaviour->Destroyed(); });
    }
    // A hook above may have had the engine part switched off already, so the flag is tested again.
    if (guard && component->mSwitchedOn)
    {
        component->mSwitchedOn = false;
        component->SwitchedOff();
    }
}
