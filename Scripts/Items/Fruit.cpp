/*
 * Keeps a fruit's state in one number, mNumHarvests: below 0 it is unripe, from 0 to maxAmount - 1
 * ripe, at maxAmount picked. Init sets the number together with picture, angle and timer; Grow and
 * the last Harvest go through it. Wiggle swings the fruit by mTimer.
 */
#include "Scripts/Items/Fruit.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"

static const RecordClass<Fruit> record = RecordClass<Fruit>("Fruit")
    .Field("spriteRenderer", &Fruit::spriteRenderer)
    .Field("growing", &Fruit::growing)
    .Field("final", &Fruit::final)
    .Field("maxAmount", &Fruit::maxAmount);

static float StillFor() { return Random::Float(-5, -3); }

Fruit::FruitState Fruit::GetState() const
{
    if (mNumHarvests < 0)
        return FruitState::kGrowing;
    return mNumHarvests < maxAmount ? FruitState::kGrown : FruitState::kHarvested;
}

Vector3 Fruit::position() const { return spriteRenderer ? spriteRenderer->transform()->position() : Vector3(); }

void Fruit::Init(int numHarvests)
{
    // A count above maxAmount is taken as picked, any negative one as -1.
    mNumHarvests = Clamp(numHarvests, -1, maxAmount);
    mTimer = StillFor();
    Turn(0);
    switch (GetState())
    {
    case FruitState::kGrowing: return Show(growing);
    case FruitState::kGrown: return Show(final);
    case FruitState::kHarvested: return Show(nullptr);
    }
}

// An unripe fruit goes from -1 to 0; one that is part harvested keeps its count.
void Fruit::Grow() { Init(std::max(mNumHarvests, 0)); }

bool Fruit::Harvest(bool regrow)
{
    // With maxAmount 3 the first two calls return false and the third returns true; then the count
    // becomes -1 with regrow, or stays 3.
    if (++mNumHarvests < maxAmount)
        return false;
    Init(regrow ? -1 : maxAmount);
    return true;
}

void Fruit::Wiggle(float seconds, float maxRotation)
{
    static constexpr float kLength = 6;                 // of a swing, in steps
    static constexpr float kSecondsPerStep = 0.15f;
    // Below 0 the timer counts seconds, from 0 on it counts steps, so a swing of 6 steps lasts 0.9
    // seconds.
    mTimer += mTimer < 0 ? seconds : seconds / kSecondsPerStep;
    if (mTimer < 0)
        return;
    if (mTimer >= kLength)
    {
        mTimer = StillFor();
        return Turn(0);
    }
    const float angle = mTimer * Maths::kPi;
    const bool isAtEnds = mTimer < 1 || mTimer > kLength - 1;
    // The first and last step use a half wave that starts or ends at 0 and meets the cosine at -1,
    // so the fruit doesn't jump.
    const float swing = isAtEnds ? (std::cos(angle) - 1) / 2 : std::cos(angle);
    // The second factor lets the swing grow and fade: it is 0 at steps 0 and 6 and 2 at step 3,
    // where the angle reaches -maxRotation.
    Turn(swing * (1 - std::cos(angle / 3)) * maxRotation / 2);
}

void Fruit::Show(const Ref<Sprite>& sprite) const
{
    if (!spriteRenderer)
        return;
    spriteRenderer->setEnabled(sprite != nullptr);
    if (sprite)
        spriteRenderer->setSprite(sprite);
}

void Fruit::Turn(float angle) const
{
    if (spriteRenderer)
        spriteRenderer->transform()->setLocalRotation(Quaternion::Euler({ 0, 0, angle }));
}
