/*
 * Keeps a sheep's data in a snowball and lets the sheep out again. InitWithSheep fills mSheepData;
 * PopOut spawns a sheep, hands the data back and returns the ball to the pool. Update drives the
 * clock popoutTime, growth, wobble and sound, and bursts the ball when its time is up or
 * ContactBegan has set mCollided. Two balls can form a snowman, where the lower one runs the clock
 * for both and Burst opens the pair. OnActivated resets a pooled ball; OnLoad joins a saved pair
 * again later.
 */
#include "Scripts/Items/SnowballController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Layers.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/World/ActivateParticlesByValue.h"
#include "Scripts/World/ColorZones/ColorizableObject.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/PhysicObject.h"
#include "Scripts/World/WorldConstraints.h"

#include <limits>

class ChallengeFarRoll;
class ChallengeRamp;
class ChallengeSnowballRescue;
class ChallengeSnowmanRoll;

using ObjectType = ObjectPool::ObjectType;

static const EnumNames<SnowballController::FlipState> flipStates(SnowballController::FlipStateMembers);
static const EnumNames<SnowballController::StackState> stackStates(SnowballController::StackStateMembers);

static const RecordClass<SnowmanVariation> record = RecordClass<SnowmanVariation>("SnowmanVariation")
    .Field("name", &SnowmanVariation::name)
    .Field("partsTop", &SnowmanVariation::partsTop)
    .Field("partsBottom", &SnowmanVariation::partsBottom);

const ComponentClass<SnowballController> SnowballController::registered = ComponentClass<SnowballController>("SnowballController")
    .Interface<Highlightable>()
    .Interface<ISavegameSerializeable>()
    .Interface<IPoolable>()
    .Field("timeToPopOutUnstacked", &SnowballController::timeToPopOutUnstacked)
    .Field("timeToPopOutStacked", &SnowballController::timeToPopOutStacked)
    .Field("stackAnchor", &SnowballController::stackAnchor)
    .Field("heatModifier", &SnowballController::heatModifier)
    .Field("minHeatValue", &SnowballController::minHeatValue)
    .Field("durationForMaxHeatUpdate", &SnowballController::durationForMaxHeatUpdate)
    .Field("snowmanVariations", &SnowballController::snowmanVariations)
    .Field("targetScale", &SnowballController::targetScale)
    .Saved("sheepData", [](const SnowballController& ball) { return ball.mSheepData.value_or(SheepSaveData()); },
        [](SnowballController& ball, const SheepSaveData& data) { ball.mSheepData = data; })
    .SavedField("popoutTime", &SnowballController::popoutTime)
    .SavedField("lifetime", &SnowballController::lifetime)
    .SavedField("stackedSnowballId", &SnowballController::stackedSnowballId)
    .SavedField("currentVariationIndex", &SnowballController::currentVariationIndex)
    .SavedField("flipState", &SnowballController::flipState)
    .SavedField("stackState", &SnowballController::mStackState);

// The used variations are shared state, not part of one ball, so they are cleared by a hook.
static const ResetHook resetting(ResetHook::Order::kSnowballController, &SnowballController::Reset);

// Squared, to be compared with sqrMagnitude without taking a root.
static constexpr float kHardHit = SnowballController::MIN_VELOCITY_TO_POPOUT_ON_COLLISION * SnowballController::MIN_VELOCITY_TO_POPOUT_ON_COLLISION;

static bool IsLoading()
{
    // Without a manager the game counts as loaded.
    const SaveGameManager* manager = GlobalGameObjects::SaveGameManager();
    return manager && !manager->FinishedLoading();
}

bool SnowballController::IsHeld() const { return mInputHandler && mInputHandler->HasUserInput(); }

int SnowballController::GetHighlightMask() const
{
    // Only a single ball that has come to rest is highlighted; while it rolls, or as part of a
    // snowman, the mask is 0.
    const bool canCarryHead = mStackState == StackState::kStateNotStacked && mPhysicObject && mPhysicObject->isSleeping();
    return canCarryHead ? HighlightProperties::HIGHLIGHT_SNOWBALL : 0;
}

// ---------------------------------------------------------------- The sheep inside

