/*
 * Shows a damp spot whose size follows how long it has been rained on. Soak leaves the wetness to
 * aim for, and Update uses it up, so a frame without a new Soak already dries the spot. At wetness
 * 0 the object destroys itself; a new spot therefore needs Soak before its first Update.
 */
#include "Scripts/Clouds/WetGround.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/PuddleMeshGenerator.h"

#include <cmath>
#include <utility>

namespace Cloud
{
const ComponentClass<WetGround> WetGround::registered = ComponentClass<WetGround>("Cloud.WetGround");

WetGround* WetGround::Create()
{
    // The result is null when the bundle doesn't deliver the prefab.
    auto* prefab = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", "prefWetGround");
    return prefab ? Copy(prefab)->Get<WetGround>() : nullptr;
}

void WetGround::Soak(Vector3 place, float part)
{
    transform()->setPosition(place);
    mRain = part;
}

void WetGround::Update()
{
    static constexpr float kDries = 2;                              // per second
    static constexpr float kLargest = 0.2f;                         // of a puddle: there's no water on it yet
    // The same speed holds for growing and drying: from 0 to 1 takes at least half a second.
    mWetness = MoveTowards(mWetness, std::exchange(mRain, 0), kDries * Time::DeltaTime());
    if (mWetness <= 0)
        return Destroy(object());
    auto* spot = Get<PuddleMeshGenerator>();
    // At a wetness of 0.25 the spot already has half its largest size, 0.1 of 0.2.
    spot->SetSize(kLargest * std::sqrt(mWetness));                  // the first drops show most
    spot->SetDirty();
}
}
