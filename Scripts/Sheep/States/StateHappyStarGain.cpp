/*
 * Makes the sheep hop once along a sine arc while its clip plays, and releases a star around the
 * top of the arc. GetJump supplies the times and the height for a lamb or a grown sheep.
 * AfterUpdateState moves the sheep and asks for the star; EndState asks again, so a jump that is
 * cut short still yields one, and mHappyStarSpawned stops a second.
 */
#include "Scripts/Sheep/States/StateHappyStarGain.h"

#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepSoundType.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Tutorial/TutorialSystem.h"

#include <cmath>

class TutorialDisrupt;
class TutorialFirstHappyStar;
class TutorialHappyStars;
class TutorialPlay;
class TutorialRollSheep;

const ComponentClass<StateHappyStarGain> StateHappyStarGain::registered = StateClass<StateHappyStarGain>("StateHappyStarGain");

// Seconds since the state began; heights in units.
struct StateHappyStarGain::Jump
{
    float start;
    float end;
    float duration;
    float height;
    float release;                                              // of the star
    float soundDelay;
};

const StateHappyStarGain::Jump& StateHappyStarGain::GetJump() const
{
    // The duration equals end minus start, and the release falls halfway, where the sine is 1:
    // (1.25 - 0.9) / 0.7 = 0.5. Change these together, or the arc won't close at the ground.
    static constexpr Jump adult = { 0.9f, 1.6f, 0.7f, 0.65f, 1.25f, 0.75f };
    static constexpr Jump lamb = { 0.2f, 1.0f, 0.8f, 0.5f, 0.6f, 0.025f };
    return mSheepAnimationController->isBaby() ? lamb : adult;
}

// While the player learns about stars nothing may spoil the jump.
bool StateHappyStarGain::CanBeAborted(AbortType abortType) const
{
    // These two kinds are settled whatever the tutorials say: force passes, another state doesn't.
    if (abortType == AbortType::kAbortForced || abortType == AbortType::kAbortByState)
        return abortType == AbortType::kAbortForced;
    const bool knowsStars = TutorialSystem::IsTutorialFinished<TutorialFirstHappyStar>();
    // Two stretches are protected: from the end of the rolling lesson to the end of the first
    // star's, and from there until the play lesson is finished.
    const bool learns = (TutorialSystem::IsTutorialFinished<TutorialRollSheep>() && !knowsStars)
        || (knowsStars && !TutorialSystem::IsTutorialFinished<TutorialPlay>());
    return !learns;
}

void StateHappyStarGain::BeginState(ISheepState*)
{
    mSheepAnimationController->PlayAnimation(Animations::FullHappyStarGain);
    mAnimationDuration = mSheepAnimationController->GetAnimationDuration(Animations::FullHappyStarGain);
    // The arc is added to this height, not to the current one, so the lift doesn't pile up from
    // frame to frame.
    mGroundY = transform()->position().y;
    if (auto* sound = Get<SheepSoundController>())
        sound->PlaySoundDelayed(SheepSoundController::SheepSoundType::kHappyStarGain, GetJump().soundDelay);
}

void StateHappyStarGain::AfterUpdateState()
{
    mTimer += Time::DeltaTime();
    if (mTimer >= mAnimationDuration)
        return mSheepStateMachine->EndState();

    const Jump& jump = GetJump();
    if (mTimer < jump.start || mTimer > jump.end)
        return;
    Vector3 position = transform()->position();
    // A grown sheep is 0.65 above mGroundY at 1.25 seconds, so its star appears about 1.4 above
    // it.
    position.y = mGroundY + jump.height * std::sin((mTimer - jump.start) / jump.duration * Maths::kPi);
    transform()->setPosition(position);
    if (mTimer > jump.release)
        SpawnHappyStar(position.y + 0.75f);
}

void StateHappyStarGain::SpawnHappyStar(float height)
{
    if (mHappyStarSpawned)
        return;
    mHappyStarSpawned = true;
    Vector3 place = transform()->position();
    if (ModularInputHandler* input = mFlockSheep->GetInputHandler())
        place += input->averageColliderCenter();
    // The height passed in replaces that of the collider's centre, which therefore shifts just x
    // and z.
    place = { place.x + Random::Float(-0.05f, 0.05f), height, place.z + 0.2f };
    SceneObject* star = ObjectPool::Spawn(ObjectPool::ObjectType::kDefaultResourceStarFlying, place);

    TutorialSystem::FinishTutorial<TutorialDisrupt>(0, false, transform()->position() + Checkmark::OFFSET_SHEEP);
    TutorialSystem::ShowTutorial<TutorialFirstHappyStar>(star);
    TutorialSystem::ShowTutorial<TutorialHappyStars>(star);
}

void StateHappyStarGain::EndState(ISheepState*)
{
    SpawnHappyStar(transform()->position().y + 0.75f);
    (mTimer >= mAnimationDuration ? OnStateSucceded : OnStateFailed)();
}
