// ShadowMeshGenerator.h
// The soft shadow that a thing casts on the ground below it. The higher the thing is, the smaller and fainter it gets.
//
// Whoever moves the thing calls SetDirty. While nothing moves, a shadow costs nothing.
#pragma once

#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/ObjectPool/IResetable.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/MeshGenerator.h"

#include <vector>

class Renderer;
class SphereCollider;
class Sprite;

class ShadowMeshGenerator : public MeshGenerator, public IPoolable, public IResetable
{
public:
    void UpdatePosition();                                  // now: the thing was put down somewhere, or is another one
    void CalculateMesh();
    void CalculateUvs();

    void SetTurnAngle(float angle);                         // radians, about the vertical axis
    float GetTurnAngle() const { return mTurnAngle; }
    void SetShadowLayer(int newLayer);                      // on which it is drawn
    void SetDefaultOpacity(float opacity) { mDefaultOpacity = opacity; }
    void SetAbsorbModifier(float value) { mOpacitiyModifierByAbsorb = value; }          // 0: swallowed by the place where it lies

    void OnActivated() override;
    void OnDeactivated() override;
    int GetPoolPriority() const override { return 5; }
    void Reset() override;

protected:
    void Enabled() override;
    void AfterUpdate() override;
    void Disabled() override;

    void Init() override;
    virtual void UpdateUvs(Vector3 position, float height);
    // Lays the picture over the mesh. The axes tell which part of its width and height each part of the shadow's
    // width and depth takes; strength is the opacity before the shadow's own.
    void DrawPicture(Vector3 position, Vector2 uAxis, Vector2 vAxis, float strength);
    void SizeChanged();                                     // it's measured anew, also while it is too small to be seen
    void CreateBall();                                      // on the ground below the thing; others find the shadow by it

    static const ComponentClass<ShadowMeshGenerator> registered;

    Ref<SceneObject> mColliderObj;
    Ref<SphereCollider> mSphere;
    Vector2 mInitialShadowSize;                             // while the thing has the size that it began with

private:
    void ChoosePicture();
    void FollowScale(Vector3 scale);
    bool IsCasterVisible();

    Ref<Sprite> usedSprite;
    bool isStatic = false;                                  // the thing never moves
    bool getSizeFromHeight = true;
    bool flip = false;
    float opacityModifier = 1;
    int layer = 0;

    float mTurnAngle = 0;
    float mDefaultOpacity = 1;
    float mOpacitiyModifierByAbsorb = 1;
    Vector2 mUvBoundsX{ 0, 1 };                             // of the sprite on its sheet: from, to
    Vector2 mUvBoundsY{ 0, 1 };
    Vector2 mClippingBounds;                                // its place in the sheet's lookup texture
    std::vector<Ref<Renderer>> renderers;                   // of the thing
    Ref<MeshRenderer> mShadowRenderer;
    Vector3 mInitialScale;
    Vector3 mLastScale;
    bool mSizeChanged = true;
    uint64_t mDrawnStamp = 0;                               // the thing's place when the shadow was last drawn
};
