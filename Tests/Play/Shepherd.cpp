/*
 * Plays the part of the player for a flock over long stretches of game time. Watch lets a second
 * pass and, when help is due, Help picks the sheep in the worst trouble, or turns to the pasture
 * if none is in any. The helpers move sheep, clouds and things directly, and many return whether
 * there was something to do, which lets the caller fall back on the next way of helping. Time
 * passes only through Pass, which rain and throws call too, while the countdowns go by calls of
 * Watch and leave that extra time out.
 */
#include "Tests/Play/Shepherd.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/Clouds/CloudSizeController.h"
#include "Scripts/Clouds/RainController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/Items/ConsumablesSpawnManager.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/Items/FireController.h"
#include "Scripts/Items/FruitTree.h"
#include "Scripts/Items/Toys/Toy.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/SheepSpawner.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateShearWool.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"
#include "Tests/ItemNames.h"
#include "Tests/Play/Player.h"

#include <algorithm>

using enum ObjectPool::ObjectType;

static ObjectPool& Pool() { return ObjectPool::GetInstance(); }
static int FlockSize() { return GlobalGameObjects::FlockManager()->GetSheepCount(); }

// Takes the first of up to 50 random places that has enough room. If none has, the last one tried
// comes back, so on a crowded pasture a caller can't count on the room it asked for.
static Vector3 FreePlace(float room)
{
    Vector3 place;
    for (int i = 0; i < 50; ++i)
    {
        place = GlobalGameObjects::SheepSpawner()->GetRandomPositionInPasture();
        place.y = GlobalGameObjects::WorldGenerator()->GetGroundHeight(place);
        if (GlobalGameObjects::ConsumablesSpawnManager()->CheckPosition(place, room))
            break;
    }
    return place;
}

// How long a cloud rains on each place. Grass comes up in a small puddle; a large one stays water.
static constexpr float kForGrass = 3.4f;
static constexpr float kForWater = 6;

// One of the things on the pasture: the nearest one to that place that fits.
template <class T, class Fits>
static T* Nearest(std::initializer_list<ObjectPool::ObjectType> types, Vector3 place, Fits fits)
{
    // Stays null when nothing fits, and callers have to expect that. The types compete by distance
    // alone; their order only settles a tie, since a later thing must be strictly nearer. Fits is
    // asked before the distance, so it runs for each thing that has a T.
    T* nearest = nullptr;
    for (const ObjectPool::ObjectType type : types)
        for (SceneObject* object : Pool().GetObjectsInPasture(type))
            if (T* thing = object->Get<T>(); thing && fits(*thing)
                && (!nearest || Distance(thing->transform()->position(), place) < Distance(nearest->transform()->position(), place)))
                nearest = thing;
    return nearest;
}

// ---------------------------------------------------------------- Time

// What takes longer is seen happen, too.
void Shepherd::Pass(float seconds) const
{
    // Cut into parts of a second at most, so that listeners of OnTimePassed hear of each: 3.4
    // seconds are reported as 1, 1, 1 and 0.4. The limit of 0.05 drops the tiny rest that
    // subtracting floats can leave, which would otherwise cost another round.
    for (float part = 0; seconds > 0.05f; seconds -= part)
    {
        part = std::min(seconds, 1.f);
        if (mPace == Pace::kQuick)
            mPlayer.LookAway(part);
        else
            mPlayer.Wait(part);
        OnTimePassed(part);
    }
}

void Shepherd::Watch()
{
    Pass(1);
    mUntilNextSeeds -= 1;
    mUntilNextHelp -= 1;
    // With nobody there time still passes, so the same loop can drive a pasture left to itself.
    // The countdown starts at 0, so the others help in the very first call.
    if (mKind == Kind::kNone || mUntilNextHelp > 0)
        return;
    // Set before helping and not counted down by it. Even after three showers of 6 seconds, a good
    // player lets eight calls of Watch go by until the next help.
    mUntilNextHelp = mKind == Kind::kGood ? 8 : 120;
    Help();
}

