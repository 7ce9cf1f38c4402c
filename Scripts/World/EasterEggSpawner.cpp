/*
 * Hides eggs from the object pool at the free places of an object and lets them out when the
 * object or one of the eggs is tapped. ShowEasterEgg draws a free place and CreateEgg fills it; a
 * tap runs through OnTapped to FindEgg, which frees the place, reports the find and sends the egg
 * off. While an egg is hidden, this spawner listens to the taps of that egg and, where it can, to
 * those of its own object, and both have to be undone. The list mHiddenEggs and the isOccupied
 * flags describe the same state and must change together.
 */
#include "Scripts/World/EasterEggSpawner.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Items/Collectables/JumpOutOfEmitter.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Social/SocialQuestManager.h"
#include "Scripts/World/EasterEgg.h"
#include "Scripts/World/EasterEggManager.h"
#include "Scripts/World/PhysicObject.h"
#include "Scripts/World/WorldConstraints.h"

// Only the position comes from the template; isOccupied is left out because it changes while the
// game runs.
static const RecordClass<EasterEggSpawner::SpawnData> record =
    RecordClass<EasterEggSpawner::SpawnData>("EasterEggSpawner.SpawnData").Field("spawnPosition", &EasterEggSpawner::SpawnData::spawnPosition);

const ComponentClass<EasterEggSpawner> EasterEggSpawner::registered = ComponentClass<EasterEggSpawner>("EasterEggSpawner")
    .Interface<IPoolable>()
    .Interface<IActivatableOnTap>()
    .Field("spawnData", &EasterEggSpawner::spawnData);

// Can be null, so callers check it before they register or unregister.
ActivateOnTap* EasterEggSpawner::OwnTaps() const { return InParents<ActivateOnTap>(); }

void EasterEggSpawner::OnActivated()
{
    if (EasterEggManager* manager = GlobalGameObjects::EasterEggManager())
        manager->AddEggSpawner(*this);
}

// The eggs fall down where they are, but nobody has found them.
void EasterEggSpawner::OnDeactivated()
{
    if (EasterEggManager* manager = GlobalGameObjects::EasterEggManager())
        manager->RemoveEggSpawner(*this);
    // The list is emptied before the loop starts, so whatever the calls below set off finds no
    // hidden eggs here.
    for (const HiddenEgg& hidden : std::exchange(mHiddenEggs, {}))
    {
        spawnData[hidden.index].isOccupied = false;
        // The egg may be gone already; its place has been freed above all the same.
        if (!hidden.egg)
            continue;
        ActivateEgg(*hidden.egg);
        hidden.egg->Get<PhysicObject>()->WakeUp();
    }
    if (ActivateOnTap* taps = OwnTaps())
        taps->UnregisterActivatable(this);
}

// ---------------------------------------------------------------- Hiding

std::vector<size_t> EasterEggSpawner::EmptySlots() const
{
    std::vector<size_t> empty;
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    // A disabled spawner, or one outside the world bounds, offers no room, whatever its slots say.
    if (!enabled() || !world || !world->IsInWorldBounds(transform()->position()))
        return empty;
    // Indices are collected instead of pointers, since HiddenEgg later needs the index to free the
    // same slot.
    for (size_t i = 0; i < spawnData.size(); ++i)
        if (const SpawnData& slot = spawnData[i]; !slot.isOccupied && slot.spawnPosition && slot.spawnPosition->activeInTree())
            empty.push_back(i);
    return empty;
}

int EasterEggSpawner::GetEmptySlots() const { return static_cast<int>(EmptySlots().size()); }

bool EasterEggSpawner::ShowEasterEgg()
{
    const std::vector<size_t> empty = EmptySlots();
    // Pick runs only when the list has something to draw from.
    return !empty.empty() && CreateEgg(Random::Pick(empty));
}

bool EasterEggSpawner::CreateEgg(size_t index)
{
    SpawnData& slot = spawnData[index];
    SceneObject* egg = ObjectPool::Spawn(ObjectPool::ObjectType::kPropEasterEgg, slot.spawnPosition->transform()->position());
    if (!egg)
        return false;
    // The slot is marked only once the pool has delivered an egg, so a failed spawn leaves it free
    // for the next try.
    slot.isOccupied = true;
    egg->Get<EasterEgg>()->Hide();
    egg->Get<ActivateOnTap>()->RegisterActivatable(this);
    mHiddenEggs.push_back({ egg, index });
    if (ActivateOnTap* taps = OwnTaps())
        taps->RegisterActivatable(this);
    return true;
}

// ---------------------------------------------------------------- Finding

bool EasterEggSpawner::OnTapBegan(Vector2, ActivatedByInputMethod)
{
    // The eggs come out at the first touch, so a following OnTapSuccess usually finds the list
    // empty.
    OnTapped();
    return false;
}

bool EasterEggSpawner::OnTapSuccess(Vector2, bool justCleanUp, ActivatedByInputMethod)
{
    if (!justCleanUp)
        OnTapped();
    return true;
}

void EasterEggSpawner::OnTapped()
{
    if (ActivateOnTap* taps = OwnTaps())
        taps->UnregisterActivatable(this);
    // Taking the list away first means a second tap event can't count the same egg twice.
    for (const HiddenEgg& hidden : std::exchange(mHiddenEggs, {}))
        FindEgg(hidden);
}

void EasterEggSpawner::FindEgg(const HiddenEgg& hiddenEgg)
{
    spawnData[hiddenEgg.index].isOccupied = false;
    if (!hiddenEgg.egg)
        return;
    SceneObject& egg = *hiddenEgg.egg;
    if (EasterEggManager* manager = GlobalGameObjects::EasterEggManager())
        manager->OnEggFound();
    ActivateEgg(egg);
    egg.Get<SaveGameObjectPool>()->save = true;
    // A pooled egg may still carry the component from an earlier find, so it is added only once;
    // OnActivated is called by hand because the component joins after the spawn.
    if (!egg.Get<JumpOutOfEmitter>())
    {
        auto* jump = egg.Add<JumpOutOfEmitter>();
        jump->SetDeltas({ -1.5f, 1, 1 }, { 1.5f, 1.5f, 1 });
        jump->OnActivated();
    }
    Sound::Play("ResourceSpawned", { .position = egg.transform()->position() });
    AchievementManager::AddProgress(Achievements::GREAT_EGG_HUNT, 1);
    SocialQuestManager::CallEvent(SocialQuestManager::FindEasterEggsEvent());
}

void EasterEggSpawner::ActivateEgg(SceneObject& egg)
{
    // Shared by finding and by dropping; without it a loose egg would go on calling this spawner
    // when tapped.
    egg.Get<ActivateOnTap>()->UnregisterActivatable(this);
    egg.Get<EasterEgg>()->ComeOut();
}
