// AbsorbShadow.h
// A place where no shadow can lie, such as a hole or deep water: shadows fade towards the middle of its collider.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <vector>

class ShadowObject;

class AbsorbShadow : public Behaviour
{
public:
    static bool IsAnywhere() { return sCount > 0; }         // where there is none, nobody needs to find shadows

protected:
    void Enabled() override;
    void Update() override;
    void Disabled() override;
    void ContactBegan(Collider& other) override;
    void ContactEnded(Collider& other) override;

private:
    static const ComponentClass<AbsorbShadow> registered;
    static int sCount;                                      // enabled ones

    std::vector<Ref<ShadowObject>> mShadows;
};
