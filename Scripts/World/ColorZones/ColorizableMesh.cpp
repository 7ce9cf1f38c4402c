/*
 * Spreads one tint over sprites, the vertex colours of meshes and a puddle generator. The first
 * UpdateColor looks up the filters and the generator and keeps them, so mesh filters added later
 * are not coloured.
 */
#include "Scripts/World/ColorZones/ColorizableMesh.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/PuddleMeshGenerator.h"

#include <algorithm>

const ComponentClass<ColorizableMesh> ColorizableMesh::registered = ComponentClass<ColorizableMesh>("ColorizableMesh").Base<ColorizableObject>();

void ColorizableMesh::UpdateColor(bool)
{
    if (!mMeshInitialized)
    {
        mMeshInitialized = true;
        mPuddle = Get<PuddleMeshGenerator>();
        for (MeshFilter* filter : object()->AllInChildren<MeshFilter>(Inactive::Include))
            mMeshFilter.emplace_back(filter);
    }
    const Color tint = Tint();
    // Sprites on the UI layer keep their colour, whatever the light.
    for (const Part& part : mRenderer)
        if (part.renderer && part.renderer->object()->layer() != LayerID::UI)
            part.renderer->setColor(tint * part.color);
    for (const Ref<MeshFilter>& filter : mMeshFilter)
        if (Mesh* mesh = filter ? filter->sharedMesh() : nullptr)
        {
            // Sized anew from the vertices, so there is one colour for each even after the mesh
            // has been rebuilt with another count.
            mesh->colors.assign(mesh->vertices.size(), tint);
            mesh->Changed();
        }
    if (mPuddle)
        mPuddle->SetPuddleColor(tint);
}