void SnowballController::InitWithSheep(SceneObject* sheep)
{
    // What is copied here has its counterpart in GiveEverythingTo. A value added in only one of
    // the two would be lost on the way through the ball.
    const auto* flockSheep = sheep->Get<FlockSheep>();
    const auto* look = sheep->Get<BaseAnimationController>();
    SheepSaveData data;
    data.name = flockSheep->Name();
    data.gender = flockSheep->gender();
    data.sheepAge = flockSheep->statisticsLifeTime;
    data.mood = flockSheep->mood;
    data.wool = flockSheep->wool;
    data.reviveCount = flockSheep->reviveCount;
    data.isBaby = flockSheep->IsBaby();
    flockSheep->food.CopyValuesTo(data.foodValue);
    flockSheep->water.CopyValuesTo(data.waterValue);
    flockSheep->health.CopyValuesTo(data.healthValue);
    flockSheep->love.CopyValuesTo(data.loveValue);
    flockSheep->heat.CopyValuesTo(data.heatValue);
    flockSheep->energy.CopyValuesTo(data.sleepValue);
    flockSheep->poison.CopyValuesTo(data.poisonValue);
    flockSheep->playValue.CopyValuesTo(data.playValue);
    data.woolSize = flockSheep->GetWoolSize();
    data.woolColor = look->GetWoolColorType();
    data.currentHat = look->GetHatSprite();
    data.currentHatType = look->GetHatType();
    mSheepData = data;
}

// Gives null when the pool yields no sheep. The ball is unchanged then, so the caller may keep it
// and try again.
SceneObject* SnowballController::SpawnSheep(Vector3 position)
{
    SceneObject* sheep = ObjectPool::Spawn(IsBaby() ? ObjectType::kSheepBaby : ObjectType::kSheepAdult, position);
    if (!sheep)
        return nullptr;
    if (mSheepData)
        GiveEverythingTo(*sheep);
    // The exchange stands first in the condition, so the ramp flag is used up even when the sheep
    // has no need handler.
    if (auto* needs = sheep->Get<SheepNeedHandler>(); std::exchange(mCollidedWithRamp, false) && needs)
        needs->OnNeedSolved(SheepNeedSolution::Solution::kRamp);
    return sheep;
}

void SnowballController::GiveEverythingTo(SceneObject& sheep) const
{
    // A copy, because the heat is changed below while mSheepData keeps the value that the sheep
    // came in with.
    SheepSaveData data = *mSheepData;
    if (data.heatValue.value() > minHeatValue)
    {
        // The effect grows with the time spent inside. With a modifier of -20, half the duration
        // gives -10; heat 15 and a minimum of 10 then end at 10, not 5. Heat at or below the
        // minimum isn't touched at all. A duration of 0 means the full effect at once and avoids
        // the division.
        const float part = durationForMaxHeatUpdate > 0 ? Clamp01(lifetime / durationForMaxHeatUpdate) : 1;
        data.heatValue.setValue(std::max(minHeatValue, data.heatValue.value() + heatModifier * part));
    }
    auto* flockSheep = sheep.Get<FlockSheep>();
    flockSheep->SetName(data.name);
    flockSheep->setGender(data.gender);
    flockSheep->statisticsLifeTime = data.sheepAge;
    flockSheep->mood = data.mood;
    flockSheep->wool = data.wool;
    flockSheep->reviveCount = data.reviveCount;
    data.foodValue.CopyValuesTo(flockSheep->food);
    data.waterValue.CopyValuesTo(flockSheep->water);
    data.healthValue.CopyValuesTo(flockSheep->health);
    data.loveValue.CopyValuesTo(flockSheep->love);
    data.heatValue.CopyValuesTo(flockSheep->heat);
    data.sleepValue.CopyValuesTo(flockSheep->energy);
    data.poisonValue.CopyValuesTo(flockSheep->poison);
    data.playValue.CopyValuesTo(flockSheep->playValue);

    auto* look = sheep.Get<BaseAnimationController>();
    if (auto* wool = sheep.Get<WoolSizeController>())
        wool->SetWoolSize(data.woolSize, false);
    look->SetSheepColor(data.woolColor, true);
    look->SetHatSprite(data.currentHat, data.currentHatType);
}

// ---------------------------------------------------------------- Coming and going

void SnowballController::OnCreated()
{
    // The first ball created after a Reset sizes the shared list again; later ones find it filled.
    if (mUsedVariations.empty())
        mUsedVariations.resize(snowmanVariations.size());
    mPhysicObject = Get<PhysicObject>();
    mInputHandler = Get<ModularInputHandler>();
    mBounce = Get<BounceOnTap>();
    mShadow = Get<ShadowMeshGenerator>();
    mColorizable = InChildren<ColorizableObject>();
    // Read before UpdateScale has changed anything. It is the small end of the growth, to which a
    // reused ball returns.
    mDefaultScale = transform()->localScale();
}

