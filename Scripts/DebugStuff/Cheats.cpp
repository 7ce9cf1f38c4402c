/*
 * Turns key presses into quick changes of the running game, such as another sheep, a thunder cloud
 * or a hidden interface. Update reads the keys and adds them to CheatQueue, which other code may
 * fill as well, then hands the queue to CarryOut key by key. CarryOut looks the key up in the
 * table of All() and calls the function paired with it. Those functions keep no state of their own
 * and fetch the managers they need from GlobalGameObjects at each call. Update is the gate before
 * all this: it checks the build, the state of the game and the switch.
 */
#include "Scripts/DebugStuff/Cheats.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Renderer.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/SheepChallengeHandler.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/Clouds/SizeCategory.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/ChallengeBalloon.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/Items/ConsumablesSpawnManager.h"
#include "Scripts/Items/FruitTree.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/OnScreen/OnScreenWindowManager.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepSpawner.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateHappyStarGain.h"
#include "Scripts/Shop/ShopItem.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/Pasture/PastureLimitter.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

#include <algorithm>
#include <utility>

// A new cheat needs a key member, a line here so that the scene can set it, and a row in the table
// of All() that gives it an action. keyToToggleCheats has no row, because Update handles it
// itself.
const ComponentClass<Cheats> Cheats::registered = ComponentClass<Cheats>("Cheats")
    .Field("keyToSpawnHeart", &Cheats::keyToSpawnHeart)
    .Field("keyToStartTutorial", &Cheats::keyToStartTutorial)
    .Field("keyToGrowFruits", &Cheats::keyToGrowFruits)
    .Field("keyToPauseGame", &Cheats::keyToPauseGame)
    .Field("keyToSpawnEachConsumable", &Cheats::keyToSpawnEachConsumable)
    .Field("keyToSpawnThunderCloud", &Cheats::keyToSpawnThunderCloud)
    .Field("keyToSpawnHappyStarsFromSheep", &Cheats::keyToSpawnHappyStarsFromSheep)
    .Field("keyToStartChallenge", &Cheats::keyToStartChallenge)
    .Field("keyToToggleCheats", &Cheats::keyToToggleCheats)
    .Field("keyToSpawnSheep", &Cheats::keyToSpawnSheep)
    .Field("keyToRemoveAllConsumables", &Cheats::keyToRemoveAllConsumables)
    .Field("keyToSpawnAPuddle", &Cheats::keyToSpawnAPuddle)
    .Field("keyToToggleTvLayout", &Cheats::keyToToggleTvLayout)
    .Field("keyToKillSheep", &Cheats::keyToKillSheep)
    .Field("keyToAddLevel", &Cheats::keyToAddLevel)
    .Field("keyToMakeNeedsAppear", &Cheats::keyToMakeNeedsAppear)
    .Field("keyToUnlockAllItems", &Cheats::keyToUnlockAllItems)
    .Field("keyToIncreasePasture", &Cheats::keyToIncreasePasture)
    .Field("keyToResetShop", &Cheats::keyToResetShop)
    .Field("keyForUltimateCheat", &Cheats::keyForUltimateCheat)
    .Field("keyToHideHud", &Cheats::keyToHideHud)
    .Field("keyToHideChallenges", &Cheats::keyToHideChallenges)
    .Field("keyToShowWindowsManager", &Cheats::keyToShowWindowsManager)
    .Field("keyToToggleAds", &Cheats::keyToToggleAds)
    .Field("keyToSpawnToys", &Cheats::keyToSpawnToys);

void Cheats::EnableCheats(bool enable)
{
    // The flag changes before the event is raised, so that a listener that asks CheatsEnabled()
    // gets the new state. The event is raised even if the state stays the same.
    mCheatsEnabled = enable;
    cheatActivationStateChanged();
}

// ---------------------------------------------------------------- What they do

