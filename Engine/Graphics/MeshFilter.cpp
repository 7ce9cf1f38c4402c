#include "Engine/Graphics/MeshFilter.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Mesh.h"

const ComponentClass<MeshFilter> MeshFilter::registered = ComponentClass<MeshFilter>("MeshFilter").Field("mesh", &MeshFilter::mMesh);

Mesh* MeshFilter::sharedMesh() const { return mMesh; }

void MeshFilter::setSharedMesh(Mesh* mesh)
{
    mMesh = mesh;
    mOwn = false;
}

Mesh* MeshFilter::mesh()
{
    if (!mOwn || !mMesh)
        setMesh(mMesh ? mMesh->Clone() : new Mesh(name()));
    return mMesh;
}

void MeshFilter::setMesh(Mesh* mesh)
{
    mMesh = mesh;
    mOwn = true;
}
