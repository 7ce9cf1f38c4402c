// SpriteConsumable.h
// A plant that shows by its picture how much of it is left. The picture is also what can be touched.
#pragma once

#include "Scripts/Items/SaveableConsumable.h"

class BounceOnTap;
class MeshCollider;
class Sprite;
class SpriteRenderer;

class SpriteConsumable : public SaveableConsumable
{
public:
    struct SpriteRange
    {
        std::vector<Ref<Sprite>> availiableSprites;
        float minValue = 0;                             // percent of the maximum, both included
        float maxValue = 100;
    };

    void UpdateVisual() override;

protected:
    void Start() override;

private:
    static const ComponentClass<SpriteConsumable> registered;
    bool FindParts();

    std::vector<SpriteRange> range;                     // set in the template
    Ref<SpriteRenderer> mRenderer;
    Ref<MeshCollider> mCollider;
    Ref<BounceOnTap> mBounceOnTap;
    Ref<Sprite> currentSprite;
};
