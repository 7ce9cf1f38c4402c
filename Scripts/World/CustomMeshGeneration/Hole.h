// Hole.h
// A ring that is clear in the middle and coloured outside: it darkens the world around one thing.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Scripts/World/CustomMeshGeneration/CachedMesh.h"

class Material;

class Hole : public Behaviour
{
public:
    // On an object of its own, "Hole". The colour begins at the inner radius and is full from the fade radius on.
    static Hole* Create(int points, float innerRadius, float fadeRadius, float outerRadius, Color color, Material* material);

private:
    void Fill(int points, float innerRadius, float fadeRadius, float outerRadius, Color color);
    static const ComponentClass<Hole> registered;

    CachedMesh mMesh{ "HoleMesh" };
};
