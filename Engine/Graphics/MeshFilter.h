// MeshFilter.h
#pragma once

#include "Engine/Core/Component.h"

class Mesh;

class MeshFilter final : public Component
{
public:
    Mesh* sharedMesh() const;
    void setSharedMesh(Mesh* mesh);
    Mesh* mesh();                               // an own copy, made on first use
    void setMesh(Mesh* mesh);

private:
    static const ComponentClass<MeshFilter> registered;
    Ref<Mesh> mMesh;
    bool mOwn = false;
};
