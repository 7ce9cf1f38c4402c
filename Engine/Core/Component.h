// Component.h
// A part of a scene object: what it looks like, what it collides with, how it behaves.
// Scripted components derive from Behaviour.
#pragma once

#include "Engine/Core/EngineObject.h"

#include <vector>

class SceneObject;
class Transform;

enum class Inactive { Skip, Include };
// What stays as it is when an object gets another parent: its place in the world or its local numbers.
enum class Keep { World, Local };

class Component : public EngineObject
{
public:
    ~Component() override;

    SceneObject* object() const { return mObject; }
    Transform* transform() const;
    const std::string& name() const;                    // the object's

    bool enabled() const { return mEnabled; }
    void setEnabled(bool enabled);
    bool isActiveAndEnabled() const;                    // enabled, on an active object

    // The same searches as on the object.
    template <class T> T* Get() const;
    template <class T> T* InChildren(Inactive inactive = Inactive::Skip) const;
    template <class T> T* InParents() const;

protected:
    Component() = default;

    // The engine's own parts (renderers, colliders, ...) enter and leave their lists here. It is called
    // when the component becomes effective or ceases to be: enabled, on an active object that isn't parked.
    virtual void SwitchedOn() {}
    virtual void SwitchedOff() {}
    // After fields were set by a template or copied from another component.
    virtual void FieldsSet() {}

private:
    friend class SceneObject;
    friend class Activation;
    friend class Contacts;
    friend class Copier;
    friend class Destruction;
    friend class TemplateBuilder;

    SceneObject* mObject = nullptr;
    bool mEnabled = true;
    bool mSwitchedOn = false;
    bool mMarked = false;                               // to be destroyed at the next sweep
    bool mCreated = false;                              // Created has run (behaviours)
    bool mEnding = false;                               // its last hooks run or have run: nothing brings it back
};

// The searches above need the scene object's.
#include "Engine/Core/SceneObject.h"
