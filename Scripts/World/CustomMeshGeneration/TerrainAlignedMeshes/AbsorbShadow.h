// AbsorbShadow.h
// A place where no shadow can lie, such as a hole or deep water: shadows fade towards the middle of its collider.
#pragma once

#include "Engine/Core/Behaviour.h"

class ShadowObject;

class AbsorbShadow : public Behaviour
{
protected:
    void Enabled() override;
    void Start() override;
    void Update() override;
    void Disabled() override;
    void ContactBegan(Collider& other) override;
    void ContactEnded(Collider& other) override;

private:
    static const ComponentClass<AbsorbShadow> registered;

    Routine Measure();
    void Add(Collider& other);

    std::vector<Ref<ShadowObject>> mShadows;
    float mMaxDist = 0;                                     // squared; from there on a shadow is whole
};
