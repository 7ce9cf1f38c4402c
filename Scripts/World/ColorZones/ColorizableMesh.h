// ColorizableMesh.h
// Shades things that are meshes rather than pictures: puddles, water.
#pragma once

#include "Scripts/World/ColorZones/ColorizableObject.h"

class MeshFilter;
class PuddleMeshGenerator;

class ColorizableMesh : public ColorizableObject
{
public:
    void UpdateColor(bool forceUpdate) override;

private:
    static const ComponentClass<ColorizableMesh> registered;

    std::vector<Ref<MeshFilter>> mMeshFilter;
    Ref<PuddleMeshGenerator> mPuddle;
    bool mMeshInitialized = false;
};
