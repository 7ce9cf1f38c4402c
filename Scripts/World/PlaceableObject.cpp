/*
 * Moves an object and its shadows together, and gives the save either the object's present place
 * or the one stored earlier.
 */
#include "Scripts/World/PlaceableObject.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/WorldGenerator.h"

const ComponentClass<PlaceableObject> PlaceableObject::registered = ComponentClass<PlaceableObject>("PlaceableObject")
    .Interface<ISavegameSerializeable>()
    .Saved("Position", &PlaceableObject::Position, &PlaceableObject::SetPosition);

// A stored position hides later moves from the save until ReleaseStoredPosition drops it;
// SetPosition doesn't touch it.
Vector3 PlaceableObject::Position() const { return mStoredPosition.value_or(transform()->position()); }
void PlaceableObject::StoreCurrentPosition() { mStoredPosition = transform()->position(); }

void PlaceableObject::SetPosition(Vector3 position)
{
    transform()->setPosition(position);
    for (ShadowMeshGenerator* shadow : object()->AllInChildren<ShadowMeshGenerator>())
        shadow->UpdatePosition();
}

// Goes through SetPosition so that the shadows follow; without a world generator the height stays
// as it is.
void PlaceableObject::AdjustHeight()
{
    WorldGenerator* ground = GlobalGameObjects::WorldGenerator();
    if (!ground)
        return;
    Vector3 position = transform()->position();
    position.y = ground->GetGroundHeight(position);
    SetPosition(position);
}

int PlaceableObject::GetHighlightMask() const { return mEnableHighlight ? HighlightProperties::HIGHLIGHT_PROPS : 0; }
