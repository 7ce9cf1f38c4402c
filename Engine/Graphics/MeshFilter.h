// MeshFilter.h
#pragma once

#include "Engine/Core/Component.h"

class Mesh;

class MeshFilter final : public Component
{
public:
    ~MeshFilter() override;
    Mesh* sharedMesh() const;
    void setSharedMesh(Mesh* mesh);
    Mesh* mesh();                               // an own copy, made on first use
    void setMesh(Mesh* mesh);

private:
    void FieldsSet() override;
    void MakeOwn();
    static const ComponentClass<MeshFilter> registered;
    Ref<Mesh> mMesh;
    Ref<Mesh> mCopy;                            // made here, and ends with it
    bool mOwn = false;
};