namespace
{
Vector3 SomewhereInPasture()
{
    // Without a spawner the callers get a default Vector3 and still go on.
    const SheepSpawner* spawner = GlobalGameObjects::SheepSpawner();
    return spawner ? spawner->GetRandomPositionInPasture() : Vector3();
}

// A sheep may leave the flock meanwhile.
template <class Call> void ForEachSheep(const Call& call)
{
    // The loop runs over a copy of the list, since a change of mSheeps during a call would
    // invalidate the iterators. Each reference is tested just before its own call, because an
    // earlier call may have emptied it.
    if (const FlockManager* flock = GlobalGameObjects::FlockManager())
        for (const Ref<FlockSheep>& sheep : std::vector<Ref<FlockSheep>>(flock->mSheeps))
            if (sheep)
                call(*sheep);
}

void SpawnSheep()
{
    if (SheepSpawner* spawner = GlobalGameObjects::SheepSpawner())
        spawner->SpawnSheep(SomewhereInPasture(), true);
}

void SpawnHeart()
{
    WorldGenerator* world = GlobalGameObjects::WorldGenerator();
    Vector3 place = SomewhereInPasture();
    // The height of the random position is replaced by one unit above the ground there: ground at
    // 2.5 gives 3.5. Without a world generator it is 1. This has to come before the spawn and the
    // sound, as both use the place.
    place.y = world ? world->GetGroundHeight(place) + 1 : 1;
    ObjectPool::Spawn(ObjectPool::ObjectType::kSheepHeart, place);
    Sound::Play("BirthHeartAppears", { .position = place });
}

// The next one that isn't dying yet.
void KillSheep()
{
    const FlockManager* flock = GlobalGameObjects::FlockManager();
    if (!flock)
        return;
    // Health at or below LIMIT_LETHAL counts as dying, so repeated presses work through the flock
    // in its order. Only the health is lowered here; the sheep isn't removed from the flock.
    const auto isWell = [](const Ref<FlockSheep>& sheep) { return sheep && sheep->health.value() > SheepValue::LIMIT_LETHAL; };
    if (const auto next = std::ranges::find_if(flock->mSheeps, isWell); next != flock->mSheeps.end())
        (*next)->health.setValue(SheepValue::LIMIT_MIN);
}

void SpawnHappyStars()
{
    ForEachSheep([](FlockSheep& sheep) { sheep.Get<SheepStateMachine>()->Force<StateHappyStarGain>(); });
}

void SpawnConsumables()
{
    ConsumablesSpawnManager* manager = GlobalGameObjects::ConsumablesSpawnManager();
    if (!manager)
        return;
    // Spawns one of each of the five kinds. The list holds addresses, so the spawn data itself
    // isn't copied.
    for (const ConsumableSpawnData* data : { &manager->grass, &manager->flowers, &manager->mushrooms, &manager->herbs, &manager->clovers })
        manager->SpawnAtRandomPosition(*data, 1, nullptr, true);
}

void RemoveConsumables()
{
    for (Consumable* consumable : Scenes::All<Consumable>())
        consumable->Remove();
}

void GrowFruits()
{
    for (FruitTree* tree : Scenes::All<FruitTree>())
        tree->GrowAll();
}

void SpawnThunderCloud()
{
    Cloud::CloudMaster* master = GlobalGameObjects::CloudMaster();
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    if (!master || !world)
        return;
    // Only x and z of the pasture position are kept. The height comes from the cloud layer, which
    // is asked for that same z, so x and z must be known first.
    const Vector3 place = SomewhereInPasture();
    master->CreateCloud({ place.x, world->GetCloudLayerHeight(place.z), place.z }, static_cast<int>(Cloud::SizeCategory::kThunder));
}

void SpawnPuddle()
{
    if (WorldGenerator* world = GlobalGameObjects::WorldGenerator())
        world->SpawnPuddle(SomewhereInPasture());
}

void SpawnToys()
{
    using enum ObjectPool::ObjectType;
    // Three toys come in any environment, the sledge only in winter. If there is no environments
    // manager, it stays at the three.
    std::vector<ObjectPool::ObjectType> toys = { kPropTrampoline, kPropSeesaw, kPropSwing };
    const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    if (environments && environments->CurrentEnvironment() == Environments::kWinter)
        toys.push_back(kPropSledge);
    // The position is drawn anew in each round, so the toys are spread over the pasture.
    for (const ObjectPool::ObjectType toy : toys)
        ObjectPool::Spawn(toy, SomewhereInPasture());
}

void MakeNeedsAppear()
{
    ForEachSheep([](FlockSheep& sheep) {
        // Pointers are needed so that setValue changes the sheep's own values and not copies.
        // Health isn't in the list: this cheat leaves it as it is.
        SheepValue* const needs[] = { &sheep.food, &sheep.water, &sheep.love, &sheep.energy, &sheep.playValue };
        for (SheepValue* value : needs)
            value->setValue(SheepValue::LIMIT_VERY_LOW);
    });
}

// Of the sheep that has one for the player, or else of any. The controller's 'testChallenge' says which.
void StartChallenge()
{
    const std::vector<SheepChallengeHandler*> sheep = Scenes::All<SheepChallengeHandler>();
    // Takes the first sheep that offers a challenge. If of three only the second does, that one is
    // chosen; if none does, the first. An empty list has to be sorted out before front() is
    // called, while the search itself copes with it.
    const auto marked = std::ranges::find_if(sheep, &SheepChallengeHandler::hasChallenge);
    if (sheep.empty())
        return;
    SheepChallengeHandler* chosen = marked == sheep.end() ? sheep.front() : *marked;
    chosen->AddExclamationMark();
    chosen->ActivateChallenge();
}

// The balloons go out of sight, and nobody offers anything until they're back.
void ToggleChallenges()
{
    ChallengeController* challenges = GlobalGameObjects::ChallengeController();
    if (!challenges)
        return;
    // The controller is flipped once, and the pictures then copy its state instead of being
    // flipped one by one. So a picture that was already hidden can't end up the wrong way round.
    challenges->setEnabled(!challenges->enabled());
    for (const ChallengeBalloon* balloon : Scenes::All<ChallengeBalloon>())
        for (Renderer* picture : balloon->object()->AllInChildren<Renderer>())
            picture->setEnabled(challenges->enabled());
}

void UnlockAllItems()
{
    if (const ShopItemHolder* shop = GlobalGameObjects::ShopItemHolder())
        for (ShopItem* item : shop->GetAllShopItems())
            item->Unlock(false);
}

void AddLevel()
{
    // Raises the experience to what the next level requires, but never lowers it: 120 of 200
    // becomes 200, while 250 stays 250.
    if (PlayerStats* player = GlobalGameObjects::PlayerStats())
        player->SetExperience(std::max(player->Experience(), player->GetExperienceRequiredForLevelUp()));
}

void IncreasePasture()
{
    using Side = PastureLimitter::PastureSide;
    // The right side grows as long as it can; after that the left side is asked to.
    if (PastureLimitter* pasture = GlobalGameObjects::PastureLimitter())
        pasture->IncreasePasture(pasture->CanIncreasePasture(Side::kSideRight) ? Side::kSideRight : Side::kSideLeft, true);
}

void ToggleHud()
{
    // Only the camera of the interface is switched, not the objects that it draws, so the next
    // press needs to restore nothing else.
    if (Camera* interface = GlobalGameObjects::UICamera())
        interface->setEnabled(!interface->enabled());
}

void ToggleWindows()
{
    OnScreenWindowManager* windows = OnScreenWindowManager::instance();
    if (!windows)
        return;
    // The question below comes after the toggle and so sees the new state: gamepad input is taken
    // away when the main window isn't shown any more.
    windows->GamepadInputToggleWindows();
    if (!windows->IsMainWindowShown())
        windows->SetGamePadInput(false);
}
}

