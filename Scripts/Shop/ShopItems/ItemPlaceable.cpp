/*
 * Turns a bought item into an object that stands in the world. ActivateItem wraps the placing in a
 * function and hands it to BuyItem, so nothing is spawned before the purchase. Place spawns the
 * object, gives it the look of the preview and reports decorations; ItemSeedling and
 * ItemWateringCan override it and keep the buying as it is. The number it returns decides whether
 * the success callback is called. Bounce is a routine that goes on over several frames after Place
 * has returned.
 */
#include "Scripts/Shop/ShopItems/ItemPlaceable.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/Items/RandomizableObject.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Shop/ShopItemCategoryRelations.h"
#include "Scripts/World/Pasture/PastureLimitCheck.h"
#include "Scripts/World/PlaceableObjectData.h"
#include "Scripts/World/WorldGenerator.h"

#include <algorithm>
#include <cmath>

class ChallengeDecoCategory;
class ChallengeDecoItems;

const ComponentClass<ItemPlaceable> ItemPlaceable::registered = ComponentClass<ItemPlaceable>("ItemPlaceable").Base<ShopItem>();

// Being free makes no difference here: the item goes through BuyItem all the same, without
// callbacks.
void ItemPlaceable::ActivateItem(InputHandler* target, bool) { ActivateItem(target, {}, {}); }

void ItemPlaceable::ActivateItem(InputHandler* target, const Action& successCallback, const Action& failCallback)
{
    if (itemType != ShopItemType::kTypePlaceableItem)
        return;
    // Taken now, since the preview may have moved or be gone when the purchase goes through.
    const Vector3 position = target->transform()->position();
    // Everything is captured by value, because the callbacks come in as references that may end
    // with this call. The preview is held as a Ref; if it is gone, 0 is returned and nothing is
    // placed.
    const ShopItemSuccess place = [=, this, preview = Ref<InputHandler>(target)] {
        const int placed = preview ? Place(*preview, position) : 0;
        if (placed > 0 && successCallback)
            successCallback();
        return placed;
    };
    BuyItem(place, failCallback, false, target->object());
}

int ItemPlaceable::Place(InputHandler& target, Vector3 position)
{
    // Only x and z of the position count, the height is that of the ground there.
    const Vector3 spot(position.x, GlobalGameObjects::WorldGenerator()->GetGroundHeight(position), position.z);
    SceneObject* object = ObjectPool::Spawn(poolType, spot, poolVariation);
    if (!object)
        return 0;
    if (const auto* wear = object->Get<DecayHandler>())
        StartRoutine(Bounce(object, true, wear->particleMesh()));
    // The object takes the variant that the preview shows, so the player gets what was chosen. If
    // either lacks the component, it stays as it was spawned.
    const auto* chosen = target.Get<RandomizableObject>();
    if (auto* looks = object->Get<RandomizableObject>(); looks && chosen)
        looks->ActivateObjectByIndex(chosen->GetIndex());
    if (const auto* limits = object->Get<PastureLimitCheck>(); limits && !limits->isOutsidePasture)
        limits->OnUnlock();
    Sound::Play("ShopItemPlace", { .position = spot });
    if (ShopItemCategoryRelations::IsDecoration(category))
    {
        const Vector3 checkmark = position + Vector3::up();
        ChallengeController::OnChallengeProgress<ChallengeDecoItems>(checkmark);
        ChallengeController::OnChallengeProgress<ChallengeDecoCategory>(1, true, itemIdentifier, checkmark);
        AchievementManager::AddProgress(Achievements::ART_COLLECTOR, 1);
    }
    return 1;
}

float ItemPlaceable::GetRange(const InputHandler& target)
{
    const auto* footprint = target.Get<PlaceableObjectData>();
    // The longer side counts: a footprint of 2 by 3 gives 3.
    return footprint ? std::max(footprint->size.x, footprint->size.y) : 1;
}

Routine ItemPlaceable::Bounce(Ref<SceneObject> object, bool showHappyStars, Ref<Mesh> mesh)
{
    static constexpr float kHalf = 0.125f;
    const Vector3 origin = object->transform()->localScale();
    const Vector3 peak = 1.2f * origin;
    for (float timer = 0; timer < 2 * kHalf;)
    {
        co_await EndOfFrame();
        // The object may vanish while the routine waits, so it is tested after each wait, before
        // it is touched.
        if (!object)
            co_return;
        timer += Time::DeltaTime();
        // Happens once, in the first frame past the peak; clearing the flag keeps later frames
        // from repeating it.
        if (timer > kHalf && showHappyStars)
        {
            SpawnHappyStars(*object, mesh);
            showHappyStars = false;
        }
        // Rises from 0 to 1 at 0.125 seconds and falls back, with 0.5 at 0.1875. The last frame
        // reaches or passes 0.25, where max holds it at 0, so the object ends at its original
        // scale.
        const float height = std::max(0.0f, 1 - std::abs(timer - kHalf) / kHalf);
        object->transform()->setLocalScale(Lerp(origin, peak, height));
    }
}

void ItemPlaceable::SpawnHappyStars(const SceneObject& object, Mesh* mesh)
{
    SceneObject* prefab = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("particles", "prefBuildFXBling");
    if (!prefab)
        return;
    SceneObject* sparks = Copy(prefab, object.transform()->position() + Vector3(0, 0.3f, -1), Quaternion::identity());
    auto* particles = sparks->Get<ParticleSystem>();
    if (!mesh || !particles)
        return;
    particles->setShape(ParticleSystem::Shape::kMesh);
    particles->setShapeMesh(mesh);
    // The rate grows with the area of the bounds: 1.5 by 2 gives 60.
    particles->setRate(std::floor(mesh->bounds().size().x * mesh->bounds().size().y * 20));
}
