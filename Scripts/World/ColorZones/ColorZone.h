// ColorZone.h
// The base of what darkens, lights, cools or warms everything inside its sphere.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

#include <vector>

class ColorizableObject;
class SphereCollider;

class ColorZone : public Behaviour
{
public:
    float heat = 0;                                         // per second, for the sheep in it; also while it has no colour
    bool forceDefault = false;                              // it keeps its objects, but leaves their colours alone

    void SetEnabled(bool val);                              // with or without colour
    void SetObjectColor(ColorizableObject& obj, float value);          // at once; 0 outside, 1 in the middle

protected:
    void Enabled() override;
    void Update() override;
    void Disabled() override;
    void ContactBegan(Collider& other) override;
    void ContactEnded(Collider& other) override;

    virtual void SetColor(ColorizableObject& obj, float value) = 0;
    virtual bool TakesIn(const ColorizableObject& obj) const = 0;

    static const ComponentClass<ColorZone> registered;

private:
    float ValueAt(const ColorizableObject& obj, float radius) const;

    Ref<SphereCollider> mSphere;
    std::vector<Ref<ColorizableObject>> mObjects;
    bool mIsEnabled = true;
    bool mForceUpdate = false;
    Vector3 mLastPosition;
    float mLastRadius = 1;
};
