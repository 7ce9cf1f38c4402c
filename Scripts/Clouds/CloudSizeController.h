// CloudSizeController.h
// Gives a cloud its size, and with it everything that depends on it: pictures, collider, shadow, rain. A cloud
// without size is gone.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Clouds/SizeCategory.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/ObjectPool/IResetable.h"

#include <vector>

class CapsuleCollider;
class CloudShadowMeshGenerator;

namespace Cloud
{
class AddedCloudController;
class CloudData;
class CloudSpriteController;

class CloudSizeController : public Behaviour, public IPoolable, public IResetable
{
public:
    static constexpr int MIN_SIZE = 1;
    static constexpr int MAX_SIZE = 32;                     // larger ones look the same
    static constexpr int MIN_SIZE_TO_TINT_OBJECTS = 8;      // smaller ones darken nothing

    void SetSize(int size);
    void IncreaseSize(int amount);
    void OnSizeChanged();                                   // CloudData has another size
    int GetSize() const;
    bool IsRainCloud() const { return mCategory == SizeCategory::kRain; }
    bool IsThunderCloud() const { return mCategory == SizeCategory::kThunder; }
    SizeCategory CalculateCloudCategory(int size);
    // The puffs around it, which show the part of its size that its picture doesn't: medium ones first.
    std::vector<SizeCategory> GetCloudSizesForLeftoverSize() const;

    void OnBirth(float duration);                           // it turns into a lamb

    void OnCreated() override;
    void OnDeactivated() override;
    int GetPoolPriority() const override { return 1; }
    void Reset() override;

protected:
    void Created() override { FindParts(); }

private:
    static const ComponentClass<CloudSizeController> registered;

    void FindParts();
    void CountSize();
    void LeaveSky();
    void TellTutorials() const;
    void FitCollider() const;
    void FitShadow() const;
    Routine GiveBirth(float duration);

    SizeCategory mCategory = SizeCategory::kSmall;
    int mSizeRepresentedByAddedClouds = 0;
    int mLastSize = 0;                                      // as it was counted
    Ref<CloudData> mData;
    Ref<AddedCloudController> mAddedClouds;
    Ref<CloudSpriteController> mSprites;
    Ref<CapsuleCollider> mCollider;
    Ref<CloudShadowMeshGenerator> mShadow;
};
}
