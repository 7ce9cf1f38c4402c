#include "Engine/Graphics/MeshFilter.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Mesh.h"

const ComponentClass<MeshFilter> MeshFilter::registered = ComponentClass<MeshFilter>("MeshFilter").Field("mesh", &MeshFilter::mMesh);

MeshFilter::~MeshFilter() { Destroy(mCopy); }

// A copy of a filter with an own mesh gets its own one, too: the other ends with the original.
void MeshFilter::FieldsSet()
{
    if (mMesh && mMesh->mEndsWithFilter)
        MakeOwn();
}

Mesh* MeshFilter::sharedMesh() const { return mMesh; }

void MeshFilter::setSharedMesh(Mesh* mesh)
{
    mMesh = mesh;
    mOwn = false;
}

Mesh* MeshFilter::mesh()
{
    if (!mOwn || !mMesh)
        MakeOwn();
    return mMesh;
}

void MeshFilter::MakeOwn()
{
    Mesh* copy = mMesh ? mMesh->Clone() : new Mesh(name());
    copy->mEndsWithFilter = true;
    Destroy(mCopy);
    mCopy = copy;
    setMesh(copy);
}

void MeshFilter::setMesh(Mesh* mesh)
{
    mMesh = mesh;
    mOwn = true;
}
