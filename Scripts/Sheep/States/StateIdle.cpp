/*
 * Chains idle clips: when mAnimationTimer runs out, the next one is drawn from a lamb's or a grown
 * sheep's set. Full-body signs of a need are tried first and a default head clip last, with needs
 * shown by the head and the sheep's mood in between. Both play methods set the timer from their
 * clip's length, which keeps the chain going. Apart from that, contacts with others can send the
 * sheep a short way off from the nearest one, through StateMove.
 */
#include "Scripts/Sheep/States/StateIdle.h"

#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Sheep/CollisionInformation.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Sheep/States/StateMove.h"
#include "Scripts/Sheep/States/UrgentNeeds.h"

using Needs = FlockSheep::Needs;

const ComponentClass<StateIdle> StateIdle::registered = StateClass<StateIdle>("StateIdle");

void StateIdle::BeginState(ISheepState* previousState)
{
    mAnimationTimer = mHeadAnimationTime;
    if (!dynamic_cast<StateIdle*>(previousState))
        mSheepAnimationController->PlayAnimation(Animations::BodyIdleSeparated);
    ListenToCollisions();
}

void StateIdle::EndState(ISheepState*) { OnStateSucceded(); }

void StateIdle::UpdateState()
{
    // HandleCollisions ignores contacts as long as this is positive, so the first quarter of a
    // second passes without stepping aside.
    if (mCollisionTimer >= 0)
        mCollisionTimer -= Time::DeltaTime();
    mAnimationTimer -= Time::DeltaTime();
    if (mAnimationTimer > 0 || !mFlockSheep)
        return;
    if (mSheepAnimationController->isBaby())
        GetNewIdleAnimationBaby();
    else
        GetNewIdleAnimation();
}

// ---------------------------------------------------------------- What it does meanwhile

namespace
{
// A sheep shows a need with all of its body. What it lacks less may still win over what it lacks more.
struct Symptom
{
    Needs need;
    const AnimationData* strong;
    const AnimationData* weak;
};

// Null means that no need showed. With a chance of 0.4, r = 0.1 gives the strong clip, 0.3 the
// weak one and 0.5 none. A later match overwrites an earlier one, so what counts is the order in
// which Walk hands over the needs, not the order of the table.
template <size_t N> const AnimationData* FindSymptom(const UrgentNeeds& needs, const Symptom (&symptoms)[N])
{
    const AnimationData* shown = nullptr;
    needs.Walk([&](Needs need, float r, float chance) {
        for (const Symptom& symptom : symptoms)
            if (symptom.need == need && r < chance)
                shown = r < chance / 2 ? symptom.strong : symptom.weak;
        return false;
    });
    return shown;
}
}

void StateIdle::GetNewIdleAnimation()
{
    static const Symptom kSymptoms[] = {
        { Needs::kEnergy, &Animations::FullTiredYawn, &Animations::FullTiredDozeoff },
        { Needs::kHeat, &Animations::FullFreezingSneeze, &Animations::FullFreezingShivering },
        { Needs::kPoison, &Animations::FullPoisonedBarf, &Animations::FullPoisonedHiccup },
    };
    if (const AnimationData* symptom = FindSymptom(UrgentNeeds(*mFlockSheep), kSymptoms))
        return PlayFullAnimation(*symptom);
    if (const HeadClip head = GetHeadAnimationByNeed())
        return PlayHeadAnimation(head);

    // One draw serves both moods. Above 50, a draw under 0.05 whistles; below -50, one under 0.2
    // screams and one from 0.2 up to 0.4 snorts. The rest fall through to the default head clip.
    const float r = Random::HalfOpen(0, 1);
    if (mFlockSheep->mood > 50 && r < 0.05f)
        return PlayFullAnimation(Animations::FullHappyWhistle);
    if (mFlockSheep->mood < -50 && r < 0.4f)
        return PlayFullAnimation(r < 0.2f ? Animations::FullAngryScream : Animations::FullAngrySnort);
    PlayHeadAnimation(GetHeadAnimationDefault());
}

void StateIdle::GetNewIdleAnimationBaby()
{
    // Strong and weak are the same clip here, so for a lamb the split at half the chance changes
    // nothing.
    static const Symptom kSymptoms[] = {
        { Needs::kPoison, &Animations::BabyFullPoisonedHiccup, &Animations::BabyFullPoisonedHiccup },
        { Needs::kEnergy, &Animations::BabyFullTiredYawn, &Animations::BabyFullTiredYawn },
    };
    const UrgentNeeds needs(*mFlockSheep);
    const bool isAngry = mFlockSheep->mood < -50;
    // Shared by the cry above 0.9 and the snort below 0.2. The ranges don't overlap, so a draw
    // that could have been a cry can't turn into a snort.
    const float r = Random::HalfOpen(0, 1);
    if (const AnimationData* symptom = FindSymptom(needs, kSymptoms))
        return PlayFullAnimation(*symptom);
    if (!needs.empty() && isAngry && r > 0.9f)
        return PlayFullAnimation(Animations::BabyFullCry);
    if (const HeadClip head = GetBabyHeadAnimationByNeed())
        return PlayHeadAnimation(head);
    if (isAngry && r < 0.2f)
        return PlayFullAnimation(Animations::BabyFullAngrySnort);
    PlayHeadAnimation(GetBabyHeadAnimationDefault());
}

void StateIdle::PlayFullAnimation(const AnimationData& animation)
{
    mAnimationTimer = mSheepAnimationController->GetAnimationDuration(animation);
    mSheepAnimationController->PlayAnimation(animation);
}

void StateIdle::PlayHeadAnimation(HeadClip head)
{
    // A clip of 2 seconds with a length of 1.5 counts as 2.9, as the next one is drawn a tenth of
    // a second early.
    mHeadAnimationTime = mSheepAnimationController->GetAnimationDuration(*head.clip) * head.length - 0.1f;
    mAnimationTimer = mHeadAnimationTime;
    mSheepAnimationController->PlayAnimation(Animations::BodyIdleSeparated);
    mSheepAnimationController->PlayHeadAnimation(*head.clip);
}

// ---------------------------------------------------------------- Stepping aside

void StateIdle::HandleCollisions(const std::vector<CollisionInformation>& collisions)
{
    if (mCollisionTimer > 0)
        return;
    const Vector3 position = transform()->position();
    const SceneObject* partner = GetOtherPartner();
    const SceneObject* nearest = nullptr;
    float nearestDistance = 0;
    for (const CollisionInformation& contact : collisions)
    {
        const SceneObject* other = contact.gameObject;
        if (!other || other == partner || other->layer() == LayerID::CollisionObject3D)
            continue;
        const float distance = Distance(other->transform()->position(), position);
        if (nearest && distance >= nearestDistance)
            continue;
        nearest = other;
        nearestDistance = distance;
    }
    if (!nearest)
        return;
    // Leads away from the other: at x = 1, with the nearest at x = 2 and otherwise level, the goal
    // lies between x = 0 and x = -0.5. Its height is then taken from the ground there.
    Vector3 place = position + DirectionOrAny(position - nearest->transform()->position()) * Random::Float(1, 1.5f);
    place.y = Get<SheepMover>()->GetGroundHeight(place);
    StartRoutine(StepAside(place));
}

Routine StateIdle::StepAside(Vector3 place)
{
    // Waits a frame, so the state isn't replaced while its contacts are still being handled.
    co_await NextFrame();
    if (!HasEnded())                                            // the player may have taken the sheep meanwhile
        mSheepStateMachine->Force<StateMove>([&](StateMove& move) { move.target = place; });
}
