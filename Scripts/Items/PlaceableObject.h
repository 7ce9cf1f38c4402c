// PlaceableObject.h
// What the player may put elsewhere: it keeps its place in the save.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <optional>

class PlaceableObject : public Behaviour, public ISavegameSerializeable
{
public:
    Vector3 Position() const;
    void SetPosition(Vector3 position);
    // While the player carries it, a save keeps the place that it came from.
    void StoreCurrentPosition();
    void ReleaseStoredPosition() { mStoredPosition.reset(); }
    void AdjustHeight() {}                              // onto the ground; the pasture is flat so far

    void OnLoad(const AttributeKinds&) override {}

private:
    static const ComponentClass<PlaceableObject> registered;
    std::optional<Vector3> mStoredPosition;
};