// One row of the table that links a key setting to what it does.
struct Cheats::Cheat
{
    // Names the member, not its value, so one shared table can serve while the key is read from
    // the object at the moment of use.
    KeyCode Cheats::*key;
    void (*action)();                           // none: there's nothing yet
};

const std::vector<Cheats::Cheat>& Cheats::All()
{
    // Built once, at the first call. CarryOut takes the first row whose key matches, so the order
    // decides if two cheats are given the same key. The actions are plain function pointers
    // without an object, which is why the pause goes through GlobalGameObjects::Cheats(). Rows
    // with nullptr keep their key known, and pressing it leads to the message in CarryOut.
    static const std::vector<Cheat> all = {
        { &Cheats::keyToSpawnSheep, &SpawnSheep },
        { &Cheats::keyToSpawnHeart, &SpawnHeart },
        { &Cheats::keyToKillSheep, &KillSheep },
        { &Cheats::keyToSpawnHappyStarsFromSheep, &SpawnHappyStars },
        { &Cheats::keyToSpawnEachConsumable, &SpawnConsumables },
        { &Cheats::keyToRemoveAllConsumables, &RemoveConsumables },
        { &Cheats::keyToGrowFruits, &GrowFruits },
        { &Cheats::keyToSpawnThunderCloud, &SpawnThunderCloud },
        { &Cheats::keyToSpawnAPuddle, &SpawnPuddle },
        { &Cheats::keyToSpawnToys, &SpawnToys },
        { &Cheats::keyToMakeNeedsAppear, &MakeNeedsAppear },
        { &Cheats::keyToStartChallenge, &StartChallenge },
        { &Cheats::keyToHideChallenges, &ToggleChallenges },
        { &Cheats::keyToUnlockAllItems, &UnlockAllItems },
        { &Cheats::keyToAddLevel, &AddLevel },
        { &Cheats::keyToIncreasePasture, &IncreasePasture },
        { &Cheats::keyToHideHud, &ToggleHud },
        { &Cheats::keyToShowWindowsManager, &ToggleWindows },
        { &Cheats::keyToPauseGame, [] { GlobalGameObjects::Cheats()->Pause(); } },
        { &Cheats::keyToToggleTvLayout, [] { Config::UseTvLayout(!Config::IsTvLayout()); } },
        { &Cheats::keyToToggleAds, [] { Config::ToggleAds(); } },
        { &Cheats::keyToStartTutorial, nullptr },
        { &Cheats::keyToResetShop, nullptr },
        { &Cheats::keyForUltimateCheat, nullptr },
    };
    return all;
}

