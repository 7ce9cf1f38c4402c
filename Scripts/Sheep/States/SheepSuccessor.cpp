/*
 * Spawns a sheep of the other age beside an existing one and copies its colour, hat, name, gender,
 * need values, mood and lifetime onto it. The old sheep is only read, so both exist until the
 * caller ends it. Without a spawner or a free sheep the result is null, and nothing has been
 * copied or shown.
 */
#include "Scripts/Sheep/States/SheepSuccessor.h"

#include "Engine/Core/SceneObject.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/SheepSpawner.h"

static void GiveEverything(const SceneObject& from, SceneObject& to)
{
    const auto* oldLook = from.Get<BaseAnimationController>();
    auto* look = to.Get<BaseAnimationController>();
    look->SetSheepColor(oldLook->GetWoolColorType(), true);
    look->SetHatSprite(oldLook->GetHatSprite(), oldLook->GetHatType());

    const auto* old = from.Get<FlockSheep>();
    auto* sheep = to.Get<FlockSheep>();
    sheep->SetName(old->Name());
    sheep->setGender(old->gender());
    // Values are matched by index, so both sheep must hold their needs in the same order, and the
    // old one at least as many as the new.
    for (size_t i = 0; i < sheep->GetSheepValues().size(); ++i)
        sheep->GetSheepValues()[i]->setValue(old->GetSheepValues()[i]->value());
    sheep->mood = old->mood;
    sheep->statisticsLifeTime = old->statisticsLifeTime;
}

SceneObject* SheepSuccessor::Spawn(const SceneObject& old)
{
    SheepSpawner* spawner = GlobalGameObjects::SheepSpawner();
    if (!spawner)
        return nullptr;
    // A negative x scale means facing right, and behind is then to the left: an old sheep at x 2
    // that faces right gets its successor at 1.9, one that faces left at 2.1.
    const bool facesRight = old.transform()->localScale().x < 0;
    const Vector3 place = old.transform()->position() + Vector3(facesRight ? -0.1f : 0.1f, 0, 0);
    SceneObject* sheep = old.Get<FlockSheep>()->IsBaby() ? spawner->SpawnSheep(place, false) : spawner->SpawnBabySheep(place, false);
    if (!sheep)
        return nullptr;
    // A missing prefab costs only the sparks; the successor is still returned.
    if (auto* particles = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("particles", "prefabGrowUpParticle"))
        Copy(particles, place + Vector3(0, 1, -0.05f), Quaternion());
    GiveEverything(old, *sheep);
    sheep->transform()->setPosition(place);
    sheep->Get<SheepMover>()->TurnAround(facesRight, true);
    return sheep;
}
