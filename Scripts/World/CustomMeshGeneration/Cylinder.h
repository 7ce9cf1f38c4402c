// Cylinder.h
// A closed cylinder, round or oval: what stands in for a well or a trampoline when it is touched.
#pragma once

#include "Engine/Core/Behaviour.h"

class Mesh;

class Cylinder : public Behaviour
{
public:
    ~Cylinder() override;

    void CreateMesh();
    static Mesh* CreateCylinder(int detail, float radiusX, float radiusY, float height);        // the caller ends it

private:
    static const ComponentClass<Cylinder> registered;

    int detail = 8;
    float radiusX = 1;
    float radiusY = 0.5f;
    float height = 1;
    Ref<Mesh> mMesh;
};