void Shepherd::BuyThings() const
{
    if (mKind == Kind::kNone)
        return;
    // The flock has to be there already, as its size decides. Division rounds down: 25 sheep get 2
    // trampolines, 3 campfires, a well and an apple tree, while 8 get a single campfire.
    const int flock = FlockSize();
    const auto buy = [](ObjectPool::ObjectType type, int count) {
        for (int i = 0; i < count; ++i)
            ObjectPool::Spawn(type, FreePlace(1));
    };
    buy(kPropTrampoline, flock > 8 ? 1 : 0);
    buy(kPropTrampoline, flock / 20);
    buy(kPropCampfire, 1 + flock / 10);
    buy(kPropWell, flock / 25);
    buy(kPropAppleTree, flock / 25);
}

// ---------------------------------------------------------------- Who needs what

void Shepherd::Help()
{
    if (mKind == Kind::kGood)
    {
        Repair();
        DispelThunder();
    }
    FlockSheep* loudest = nullptr;
    const SheepValue* worst = nullptr;
    // Within one sheep TroubleOf may go by lost health, but between sheep the lowest value
    // decides. Sheep and value are always set together, so worst is valid whenever loudest is.
    for (FlockSheep* sheep : GlobalGameObjects::FlockManager()->mSheeps)
        if (const SheepValue* trouble = TroubleOf(*sheep); trouble && (!worst || trouble->value() < worst->value()))
        {
            loudest = sheep;
            worst = trouble;
        }
    if (loudest)
        Help(*loudest, worst->need);
    else
        LookAfterPasture();
}

// What it asks for. Who looks closely also sees in its face and by its green bubbles that it's in danger meanwhile.
const SheepValue* Shepherd::TroubleOf(const FlockSheep& sheep) const
{
    const SheepValue* worst = nullptr;
    if (mKind == Kind::kGood)
        for (const SheepValue* value : { static_cast<const SheepValue*>(&sheep.food), static_cast<const SheepValue*>(&sheep.water), static_cast<const SheepValue*>(&sheep.heat), static_cast<const SheepValue*>(&sheep.poison) })
            if (value->healthChange < (worst ? worst->healthChange : 0))
                worst = value;
    // Who is tired sleeps, and who is in love finds somebody.
    const SheepValue* shown = sheep.attentionValue;
    // The whole chain of || is the condition. A danger to health goes first; otherwise it's what
    // the sheep shows, unless that is nothing, tiredness or love. In those cases worst is null,
    // and so is the answer.
    return worst || !shown || shown->need == SheepNeeds::kEnergy || shown->need == SheepNeeds::kLove ? worst : shown;
}

void Shepherd::Help(FlockSheep& sheep, SheepNeeds need)
{
    const Vector3 place = sheep.transform()->position();
    // Anything with a poisonFactor above 0 is left out, however filling it is. Herbs for a
    // poisoned sheep have to pass the same test.
    const auto feeds = [](const Consumable& thing) { return thing.foodValue() > 0 && thing.poisonFactor <= 0; };
    const auto waters = [](const Consumable& thing) { return thing.waterValue() > 0; };
    if (mKind == Kind::kGood)
        sheep.Get<SheepNeedHandler>()->DisplayMostUrgentNeed();         // it's glad to get just what it wishes for
    switch (need)
    {
    case SheepNeeds::kEat:
        // Each way is tried only if the one before it had nothing to offer: food on the pasture,
        // then a tree with at least one ripe fruit, then rain. Bring also says true for a sheep
        // that is busy, so no rain is spent while there is food.
        if (!Bring(sheep, Nearest<Consumable>({ kConsumableGrass, kConsumableClover, kFruitApple, kConsumableFlower }, place, feeds)) && !TapFruitTree())
            LetItRain(kForGrass);
        break;
    case SheepNeeds::kDrink:
        if (!Bring(sheep, Nearest<Consumable>({ kPuddlePuddle, kDefaultWaterBucket }, place, waters)) && !DrawWater())
            LetItRain(kForWater);
        break;
    case SheepNeeds::kPlay:
    {
        const auto isFree = [&](const Toy& toy) { return toy.CanBeUsed(place); };
        if (!Bring(sheep, Nearest<Toy>({ kPropTrampoline }, place, isFree)))
            Throw(sheep);
        break;
    }
    case SheepNeeds::kHeat:
        Warm(sheep);
        break;
    case SheepNeeds::kPoison:
        // Without a herb a careless player leaves it at that; only a good one goes on to the
        // injection.
        if (!Bring(sheep, Nearest<Consumable>({ kConsumableHerb }, place, feeds)) && mKind == Kind::kGood)
            Inject(sheep);
        break;
    default:
        LookAfterPasture();
    }
}

