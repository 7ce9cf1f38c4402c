// AngledLine.h
// A thin line between two points of the interface that runs across, then up or down, then across again.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/World/CustomMeshGeneration/CachedMesh.h"

class AngledLine : public Behaviour
{
public:
    static AngledLine* Create(Vector3 startPosition, Vector3 endPosition, float zLayer);        // on an object of its own

    Vector3 StartPosition;
    Vector3 EndPosition;
    float ZLayer = 0;

protected:
    void Start() override;

private:
    static const ComponentClass<AngledLine> registered;

    CachedMesh mMesh{ "AngledLine" };
};