void SnowballController::Reset() { mUsedVariations.clear(); }

static void Puff(Vector3 position)
{
    ObjectPool::Spawn(ObjectType::kSheepSnowballPopoutParticle, position + Vector3(0, 0.5f, -0.25f));
}

void SnowballController::OnActivated()
{
    mSheepData.reset();
    popoutTime = lifetime = farRollTimer = 0;
    SetNewRandomWobbleTime();
    currentVariationIndex = -1;
    flipState = FlipState::kStateUnhandled;
    mStackState = StackState::kStateNotStacked;
    stackedSnowballId = -1;
    mCollided = mHasJumped = mCollidedWithRamp = mHadUserInput = false;
    // Back to the default scale, since a pooled ball may have grown in its last use.
    UpdateScale(0);
    Tilt(0);
    Puff(transform()->position());
    if (StateHandler* game = GlobalGameObjects::StateHandler())
        game->OnStateChanged.Add(this, &SnowballController::OnStateChanged);
    // mIsInFlock pairs registering with unregistering: the ball counts as one sheep object for as
    // long as it is active, even if it is activated twice.
    if (FlockManager* flock = GlobalGameObjects::FlockManager(); flock && !std::exchange(mIsInFlock, true))
        flock->RegisterSheepObject();
}

void SnowballController::OnDeactivated()
{
    UnStack();
    if (mBounce)
        mBounce->StopBounce();
    mRollSound.Stop();
    if (mRollParticle)
        mRollParticle->StopAndDestroy();
    mRollParticle = nullptr;
    if (StateHandler* game = GlobalGameObjects::StateHandler())
        game->OnStateChanged.Remove(this, &SnowballController::OnStateChanged);
    // Here the flag is cleared first, so it is reset even when the flock manager is already gone.
    if (FlockManager* flock = GlobalGameObjects::FlockManager(); std::exchange(mIsInFlock, false) && flock)
        flock->UnRegisterSheepObject();
}

void SnowballController::OnStateChanged(StateHandler::State, StateHandler::State current)
{
    // The sheep are released before the surroundings change, without a push to the side.
    if (current == StateHandler::State::EnvironmentChange)
        PopOut(false);
}

// A snowman is put together again when its other half is there, too; until then they are two balls.
void SnowballController::OnLoad(const AttributeKinds&)
{
    if (SceneObject* trail = ObjectPool::Spawn(ObjectType::kSheepSnowballRollParticle, transform()->position()))
    {
        // The trail is made anew on each load, so saving it as well would leave a second one
        // behind.
        mRollParticle = trail->Get<ActivateParticlesByValue>();
        if (auto* mark = trail->Get<SaveGameObjectPool>())
            mark->save = false;
    }
    popoutTime = std::max(popoutTime, 0.f);                     // or the sheep would never come out
    lifetime = std::max(lifetime, 0.f);
    // The scale is not among the saved fields; a loaded ball is taken as fully grown.
    UpdateScale(1);
    mStackState = StackState::kStateNotStacked;
    currentVariationIndex = -1;
    // The id is taken out at once, so the ball is consistently single until RestoreSnowman has
    // run. The loaded flipState stays for SetChild and is dropped only if no partner turns up.
    const int64_t top = std::exchange(stackedSnowballId, -1);
    SetNewRandomWobbleTime();
    // The other half may be loaded after this one, so the lookup by id has to wait.
    if (top >= 0)
        Helper::RunAfterLoading(*this, [this, top] { RestoreSnowman(top); });
    else
        flipState = FlipState::kStateUnhandled;
}

void SnowballController::RestoreSnowman(int64_t id)
{
    const SceneObject* object = SaveGameObjectPool::GetGameObjectByUniqueId(id);
    auto* top = object ? object->Get<SnowballController>() : nullptr;
    // The id may lead to nothing, to this ball itself, or to one that has joined another snowman
    // meanwhile. In these cases both stay single.
    if (top && top != this && top->mStackState == StackState::kStateNotStacked && mStackState == StackState::kStateNotStacked)
        SetChild(top);
    else
        flipState = FlipState::kStateUnhandled;
}