// Ripe trees are fun to tap. A good player finds time for everything else, too, a careless one does what comes first.
void Shepherd::LookAfterPasture()
{
    // Three ripe fruits are asked for here, while a hungry sheep makes do with one.
    if (TapFruitTree(3))
        return;
    using Job = bool (Shepherd::*)();
    static constexpr Job kJobs[] = { &Shepherd::Shear, &Shepherd::Provide, &Shepherd::CheerUp };
    // The first job that returns true ends the turn, so the starting point decides what gets done.
    // For a good player it moves on each time: at 4 the order is 1, 2, 0, that is Provide,
    // CheerUp, Shear. A careless one starts with Shear, and cheers up only when the other two find
    // nothing to do.
    const size_t first = mKind == Kind::kGood ? mNextJob++ : 0;
    for (size_t i = 0; i < std::size(kJobs); ++i)
        if ((this->*kJobs[(first + i) % std::size(kJobs)])())
            return;
}

// Food and water for those who will need it.
bool Shepherd::Provide()
{
    // For 12 sheep there should be 8 plants and at least 3 puddles, and rain for grass stops at 9
    // puddles. Seedlings don't count as plants yet. If food is short, but seeds aren't ready and
    // puddles are plenty, nothing is done and the next job gets its turn.
    const int plants = Pool().GetObjectCount(kConsumableGrass) + Pool().GetObjectCount(kConsumableClover);
    const int puddles = Pool().GetObjectCount(kPuddlePuddle);
    const bool needsFood = plants < 4 + FlockSize() / 3;
    if (needsFood && mUntilNextSeeds <= 0)
        Sow();
    else if (needsFood && puddles < 6 + FlockSize() / 4)
    {
        if (!TapFruitTree())
            LetItRain(kForGrass);
    }
    else if (puddles < 2 + FlockSize() / 10)
        LetItRain(kForWater);
    else
        return false;
    return true;
}

// ---------------------------------------------------------------- Hands

bool Shepherd::Bring(FlockSheep& sheep, Item* item) const
{
    auto* mind = sheep.Get<PlanController>();
    // The answer is about the item, not the sheep: true as soon as there is one, even if the sheep
    // is busy and stays where it is. Only a missing item gives false and sends the caller on to
    // other means.
    if (!item || !mind->IsAvailable())
        return item;
    // Beside the item, not on top of it. Near the edge the offset could lead off the pasture, so
    // the place is clamped first, and the height of the ground is taken there.
    const Vector3 place = GlobalGameObjects::WorldConstraints()->ClampToBounds(item->transform()->position() + Vector3(1.5f, 0, -0.2f));
    sheep.transform()->setPosition({ place.x, GlobalGameObjects::WorldGenerator()->GetGroundHeight(place), place.z });
    // target is only filled in when the item has a place to go to. Without one the sheep is left
    // standing next to it with its own plans.
    if (Vector3 target; item->GetTargetPosition(mind, target))
        mind->InterruptPlan(TargetedItem<Item>(item, target));
    return true;
}

// At the nearest fire that burns, or at a new one.
void Shepherd::Warm(FlockSheep& sheep) const
{
    const Vector3 place = sheep.transform()->position();
    // Nearest asks this of each campfire before it compares distances, so all of them are told to
    // light, not just the nearest. The comma throws away the first result; whether the fire then
    // burns is what counts.
    auto* fire = Nearest<FireController>({ kPropCampfire }, place, [](FireController& fire) { return fire.ActivateFire(), fire.fireIsActive(); });
    if (!fire)
    {
        fire = ObjectPool::Spawn(kPropCampfire, FreePlace(1))->Get<FireController>();
        fire->ActivateFire();
    }
    Bring(sheep, fire->InChildren<Item>());
}

