// SpriteConsumable.h
// A plant that shows by its picture how much of it is left.
#pragma once

#include "Scripts/Items/SaveableConsumable.h"

class BounceOnTap;
class Mesh;
class MeshCollider;
class Sprite;
class SpriteRenderer;

class SpriteConsumable : public SaveableConsumable
{
public:
    struct SpriteWithColliderMesh
    {
        Ref<Sprite> sprite;
        Ref<Mesh> mesh;                                 // what is touched while that picture is shown
    };
    struct SpriteRange
    {
        std::vector<SpriteWithColliderMesh> availiableSprites;
        float minValue = 0;                             // percent of the maximum, both included
        float maxValue = 100;
    };

    void UpdateVisual() override;

protected:
    void Start() override;

private:
    static const ComponentClass<SpriteConsumable> registered;
    bool FindParts();
    bool Shows(const SpriteRange& range) const;

    std::vector<SpriteRange> range;                     // set in the template
    Ref<SpriteRenderer> mRenderer;
    Ref<MeshCollider> mCollider;
    Ref<BounceOnTap> mBounceOnTap;
    Ref<Sprite> currentSprite;
    Ref<Mesh> currentMesh;
};
