// AddedCloudController.h
// The puffs around a cloud: they show how much larger it is than its picture says, and trail behind when it moves.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Clouds/AddedCloud.h"
#include "Scripts/ObjectPool/IResetable.h"

#include <array>
#include <vector>

class Material;
class Sprite;

namespace Cloud
{
class AddedCloudController : public Behaviour, public IResetable
{
public:
    void UpdateAddedClouds();                               // the cloud has another size
    void DestroyAddedClouds();
    void Reset() override { DestroyAddedClouds(); }

protected:
    void AfterUpdate() override;

private:
    static const ComponentClass<AddedCloudController> registered;

    void ModifyUsedCloudAdditions(SizeCategory kind, int amount);      // below 0: takes that many away
    void AddCloud(AddedCloud& slot, SizeCategory kind);
    void RemoveAddedCloud(AddedCloud& slot);
    void ChangeCloudColor();
    void UpdateCloudPositions();
    Sprite* GetSpriteForSize(SizeCategory kind) const;
    Vector3 DockingPoint(size_t slot) const;
    const std::vector<Vector3>& DockingPoints() const;

    // Where the puffs sit, for each slot. The smallest clouds and thunder clouds have none.
    std::vector<Vector3> mPossibleDockingsForCloudsMedium;
    std::vector<Vector3> mPossibleDockingsForCloudsBig;
    std::vector<Vector3> mPossibleDockingsForCloudsLarge;
    std::vector<Vector3> mPossibleDockingsForCloudsRain;
    float zOffset = 0.01f;                                  // in front of the cloud
    Ref<Material> rendererMaterial;

    std::array<AddedCloud, 4> mAddedClouds;
    SizeCategory mCategory = SizeCategory::kNone;           // of the cloud that the puffs were made for
    Vector3 mOldPosition;
    bool mAllAddedCloudsAtAnchor = false;
};
}