// From the shop, which has one every now and then.
void Shepherd::Inject(FlockSheep& sheep)
{
    ShopItem* injection = GlobalGameObjects::ShopItemHolder()->GetItem("ItemInjection"_item);
    if (injection->IsInCooldown())
        return;
    injection->ActivateItem(sheep.GetInputHandler(), true);
    // This is what the check above goes by, so the next call finds the injection cooling down and
    // leaves without using it.
    injection->StartCooldown(0);
}

// Just for fun. A good player asks it what it would like to play, and does that; it takes about as long.
void Shepherd::Throw(FlockSheep& sheep) const
{
    if (!sheep.Get<PlanController>()->IsAvailable())
        return;
    auto* wishes = sheep.Get<SheepNeedHandler>();
    if (mKind == Kind::kGood)
        wishes->DisplayMostUrgentNeed();
    for (int i = 0; i < 2; ++i)
    {
        // Needed before each throw, since the sheep can make a new plan in the two seconds after
        // the first. Both together take 4 seconds.
        sheep.Get<PlanController>()->StopCurrentPlan();
        sheep.transform()->setPosition(sheep.transform()->position() + Vector3(0, 3, 0));
        sheep.Get<SheepStateMachine>()->Force<StateFalling>([](StateFalling& fall) { fall.force = { Random::Chance(0.5f) ? 3.f : -3.f, 1, 0 }; });
        Pass(2);
    }
    // Read only after the throws, when the wish may have changed or run out. The kind of need is
    // checked, so that a throw doesn't fulfil a wish for water, say.
    if (const auto wish = wishes->currentNeed(); mKind == Kind::kGood && wish && wish->need == SheepNeeds::kPlay)
        wishes->OnNeedSolved(wish->solution);
}

// The saddest of those who miss nothing else. Happy sheep give their stars when nobody disturbs them.
bool Shepherd::CheerUp()
{
    FlockSheep* saddest = nullptr;
    // Sheep with needs are left to Help, and those at 80 or more are left in peace. Of equals the
    // first one stays.
    for (FlockSheep* sheep : GlobalGameObjects::FlockManager()->mSheeps)
        if (!sheep->HasNeeds() && sheep->mood < 80 && (!saddest || sheep->mood < saddest->mood))
            saddest = sheep;
    if (saddest)
        Throw(*saddest);
    // Also true if Throw found the sheep busy and returned at once; the turn is used up then.
    return saddest;
}

// One whose fleece is thick.
bool Shepherd::Shear()
{
    // The first that qualifies, not the one with the thickest fleece. The state is started as a
    // plan and runs on its own, so no time passes in here.
    for (FlockSheep* sheep : GlobalGameObjects::FlockManager()->mSheeps)
        if (auto* mind = sheep->Get<PlanController>();
            !sheep->IsBaby() && sheep->GetWoolSize() >= WoolSizeController::WoolSize::kSizeBig && mind->IsAvailable())
        {
            if (mKind == Kind::kGood)
                sheep->Get<SheepNeedHandler>()->DisplayMostUrgentNeed();
            mind->StartNewPlanWithState(ClassInfo::Of<StateShearWool>());
            return true;
        }
    return false;
}

// Whatever is broken or burnt down.
void Shepherd::Repair()
{
    for (const ObjectPool::ObjectType type : { kPropCampfire, kPropTrampoline, kPropAppleTree })
        for (SceneObject* thing : Pool().GetObjectsInPasture(type))
            if (auto* wear = thing->Get<DecayHandler>(); wear && wear->isDecayed())
                wear->setDecayValue(1);
}

// It would strike a dense flock again and again.
void Shepherd::DispelThunder()
{
    for (SceneObject* cloud : Pool().GetObjectsInPasture(kCloudCloud))
        if (cloud->Get<Cloud::CloudSizeController>()->IsThunderCloud())
            Pool().TryToPoolObject(cloud, true);
}