// The head first: it still stands on the other one then.
void SnowballController::Burst()
{
    // Partner and position are noted up front, because PopOut calls UnStack and the members can't
    // be relied on afterwards.
    const Ref<SnowballController> partner = mStackedSnowball;
    const bool isTop = mStackState == StackState::kStateStackedTop;
    if (partner && !isTop)
        partner->PopOut(true);
    PopOut(true);
    if (partner && isTop)
        partner->PopOut(true);
}

void SnowballController::PopOut(bool addHorizontalForce)
{
    if (IsLoading() || object()->isParked())
        return;
    const bool isTop = mStackState == StackState::kStateStackedTop;
    const Vector3 position = transform()->position();
    const float side = Random::Value() >= 0.5f ? 1.f : -1.f;
    // A head flies straight up with 5, other balls get a slight push down. With horizontal force
    // it is 3 sideways and 3 up for a head, 1 sideways and 1.5 up otherwise, left or right at
    // random.
    Vector3 force = isTop ? Vector3(0, 5, 0) : Vector3(0, -1, 0);
    if (addHorizontalForce)
        force = isTop ? Vector3(3 * side, 3, 0) : Vector3(side, 1.5f, 0);

    // Comes before anything is undone: if no sheep can be spawned, the ball must neither unstack
    // nor go back to the pool, or the sheep would be lost.
    SceneObject* sheep = SpawnSheep(position + Vector3(0, isTop ? 0.5f : 0.25f, 0));
    if (!sheep)
        return;                                         // it's safe where it is
    Sound::Play("Snowball_Dissolve", { .position = position });
    sheep->Get<SheepStateMachine>()->Force<StateFalling>([&](StateFalling& fall) { fall.force = force; });
    ChallengeController::OnChallengeProgress<ChallengeSnowballRescue>(sheep->transform()->position() + Checkmark::OFFSET_SHEEP);
    Puff(position);
    UnStack();
    // Babies go back under index 1, adults under 0.
    ObjectPool::GetInstance().PoolObject(object(), ObjectType::kSheepSnowball, IsBaby() ? 1 : 0, true);
}

void SnowballController::HitByThunder()
{
    if (!IsHeld())
        Burst();
}

// ---------------------------------------------------------------- A frame

void SnowballController::Update()
{
    const float seconds = Time::DeltaTime();
    const bool held = IsHeld();
    // Runs on even while the ball is held or in the air, unlike popoutTime below. It decides how
    // much the heat changes.
    lifetime += seconds;
    // The sheep goes on ageing inside.
    if (mSheepData)
        mSheepData->sheepAge += seconds;
    CountFarRoll(seconds);
    PassRamp();
    // Has to run before mHadUserInput is updated at the end, as it compares this frame with the
    // last one to notice a throw.
    MakeNoise(held);
    if (RollsOutOfWorld())
        return PopOut(true);
    ShowTrail();

    float wobble = 0;
    if (mPhysicObject->isGrounded() && !held)
    {
        // Growth follows the distance rolled, not the time: 0.25 for each unit, so 4 units on the
        // ground lead from the default to the full size. Parts of a snowman don't grow.
        if (mStackState == StackState::kStateNotStacked && mScaleInterpolation < 1)
            UpdateScale(mScaleInterpolation + std::abs(mPhysicObject->GetVelocity().x * 0.25f * seconds));
        // The head has no clock of its own. When the lower ball's time is up, Burst opens both.
        if (mStackState != StackState::kStateStackedTop)
        {
            popoutTime += seconds;
            wobble = WobbleAngle();
            if (popoutTime > TimeToPopOut())
                return Burst();
        }
    }
    Tilt(wobble);
    // The flag is cleared before held is tested, so a bump while the player holds the ball is
    // forgotten and doesn't burst it after release.
    if (std::exchange(mCollided, false) && !held)
        return Burst();
    if (!held && LiesOutside())
        return Burst();
    mHadUserInput = held;
}

void SnowballController::CountFarRoll(float seconds)
{
    if (farRollTimer <= 0)
        return;
    farRollTimer -= seconds;
    // Reached once for each countdown, in the frame where the timer passes 0; the test above stops
    // later frames.
    if (farRollTimer <= 0)
        ChallengeController::OnChallengeProgress<ChallengeFarRoll>(transform()->position() + Checkmark::OFFSET_SHEEP);
}

