/*
 * Lifts a sheep in a coloured beam, changes its gender and name up there and lets it fall.
 * BeginState switches gravity off, calls the beam and starts MoveOn, which makes the climb and
 * goes on to ChangeSex and ChangeColor; that last routine forces StateFalling. The change itself
 * sits in TakeOtherSex, which a save or an early end may reach first, so mHasOtherSex keeps it to
 * a single time. EndState gives gravity back and leaves the save manager.
 */
#include "Scripts/Sheep/States/StateSexChange.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Items/ResurrectionBeam.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Sheep/States/StateFalling.h"

#include <utility>

const ComponentClass<StateSexChange> StateSexChange::registered = StateClass<StateSexChange>("StateSexChange");

using Gender = FlockSheep::SheepGender;

static constexpr float kBeamSeconds = 4.25f;
static constexpr float kStandsInBeam = 0.5f;                    // seconds
static constexpr float kLiftSpeed = 4;
static constexpr float kAbovePicture = 6;
static constexpr float kChangeSeconds = 0.5f;

static Color BeamColor(Gender gender)
{
    return gender == Gender::Female ? Color(225 / 255.f, 186 / 255.f, 1) : Color(126 / 255.f, 196 / 255.f, 1);
}

static Gender OtherThan(Gender gender) { return gender == Gender::Female ? Gender::Male : Gender::Female; }

void StateSexChange::BeginState(ISheepState*)
{
    mSheepMover = Get<SheepMover>();
    mSheepMover->useGravity = false;
    mSheepMover->SetDirection(Vector3(0, 0.01f, 0));
    if (SaveGameManager* saves = GlobalGameObjects::SaveGameManager())
        saves->AddObserver(this);
    CallBeam();
    StartRoutine(MoveOn());
}

void StateSexChange::EndState(ISheepState*)
{
    TakeOtherSex();                                             // lightning may strike it in the beam; it was paid for
    if (SaveGameManager* saves = GlobalGameObjects::SaveGameManager())
        saves->RemoveObserver(this);
    mSheepMover->useGravity = true;
    OnStateSucceded();
}

void StateSexChange::CallBeam()
{
    Vector3 place = transform()->position();
    // The beam stands on the ground, even if the sheep is in the air when it begins.
    place.y = mSheepMover->GetGroundHeight(place);
    SceneObject* beam = ObjectPool::Spawn(ObjectPool::ObjectType::kPropResurrection, place);
    if (!beam)
        return;
    beam->Get<Animator>()->Play("ResurrectionAppearLong");
    mBeam = beam->Get<ResurrectionBeam>();
    mBeam->StayFor(kBeamSeconds);
    // The old gender's colour, which is also where ChangeColor starts, so the blend has no jump.
    mBeam->SetColor(BeamColor(mFlockSheep->gender()));
}

void StateSexChange::PlayLifted(BaseAnimationController& sheep)
{
    sheep.PlayAnimation(Animations::BodyCarry);
    if (!sheep.isBaby())
        sheep.PlayHeadAnimation(Animations::HeadWatchingDown);
    else
        sheep.PlayHeadAnimation(Random::Chance(0.5f) ? Animations::BabyHeadBahShort : Animations::BabyHeadBahLong);
}

Routine StateSexChange::MoveOn()
{
    co_await NextFrame();
    co_await Seconds(kStandsInBeam);
    PlayLifted(*mSheepAnimationController);
    while (transform()->position().y < kAbovePicture)
    {
        co_await NextFrame();
        // The climb runs on real delta time, while the blend in ChangeColor counts
        // Time::DeltaTime.
        transform()->Translate({ 0, kLiftSpeed * RealTimesystem::RealDeltaTime(), 0 });
    }
    ChangeSex();
}

void StateSexChange::ChangeSex()
{
    TakeOtherSex();
    const Gender gender = mFlockSheep->gender();
    // The gender is read after TakeOtherSex and the old colour derived from it, so the blend is
    // right even if a save has already made the change.
    StartRoutine(ChangeColor(BeamColor(OtherThan(gender)), BeamColor(gender)));
}

void StateSexChange::TakeOtherSex()
{
    // A second pass would turn the sheep back, and EndState comes here even after ChangeSex has.
    if (std::exchange(mHasOtherSex, true))
        return;
    mFlockSheep->setGender(OtherThan(mFlockSheep->gender()));
    // Asked for after setGender, because the name is picked for the new gender.
    if (const FlockManager* flock = GlobalGameObjects::FlockManager())
        mFlockSheep->SetName(flock->GetUniqueSheepName(mFlockSheep->gender()));
}

Routine StateSexChange::ChangeColor(Color oldColor, Color newColor)
{
    for (float time = 0; time < kChangeSeconds; time += Time::DeltaTime())
    {
        if (mBeam)
            mBeam->SetColor(Lerp(oldColor, newColor, time / kChangeSeconds));
        co_await NextFrame();
    }
    // The loop stops before its share reaches 1, so the pure colour is set here.
    if (mBeam)
        mBeam->SetColor(newColor);
    // Until now CanBeAborted has refused every abort; it agrees before the next state is forced.
    mFinished = true;
    mSheepStateMachine->Force<StateFalling>();
}