static SceneObject* AnyRainCloud()
{
    constexpr int kTooLarge = static_cast<int>(Cloud::SizeCategory::kThunder);
    std::vector<SceneObject*> clouds = Pool().GetObjectsInPasture(kCloudCloud);
    const auto size = [](const SceneObject* cloud) { return cloud->Get<Cloud::CloudData>()->size; };
    // Largest first. The first cloud that rains is therefore the largest such cloud, and the
    // merging below relies on the order as well.
    std::ranges::sort(clouds, std::greater(), size);
    for (SceneObject* cloud : clouds)
        if (cloud->Get<Cloud::CloudSizeController>()->IsRainCloud())
            return cloud;
    // Two smaller ones make one.
    std::erase_if(clouds, [&](const SceneObject* cloud) { return cloud->Get<Cloud::CloudSizeController>()->IsThunderCloud(); });
    // Merging must not make a thunder cloud, so the largest is dropped while the top two are too
    // much together. If thunder began at 5, sizes 4, 3 and 1 would lose the 4, as 4 + 3 is 7, and
    // 3 + 1 would go ahead.
    while (clouds.size() > 1 && size(clouds[0]) + size(clouds[1]) >= kTooLarge)
        clouds.erase(clouds.begin());
    if (clouds.size() < 2)
        return nullptr;
    // Read before the cloud goes back to the pool, where its size need not last.
    const int gained = size(clouds[1]);
    Pool().TryToPoolObject(clouds[1], true);
    clouds[0]->Get<Cloud::CloudSizeController>()->IncreaseSize(gained);
    // The merged cloud can still be too small for rain. It stays on the pasture then, and a later
    // call can build on it.
    return clouds[0]->Get<Cloud::CloudSizeController>()->IsRainCloud() ? clouds[0] : nullptr;
}

void Shepherd::LetItRain(float seconds) const
{
    // A Ref and not a plain pointer, because the game runs on during Pass and the cloud can vanish
    // or be parked in the pool meanwhile. That's why it is checked before each of the three places
    // and again after the rain. Without a cloud no time passes.
    const Ref<SceneObject> cloud = AnyRainCloud();
    for (int i = 0; i < 3 && cloud && !cloud->isParked(); ++i)
    {
        const Vector3 place = FreePlace(0.6f);
        cloud->transform()->setPosition({ place.x, GlobalGameObjects::WorldConstraints()->GetCloudLayerHeight(place.z), place.z });
        cloud->Get<Cloud::CloudData>()->userControlled = true;
        cloud->Get<Cloud::RainController>()->StartRain(3);
        Pass(seconds);
        if (cloud)
            cloud->Get<Cloud::CloudData>()->userControlled = false;
    }
}

bool Shepherd::TapFruitTree(size_t enough) const
{
    // The first tree that has enough, not the nearest. The limit only decides whether to start;
    // all ripe fruits come down then.
    for (SceneObject* tree : Pool().GetObjectsInPasture(kPropAppleTree))
        if (auto* fruits = tree->Get<FruitTree>(); fruits && fruits->GetFruitsWithState(Fruit::FruitState::kGrown).size() >= enough)
        {
            // Relies on each tap taking at least one ripe fruit off the tree.
            while (!fruits->GetFruitsWithState(Fruit::FruitState::kGrown).empty())
                fruits->OnTapSuccess({}, false, {});
            return true;
        }
    return false;
}

bool Shepherd::DrawWater() const
{
    // One item from the first well that is ready. False leads the caller to rain instead.
    for (SceneObject* well : Pool().GetObjectsInPasture(kPropWell))
        if (auto* water = well->Get<ItemSpawner>(); water && water->canBeHarvested())
        {
            water->EmitItem(well->transform()->position() + Vector3(0, 0.5f, -0.5f), 0);
            return true;
        }
    return false;
}

// A bag has two seeds, and flowers give the petals for one in a while.
void Shepherd::Sow()
{
    // Counted in calls of Watch. Sow doesn't look at the countdown itself; Provide does that
    // before calling.
    mUntilNextSeeds = 75;
    for (int i = 0; i < 2; ++i)
        ObjectPool::Spawn(kConsumableGrassSeedling, FreePlace(0.5f));
}