void SnowballController::MakeNoise(bool held)
{
    static constexpr float kQuiet = 0.5f;
    const float speed = std::abs(mPhysicObject->GetVelocity().x);
    const bool grounded = mPhysicObject->isGrounded();
    if (speed <= kQuiet)
        return mRollSound.Stop();
    // At a speed of 1.2 the volume is (1.2 - 0.5) / 1.4 = 0.5, at 1.9 it is 1. In the air the
    // sound goes on silently, so it needn't start again on landing.
    if (mRollSound)
        mRollSound.setVolume(grounded ? (speed - kQuiet) / 1.4f : 0);
    else if (grounded)
        mRollSound = Sound::Play("RollingSnowComplete", { .at = object(), .follow = true });
    // True just in the frame after the player let go, with the ball off the ground. Slow balls
    // have returned above, so merely dropping one straight down makes no such sound.
    if (!grounded && !held && mHadUserInput)
        Sound::Play("Snowball_Throw", { .at = object(), .follow = true });
}

void SnowballController::ShowTrail() const
{
    if (!mRollParticle)
        return;
    // In the air the trail gets 0; on the ground the sign tells the direction, and the trail sits
    // a quarter unit towards it.
    const float speed = mPhysicObject->isGrounded() ? mPhysicObject->GetVelocity().x : 0;
    mRollParticle->SetValue(speed);
    mRollParticle->transform()->setPosition(transform()->position() + Vector3(speed >= 0 ? 0.25f : -0.25f, 0));
}

bool SnowballController::RollsOutOfWorld() const
{
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    const float speed = mPhysicObject->GetVelocity().x;
    const float x = transform()->position().x;
    // The ball must be past the edge and still heading outwards faster than 2. One that rolls back
    // in from outside is left alone.
    return world && mPhysicObject->isGrounded() && ((speed < -2 && x < world->worldMin.x) || (speed > 2 && x > world->worldMax.x));
}

bool SnowballController::LiesOutside() const
{
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    const float x = transform()->position().x;
    // For balls that came to rest out there. The margin of 1 spares those lying right at the edge.
    return world && mPhysicObject->isSleeping() && !IsLoading() && (x < world->worldMin.x - 1 || x > world->worldMax.x + 1);
}

void SnowballController::UpdateScale(float interpolation)
{
    mScaleInterpolation = interpolation;
    transform()->setLocalScale(Lerp(mDefaultScale, targetScale, interpolation));
    // The bounce has to know the new size, or it would work from an outdated one.
    if (mBounce)
        mBounce->SetDefaultScale(transform()->localScale());
    if (mShadow)
        mShadow->SetDirty();
}

// ---------------------------------------------------------------- Its clock

float SnowballController::TimeToPopOut() const
{
    return mStackState == StackState::kStateStackedBottom ? timeToPopOutStacked : timeToPopOutUnstacked;
}

// Sets the clock back to half a second before the final wobble at the latest. If the time were 30
// and the wobble 3, a clock of 29 would become 26.5, and smaller values stay.
void SnowballController::ClampTimer() { popoutTime = std::min(popoutTime, TimeToPopOut() - SECONDS_TO_WOBBLE - 0.5f); }

// None any more when the last, long one is near.
void SnowballController::SetNewRandomWobbleTime()
{
    const bool stacked = mStackState != StackState::kStateNotStacked;
    mNextRandomWobbleTime = popoutTime + (stacked ? Random::Float(6, 10) : Random::Float(2, 4));
    // A random wobble takes 1 second and must be over before the final one starts. The largest
    // float puts it off for good, as WobbleAngle then gets a negative time.
    if (mNextRandomWobbleTime + 1 > TimeToPopOut() - SECONDS_TO_WOBBLE)
        mNextRandomWobbleTime = std::numeric_limits<float>::max();
}

