/*
 * Registers the component by name; ShadowMeshGenerator::CreateBall fills in its link to the
 * caster.
 */
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowObject.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"

const ComponentClass<ShadowObject> ShadowObject::registered = ComponentClass<ShadowObject>("ShadowObject");
