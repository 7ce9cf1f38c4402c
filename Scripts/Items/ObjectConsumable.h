// ObjectConsumable.h
// A plant made of several parts: one of its children is shown, as fits how much is left.
#pragma once

#include "Scripts/Items/SaveableConsumable.h"

class BounceOnTap;

class ObjectConsumable : public SaveableConsumable
{
public:
    struct ObjectRange
    {
        std::vector<Ref<SceneObject>> availiableObjects;
        float minValue = 0;                             // percent of the maximum, both included
        float maxValue = 100;
    };

    Vector2 GetOffset(bool isBaby) const override { return isBaby ? offsetBaby : offsetAdult; }
    void OnDeactivated() override;
    void UpdateVisual() override;

protected:
    void Created() override;
    void Start() override;

private:
    static const ComponentClass<ObjectConsumable> registered;

    Vector2 offsetAdult = { 0.65f, 0.1f };              // set in the template
    Vector2 offsetBaby = { 0.325f, 0.1f };
    std::vector<ObjectRange> range;
    Ref<BounceOnTap> mBounceOnTap;
    Ref<SceneObject> mCurrentObject;
    Vector3 mDefaultScale = Vector3::one();
};