void Cheats::Pause()
{
    // The flag turns first and then names the new state: the first press requests a stop, the
    // second a start. This way the two requests alternate.
    mPaused = !mPaused;
    mPaused ? TimeScaleHandler::RequestStop() : TimeScaleHandler::RequestStart();
}

// ---------------------------------------------------------------- Keys and window

// While the flock moves to another pasture there is nothing to put there.
static bool IsPastureThere()
{
    // Without a state handler the answer is no, so cheats wait until there is one.
    const StateHandler* game = GlobalGameObjects::StateHandler();
    return game && game->GetState() != StateHandler::State::Loading && game->GetState() != StateHandler::State::EnvironmentChange;
}

void Cheats::Update()
{
    // The queue isn't cleared here, so what was asked for during a change of pasture is carried
    // out once the pasture is back.
    if (!Engine::options().development || !IsPastureThere())
        return;
    if (Input::KeyDown(keyToToggleCheats))
    {
        // Both calls work out the new state from the old flag. Config has to come first, since
        // after EnableCheats the flag has turned and Config would be told the opposite.
        Config::EnableCheats(!mCheatsEnabled);
        EnableCheats(!mCheatsEnabled);
    }
    // Requests made while the cheats are off are dropped; otherwise they would all take effect at
    // the moment of switching on.
    if (!mCheatsEnabled)
        return CheatQueue.clear();
    // Pressed keys go behind those already waiting, and keys pressed in the same frame follow the
    // order of the table.
    for (const Cheat& cheat : All())
        if (Input::KeyDown(this->*cheat.key))
            CheatQueue.push_back(this->*cheat.key);
    // The queue is emptied before the first action runs. An action that adds a key therefore
    // doesn't disturb this loop, and its key waits for the next update.
    for (const KeyCode key : std::exchange(CheatQueue, {}))
        CarryOut(key);
}

void Cheats::CarryOut(KeyCode key)
{
    // Keys that the scene leaves unset are all kNone. Without the test for it, a queued kNone
    // would match the first unset cheat and run it.
    const auto isMeant = [&](const Cheat& cheat) { return key != KeyCode::kNone && this->*cheat.key == key; };
    const auto cheat = std::find_if(All().begin(), All().end(), isMeant);
    // Covers both a key that belongs to no row and a row without an action.
    if (cheat == All().end() || !cheat->action)
        return Extensions::Log(*this, false, "There is nothing yet for the cheat on {0}", NameOf(key));
    cheat->action();
}
