/*
 * Keeps up to four small or medium puffs around a cloud and lets them lag behind when it moves.
 * UpdateAddedClouds compares the puffs that the cloud's size asks for with those in the slots,
 * removes the surplus, fills free slots and sets the anchors anew. The stored category decides
 * both the docking points and the sprites, so it is brought up to date before anything else.
 * AfterUpdate then pulls the puffs towards their anchors and idles once all have arrived and the
 * cloud stands still.
 */
#include "Scripts/Clouds/AddedCloudController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/Clouds/CloudSizeController.h"
#include "Scripts/Clouds/CloudSpriteProvider.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/GlobalGameObjects.h"

#include <algorithm>

namespace Cloud
{
const ComponentClass<AddedCloudController> AddedCloudController::registered =
    ComponentClass<AddedCloudController>("Cloud.AddedCloudController")
        .Interface<IResetable>()
        .Field("possibleDockingsForCloudsMedium", &AddedCloudController::mPossibleDockingsForCloudsMedium)
        .Field("possibleDockingsForCloudsBig", &AddedCloudController::mPossibleDockingsForCloudsBig)
        .Field("possibleDockingsForCloudsLarge", &AddedCloudController::mPossibleDockingsForCloudsLarge)
        .Field("possibleDockingsForCloudsRain", &AddedCloudController::mPossibleDockingsForCloudsRain)
        .Field("zOffset", &AddedCloudController::zOffset)
        .Field("rendererMaterial", &AddedCloudController::rendererMaterial);

// ---------------------------------------------------------------- How many

void AddedCloudController::UpdateAddedClouds()
{
    // The new category has to be stored before ChangeCloudColor runs, since GetSpriteForSize reads
    // it. Puffs that stay are only given other sprites when the cloud turns into a rain cloud or
    // stops being one.
    const auto* size = Get<CloudSizeController>();
    const SizeCategory before = std::exchange(mCategory, CloudMaster::GetCloudCategory(size->GetSize()));
    if ((before == SizeCategory::kRain) != (mCategory == SizeCategory::kRain))
        ChangeCloudColor();

    // Movement up to now is forgotten, so a cloud that was just placed somewhere doesn't leave its
    // puffs far behind.
    mOldPosition = transform()->position();
    const std::vector<SizeCategory> wanted = size->GetCloudSizesForLeftoverSize();
    // Above 0 when puffs are lacking, below 0 when there are too many: one small wanted and three
    // there gives -2.
    const auto missing = [&](SizeCategory kind) {
        return static_cast<int>(std::ranges::count(wanted, kind) - std::ranges::count(mAddedClouds, kind, &AddedCloud::cloudSize));
    };
    // Clouds that leave make room for new ones.
    const int smalls = missing(SizeCategory::kSmall);
    const int mediums = missing(SizeCategory::kMedium);
    // Mediums go before the smalls come, and new mediums come after the smalls have gone. With
    // only four slots, another order could find none free.
    if (mediums < 0)
        ModifyUsedCloudAdditions(SizeCategory::kMedium, mediums);
    ModifyUsedCloudAdditions(SizeCategory::kSmall, smalls);
    if (mediums > 0)
        ModifyUsedCloudAdditions(SizeCategory::kMedium, mediums);
    // Puffs that stay need this too, as another category has other docking points.
    UpdateCloudPositions();
}

void AddedCloudController::ModifyUsedCloudAdditions(SizeCategory kind, int amount)
{
    // The find must succeed, because its result is used unchecked: never ask for more removals
    // than there are puffs of this kind. UpdateAddedClouds keeps to that, as its negative amounts
    // come from counting the slots.
    for (; amount < 0; ++amount)
        RemoveAddedCloud(*std::ranges::find(mAddedClouds, kind, &AddedCloud::cloudSize));
    for (; amount > 0; --amount)
    {
        // Gathered again for each puff, since AddCloud takes a slot. When none is free, the rest
        // of the amount is dropped.
        std::vector<AddedCloud*> free;
        for (AddedCloud& slot : mAddedClouds)
            if (slot.cloudSize == SizeCategory::kNone)
                free.push_back(&slot);
        if (!free.empty())
            AddCloud(*Random::Pick(free), kind);
    }
}

void AddedCloudController::DestroyAddedClouds()
{
    for (AddedCloud& slot : mAddedClouds)
        RemoveAddedCloud(slot);
}

void AddedCloudController::RemoveAddedCloud(AddedCloud& slot)
{
    Destroy(slot.cloud);
    // The empty slot has kNone as its size, which marks it as free, and a modifier of 0, so the
    // next puff draws its own speed.
    slot = {};
}

// ---------------------------------------------------------------- How they look

Sprite* AddedCloudController::GetSpriteForSize(SizeCategory kind) const
{
    using enum CloudSpriteProvider::FrameType;
    // Without a provider or a fitting sprite the result is null; AddCloud then makes no puff, and
    // ChangeCloudColor keeps the old sprite.
    const CloudSpriteProvider* provider = GlobalGameObjects::CloudSpriteProvider();
    const auto* sprites = provider ? provider->GetSpritesForCloud(mCategory, kind == SizeCategory::kSmall ? kCloudAdditionSmall : kCloudAdditionMedium) : nullptr;
    return sprites && !sprites->empty() ? Random::Pick(*sprites).get() : nullptr;
}

void AddedCloudController::AddCloud(AddedCloud& slot, SizeCategory kind)
{
    Sprite* sprite = GetSpriteForSize(kind);
    // Checked before the slot is touched, so that it stays free when no puff can be made.
    if (!rendererMaterial || !sprite)
        return Extensions::Log(*this, true, "no sprite renderer available");
    slot.cloudSize = kind;
    // The slot's number comes from its address, so the reference must be to an element of
    // mAddedClouds, not to a copy.
    slot.anchorPoint = DockingPoint(static_cast<size_t>(&slot - mAddedClouds.data()));
    slot.cloud = SceneObject::Create("AdditionalCloud");
    slot.cloud->SetParent(object(), Keep::Local);
    slot.cloud->setLayer(object()->layer());
    slot.cloud->transform()->setLocalPosition(slot.anchorPoint);
    auto* renderer = slot.cloud->Add<SpriteRenderer>();
    renderer->setSprite(sprite);
    renderer->setSharedMaterial(rendererMaterial);
    renderer->setSortingLayer(CloudMaster::SORTING_LAYER_CLOUD_NAME);
    renderer->setSortingOrder(CloudMaster::SORTING_LAYER_CLOUD_ORDER);
}

void AddedCloudController::ChangeCloudColor()
{
    for (const AddedCloud& slot : mAddedClouds)
        if (Sprite* sprite = slot.cloud ? GetSpriteForSize(slot.cloudSize) : nullptr)
            slot.cloud->Get<SpriteRenderer>()->setSprite(sprite);
}

// ---------------------------------------------------------------- Where they are

const std::vector<Vector3>& AddedCloudController::DockingPoints() const
{
    // Static, because the caller gets a reference that has to outlive this call.
    static const std::vector<Vector3> kNone;
    switch (mCategory)
    {
    case SizeCategory::kMedium: return mPossibleDockingsForCloudsMedium;
    case SizeCategory::kBig: return mPossibleDockingsForCloudsBig;
    case SizeCategory::kLarge: return mPossibleDockingsForCloudsLarge;
    case SizeCategory::kRain: return mPossibleDockingsForCloudsRain;
    default: return kNone;
    }
}

// Each lies a little nearer than the one before it.
Vector3 AddedCloudController::DockingPoint(size_t slot) const
{
    const std::vector<Vector3>& points = DockingPoints();
    // A slot without a docking point sits at the cloud's centre. With zOffset at 0.01, slot 3 is
    // moved by 0.01 + 0.003 = 0.013, so puffs never share a depth.
    const Vector3 point = slot < points.size() ? points[slot] : Vector3();
    return point - Vector3::forward() * (zOffset + 0.001f * static_cast<float>(slot));
}

void AddedCloudController::UpdateCloudPositions()
{
    for (size_t slot = 0; slot < mAddedClouds.size(); ++slot)
        mAddedClouds[slot].anchorPoint = DockingPoint(slot);
    // Wakes AfterUpdate, which would otherwise return early while the cloud stands still.
    mAllAddedCloudsAtAnchor = false;
}

void AddedCloudController::AfterUpdate()
{
    const Vector3 position = transform()->position();
    // Old minus new, the reverse of the cloud's movement. Added to a puff's local place, it
    // cancels what the parent did: the cloud goes 2 to the right, the puff's x drops from 1 to -1
    // and then creeps back.
    const Vector3 moved = mOldPosition - position;
    if (mAllAddedCloudsAtAnchor && moved == Vector3::zero())
        return;
    mOldPosition = position;
    mAllAddedCloudsAtAnchor = true;
    for (AddedCloud& slot : mAddedClouds)
    {
        if (!slot.cloud)
            continue;
        Vector3 place = slot.cloud->transform()->localPosition() + moved;
        if (!(place == slot.anchorPoint))
        {
            mAllAddedCloudsAtAnchor = false;
            // 0 means that no speed was drawn yet. Each puff keeps its own, so they don't move in
            // step. At 15 and a frame of 0.02 seconds, it covers 0.3 of the remaining way.
            if (slot.movementModifier == 0)
                slot.movementModifier = Random::HalfOpen(10, 20);
            place = Lerp(place, slot.anchorPoint, Time::DeltaTime() * slot.movementModifier);
            // Depth isn't smoothed, so the puffs keep their order while they trail.
            place.z = slot.anchorPoint.z;
        }
        slot.cloud->transform()->setLocalPosition(place);
    }
}
}
