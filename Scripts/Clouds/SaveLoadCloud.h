// SaveLoadCloud.h
// What is saved of a cloud.
#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

namespace Cloud
{
// Has no fields of its own. The private accessors are reached through the pointers given to the
// registration, which names the saved values.
class SaveLoadCloud : public Component, public ISavegameSerializeable
{
public:
    // Nothing is left to do here, because the setters apply the values themselves.
    void OnLoad(const AttributeKinds&) override {}

private:
    static const ComponentClass<SaveLoadCloud> registered;

    Vector3 CloudPosition() const;
    void SetCloudPosition(Vector3 position);
    int Size() const;
    void SetSize(int size);
    float Velocity() const;
    void SetVelocity(float velocity);
    bool TapAchievementTriggered() const;
    void SetTapAchievementTriggered(bool triggered);
};
}
