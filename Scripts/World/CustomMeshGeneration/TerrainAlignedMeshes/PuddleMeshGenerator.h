// PuddleMeshGenerator.h
// Draws a puddle onto the uneven ground: the wet rim and, on it, the water. It is as large as there is water in it,
// grows in when it is new and shrinks away when it ends. In a small one the first grass comes up.
#pragma once

#include "Scripts/ObjectPool/IResetable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/MeshGenerator.h"

#include <vector>

class BoxCollider;
class Sprite;

class PuddleMeshGenerator : public MeshGenerator, public ISavegameSerializeable, public IResetable
{
public:
    void SetSize(float size);                               // part of its full size
    bool isBigPuddle() const { return mIsBigPuddle; }       // it once was more than half full
    void SetPuddleColor(Color color);                       // its light
    void Bounce();                                          // somebody touched it
    void Shrink();                                          // until it is gone
    void RemoveSeedlings();

    bool GenerateAlignedMesh(Vector3 position, Vector2 meshSize, bool generateUvs, Color vertexColor = Color::white()) override;

    int spriteIndex() const { return mSpriteIndex; }        // of its two pictures; saved
    void setSpriteIndex(int index);
    Vector2 saveSize() const { return shadowSize; }         // saved
    void setSaveSize(Vector2 size);

    void OnLoad(const AttributeKinds& kinds) override;
    void Reset() override;

protected:
    void Init() override;
    void UpdateUVs(Vector3 position, Vector2 meshSize, Color vertexColor) override;
    void AfterUpdate() override;

private:
    struct Layer
    {
        std::unique_ptr<CachedMesh>& mesh;
        Ref<MeshRenderer> renderer;
        Ref<Sprite> sprite;
        Vector2 lookup;                                     // of the sprite in the sheet's lookup texture
        Vector2 size;
        bool isAnimated = false;                            // a bounce owns its size
    };
    static const ComponentClass<PuddleMeshGenerator> registered;

    void CreateInputCollider();
    void SetRandomSpriteIndex();
    void CalculateSubSizesForMeshSize(Vector2 meshSize);
    void DrawPicture(const Layer& layer, Color color) const;
    void UpdateColliders();

    void BecomeBig();
    Routine BounceLayer(Layer& layer, bool returnToSize);
    Routine Grow(float duration);
    Routine ShrinkAway(float duration);

    // ---- PuddleMeshGeneratorSeedlings.cpp
    void SpawnSeedlings();
    void ShowSeedlings();
    static Vector2 FindFreeOffset(const std::vector<Vector2>& taken);
    void ScaleSeedlings(float height);
    Routine WitherSeedlings(float duration);

    // Set in the template; shadowSize there is its full size.
    float sizeChangeDuration = 1;                           // seconds
    std::vector<Ref<Sprite>> normalPuddleSprites;           // the water; from the fifth on for the snow
    std::vector<Ref<Sprite>> transparentPuddleSprites;      // the wet or icy rim of each
    std::vector<Ref<Sprite>> grassSprites;
    int minSeedlings = 0;
    int maxSeedlings = 0;
    Ref<Material> seedlingMaterial;

    std::unique_ptr<CachedMesh> mNormalMesh;
    Layer mTransparent{ mCachedMesh };                      // drawn by the puddle's own object
    Layer mNormal{ mNormalMesh };
    int mSpriteIndex = 0;
    Color mPuddleColor = Color::white();
    Ref<BoxCollider> mWorldCollider;
    Ref<BoxCollider> mInputCollider;

    Vector2 toGrow;                                         // where a growing one ends
    bool mIsGrowing = false;
    bool mIsBeingRemoved = false;
    bool mIsLoadedFromSavegame = false;
    bool mIsBigPuddle = false;

    Ref<SceneObject> mSeedlingCarrier;
    bool mSpawnSeedlingsAtStart = true;
    bool mRemovingSeedlings = false;
};
