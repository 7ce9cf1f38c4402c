// MeshGenerator.h
// The base of everything that lies flat on the uneven ground: shadows, pools of light, puddles. It cuts the piece of
// ground below its object out of the pasture, as a mesh on an object of its own, and slides a picture over it.
//
// The piece is cut anew only when other corners of the ground come below the object.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Scripts/World/CustomMeshGeneration/CachedMesh.h"
#include "Scripts/World/WorldGenerator.h"

#include <memory>

class Material;
class MeshRenderer;

class MeshGenerator : public Behaviour
{
public:
    struct FadingInfo
    {
        bool fadeIn = false;                                // it grows from nothing, or shrinks until it's gone
        float duration = 0;                                 // seconds
    };

    // Call SetDirty after changing them.
    Vector2 shadowSize{ 1, 1 };                             // width and depth on the ground
    Vector2 shadowAnchor{ 0.5f, 0.5f };                     // the part of it that lies below the object

    void SetDirty() { mDirty = true; }                      // the object has moved, or one of the above has changed
    void SetFlipped(bool flip);                             // mirrors the picture
    bool IsFlipped() const { return mFlipped; }
    Vector2 GetDefaultSize() const { return mDefaultSize; }
    virtual void SetEnabled(bool val);                      // shows or hides it
    virtual Routine FadeShadow(FadingInfo info);

    void InitializeObject();                                // once; whoever needs the mesh does it
    // For a rectangle of that size, its anchor at the position. True when the ground below is another one now.
    virtual bool GenerateAlignedMesh(Vector3 position, Vector2 meshSize, bool generateUvs, Color vertexColor = Color::white());

protected:
    static constexpr float SMALLEST_SIZE = 0.001f;          // nothing can be drawn on less

    virtual void Init();
    virtual void UpdateUVs(Vector3 position, Vector2 meshSize, Color vertexColor);
    void Created() override;
    void Destroyed() override;

    // The object that carries the mesh, below the scene's "ShadowRoot".
    MeshRenderer* CreateMeshObject(const std::string& ending, Material* material);
    void PrepareMaterial(const std::string& sheet, int renderQueue) const;      // its pictures come from that sheet
    bool CutMesh(Rect rect, const WorldGenerator::VertexData& data);            // false when there is no ground
    void PlaceMeshObject();                                 // to where the object is, after the mesh was cut there
    // Where a corner of the mesh lies in the rectangle, now that the object is at the position: 0..1 inside.
    Vector2 PlaceInRect(Vector3 vertex, Vector3 position, Vector2 meshSize) const;

    static const ComponentClass<MeshGenerator> registered;

    Ref<Material> shadowMaterial;
    float heightOffset = 0.05f;                             // above the ground
    Ref<WorldGenerator> mWorldGen;
    Ref<SceneObject> mShadow;
    std::unique_ptr<CachedMesh> mCachedMesh;
    Vector2 mDefaultSize{ 1, 1 };
    float mFade = 1;                                        // the part of its size that it has faded to
    Vector3 mAnchorOffset;                                  // where the mesh was cut
    bool mDirty = true;
    bool mFlipped = false;

private:
    WorldGenerator::VertexData mPreviousVertexData;
    bool mIsInitialized = false;
};
