// PlaceableObject.h
// What the player may put elsewhere: it keeps its place in the save.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Interact/Highlightable.h"
#include "Scripts/ObjectPool/IResetable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <optional>

class PlaceableObject : public Behaviour, public ISavegameSerializeable, public Highlightable, public IResetable
{
public:
    Vector3 Position() const;
    void SetPosition(Vector3 position);
    // While the player carries it, a save keeps the place that it came from.
    void StoreCurrentPosition();
    void ReleaseStoredPosition() { mStoredPosition.reset(); }
    void AdjustHeight();                                // onto the ground

    int GetHighlightMask() const override;
    void SetObjectHighlighting(bool active) { mEnableHighlight = active; }
    void Reset() override { mEnableHighlight = true; }
    void OnLoad(const AttributeKinds&) override {}

private:
    static const ComponentClass<PlaceableObject> registered;
    std::optional<Vector3> mStoredPosition;
    bool mEnableHighlight = true;
};