float SnowballController::WobbleAngle()
{
    // Seconds since the final wobble began. It swings twice a second and the swing widens evenly:
    // halfway through it reaches half of WOBBLE_INTENSITY, at the end all of it.
    const float ending = popoutTime - TimeToPopOut() + SECONDS_TO_WOBBLE;
    if (ending > 0)
        return ending * std::sin(4 * Maths::kPi * ending) * WOBBLE_INTENSITY / SECONDS_TO_WOBBLE;
    // Capped at 1, where the sine below is practically 0. So a long frame still ends the wobble
    // upright before the next one is chosen.
    const float time = std::min(popoutTime - mNextRandomWobbleTime, 1.f);
    if (time <= 0)
        return 0;
    // The slow sine lets the swing rise and fade within the second, the fast one rocks the ball.
    // The first factor makes later wobbles stronger: one due at 10 of 30 seconds has a third of
    // the strength.
    const float angle = mNextRandomWobbleTime / TimeToPopOut() * std::sin(Maths::kPi * time) * std::sin(4 * Maths::kPi * time) * 0.75f * WOBBLE_INTENSITY;
    if (time >= 1)
        SetNewRandomWobbleTime();
    return angle;
}

void SnowballController::Tilt(float angle)
{
    const Vector3 turned = transform()->localEulerAngles();
    // DeltaAngle is used because angles wrap around: 359 and -1 are the same tilt. The transform
    // is left alone while nothing changes.
    if (std::abs(DeltaAngle(turned.z, angle)) > 0.001f)
        transform()->setLocalEulerAngles({ turned.x, turned.y, angle });
}

// ---------------------------------------------------------------- Bumps

void SnowballController::ContactBegan(Collider& other)
{
    // Rolling sheep are stopped by whatever part of them touches first.
    const auto* sheep = other.InParents<SheepStateMachine>();
    // For a sheep the layer and tag of its main object count, not those of the part that was
    // touched.
    const SceneObject& thing = sheep ? *sheep->object() : *other.object();
    static const uint32_t solid = Layers::Mask({ "CollideWithSheep", "CollisionObject3D" });
    if (!(Layers::MaskOf(thing.layer()) & solid))
        return;
    // A slow ball can only be burst by something fast that hits it. A fast one bursts at solid
    // things, except at a ramp. Either way only mCollided is set, and the next Update acts on it.
    if (mPhysicObject->GetVelocity().sqrMagnitude() <= kHardHit)
        WasHit(thing);
    else if (thing.tag() == "Ramp")
        JumpOffRamp();                                  // it fell onto it
    else
        mCollided = true;
}

// Its foot lifts a fast ball before the two touch.
void SnowballController::PassRamp()
{
    // A jump is over once the ball is on the ground and off the ramp. In the air the flag stays,
    // so landing on the same ramp isn't a new jump.
    if (!mPhysicObject->isOnRamp())
        mHasJumped = mHasJumped && !mPhysicObject->isGrounded();
    else if (mPhysicObject->GetVelocity().sqrMagnitude() > kHardHit)
        JumpOffRamp();
}

void SnowballController::JumpOffRamp()
{
    // Both ContactBegan and PassRamp can report the same ramp; the first call counts and the rest
    // do nothing.
    if (std::exchange(mHasJumped, true))
        return;
    // Kept until the sheep comes out, when SpawnSheep turns it into a solved need.
    mCollidedWithRamp = true;
    if (mPhysicObject->GetVelocity().y <= 0)            // the ramp doesn't throw it
        mPhysicObject->AddForce(Vector3::up() * 3);
    if (mSheepData)
        mSheepData->mood += 5;
    ChallengeController::OnChallengeProgress<ChallengeRamp>(transform()->position() + Checkmark::OFFSET_SHEEP);
}

void SnowballController::WasHit(const SceneObject& other)
{
    // A head is not hurt by hits from others, and things other than sheep and snowballs don't
    // count here.
    if (mStackState == StackState::kStateStackedTop || (other.tag() != "Sheep" && other.tag() != "Snowball"))
        return;
    const auto* states = other.Get<SheepStateMachine>();
    const auto* roll = states ? dynamic_cast<const StateRoll*>(states->GetCurrentState()) : nullptr;
    const auto* thing = other.Get<PhysicObject>();
    // A rolling sheep's speed is the force of its roll state; other things are asked for their
    // physical velocity. With neither, the speed is zero and the hit is ignored.
    const Vector3 speed = roll ? roll->force : thing ? thing->GetVelocity() : Vector3();
    if (speed.sqrMagnitude() <= kHardHit)
        return;
    mCollided = true;
    // The lower ball of a snowman was hit hard enough, so this counts for the challenge before
    // Burst takes the pair apart.
    if (mStackState == StackState::kStateStackedBottom)
        ChallengeController::OnChallengeProgress<ChallengeSnowmanRoll>(other.transform()->position() + Checkmark::OFFSET_SHEEP);
}
