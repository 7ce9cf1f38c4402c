// WaterMesh.h
// A flat strip of water whose front edge is a wavy shore. It is made once, when the component starts.
//
// Its second coordinates tell the shader what lies at the shore: one band is the wet ground, the other the water that
// comes and goes over it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/World/CustomMeshGeneration/CachedMesh.h"

class WaterMesh : public Behaviour
{
protected:
    void Start() override;

private:
    static const ComponentClass<WaterMesh> registered;

    // Set where the strip lies.
    float width = 1;                            // along x
    float depth = 1;                            // along z
    int verticesX = 2;                          // columns
    int tilingX = 1;                            // how often the picture is repeated
    float sine1 = 1;                            // how close together the waves are, of which the shore is made
    float sine2 = 1;
    float sineDepth = 1;                        // how far the shore gives way

    CachedMesh mMesh{ "WaterMesh" };
};
