// MeshCollider.h
#pragma once

#include "Engine/Physics/Collider.h"

#include <memory>

class Mesh;

// The triangles of a mesh, hit from their front side only; or, when convex, the solid that spans all its vertices.
class MeshCollider final : public Collider
{
public:
    MeshCollider();
    ~MeshCollider() override;

    Mesh* mesh() const;
    void setMesh(Mesh* mesh);
    bool convex() const { return mConvex; }
    void setConvex(bool convex);

private:
    friend class ColliderGrid;
    static const ComponentClass<MeshCollider> registered;
    Bounds WorldBounds() const override;
    bool RayHits(const ::Ray& ray, float length, Hit& hit) const override;
    bool AnyPiece(const Bounds& near, const std::function<bool(const Convex&)>& call) const override;

    // The mesh in the world, made again when the mesh or the object has changed.
    struct Triangles;
    const Triangles& InWorld() const;
    bool MeshChanged() const;

    Ref<Mesh> mMesh;
    bool mConvex = false;
    std::unique_ptr<Triangles> mTriangles;
};
