// Fruit.h
// One fruit on a tree: unripe, ripe, or picked.
#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Maths/Vector.h"

class Sprite;
class SpriteRenderer;

class Fruit
{
public:
    enum class FruitState
    {
        kGrowing = 0,
        kGrown = 1,
        kHarvested = 2,
    };

    void Init(int numHarvests);                         // below 0: unripe
    void Grow();                                        // it's ripe now
    bool Harvest(bool regrow);                          // true: that was the last of it
    void Wiggle(float seconds, float maxRotation);      // ripe ones swing from time to time, to be seen

    FruitState GetState() const;
    int GetNumHarvests() const { return mNumHarvests; }
    Vector3 position() const;

    // Set in the template.
    Ref<SpriteRenderer> spriteRenderer;
    Ref<Sprite> growing;
    Ref<Sprite> final;
    int maxAmount = 1;                                  // so many come of it, each time it's ripe

private:
    void Show(const Ref<Sprite>& sprite) const;
    void Turn(float angle) const;

    int mNumHarvests = -1;                              // since it's ripe; below 0: it isn't
    float mTimer = 0;                                   // below 0: seconds to the next swing
};
