/*
 * Drives the ghost from the state of the story: while the ghost hunt is active it is shown by
 * night only, and once ShowGhost runs it stays until HideGhost sends it off. The work is done by
 * routines whose handles are kept, and an old routine is stopped before its successor starts, so
 * that two of them don't write to the same object. ShowGhost replaces the night check with
 * blinking and hovering, and HideGhost replaces the hovering with the climb. Init can be called
 * again when the story has moved on.
 */
#include "Scripts/Adventures/Ghost.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Routine.h"
#include "Engine/Core/Time.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/InputModules/HighlightableBounceOnTap.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/Tween/TweenValue.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/DayController.h"

#include <cmath>

class AdventureGhostHunt;
class AdventureTreasureHuntStake;

static constexpr float kHover = 0.1f;
static constexpr float kFlight = 2.5f;                      // seconds
static constexpr float kRise = 8;

const ComponentClass<Ghost> Ghost::registered = ComponentClass<Ghost>("Ghost").Base<TutorialObject>().Field("mGhostObject", &Ghost::mGhostObject);

void Ghost::Start()
{
    TutorialObject::Start();
    Init();
}

void Ghost::Init()
{
    using State = Tutorial::TutorialState;
    // The hunt that frees it waits in the queue while there is no stake, as in the other lands.
    if (TutorialSystem::IsTutorialFinished<AdventureGhostHunt>() && TutorialSystem::GetTutorialState<AdventureTreasureHuntStake>() == State::kStateAvailable
        && !TutorialSystem::IsTutorialQueued<AdventureTreasureHuntStake>())
        return ShowGhost();
    // With neither case met nothing is started or stopped, and the ghost keeps the look it had.
    if (!TutorialSystem::IsTutorialActive<AdventureGhostHunt>())
        return;
    StopRoutine(mVisibilityAction);
    mVisibilityAction = StartRoutine(UpdateVisibility());
}

void Ghost::SetBounce(bool active) const
{
    if (auto* bounce = Get<HighlightableBounceOnTap>())
        bounce->setEnabled(active);
}

void Ghost::SetShadow(bool visible) const
{
    if (auto* shadow = InChildren<ShadowMeshGenerator>())
        shadow->setEnabled(visible);
}

Routine Ghost::UpdateVisibility()
{
    // The clock is looked up again on each pass, so the routine ends by itself once the object or
    // the clock is gone.
    while (const DayController* clock = mGhostObject ? GlobalGameObjects::DayController() : nullptr)
    {
        const bool visible = clock->IsNight();
        mGhostObject->setActive(visible);
        SetShadow(visible);
        co_await NextFrame();
    }
}

void Ghost::ShowGhost()
{
    // Left running, the night check would switch the object off again in the next frame of
    // daylight.
    StopRoutine(mVisibilityAction);
    if (!mGhostObject)
        return;
    mGhostObject->setActive(true);
    mGhostObject->SetLayer(0, true);
    if (auto* input = Get<ModularInputHandler>())
        input->setEnabled(true);
    StopRoutine(mAnimationAction);
    StopRoutine(mHeightAction);
    mAnimationAction = StartRoutine(UpdateAnimations());
    mHeightAction = StartRoutine(UpdateHeight());
    SetBounce(true);
    SetShadow(true);
    if (auto* shadow = InChildren<ShadowMeshGenerator>())
        shadow->SetShadowLayer(0);
}

void Ghost::HideGhost()
{
    // Hovering writes the same local position in each frame and would pull the ghost back down
    // during the climb.
    StopRoutine(mHeightAction);
    mHeightAction = StartRoutine(FlyAway());
    SetBounce(false);
}

Routine Ghost::UpdateAnimations()
{
    while (auto* animator = mGhostObject ? mGhostObject->InChildren<Animator>() : nullptr)
    {
        co_await Seconds(Random::Float(0.25f, 6));
        animator->SetTrigger("Blink");
    }
}

Routine Ghost::UpdateHeight()
{
    // Taken once, so the offsets don't add up: the height swings between 0.1 below and 0.1 above
    // it.
    const Vector3 rest = mGhostObject->transform()->localPosition();
    for (float time = 0; mGhostObject; time += Time::DeltaTime())
    {
        mGhostObject->transform()->setLocalPosition({ rest.x, rest.y + kHover * std::sin(time), rest.z });
        co_await NextFrame();
    }
}

Routine Ghost::FlyAway()
{
    if (!mGhostObject)
        co_return;
    const Vector3 rest = mGhostObject->transform()->localPosition();
    for (float time = 0; time < kFlight && mGhostObject; time += Time::DeltaTime())
    {
        // Progress is the share of the flight before easing: 1.25 of 2.5 seconds gives 0.5.
        mGhostObject->transform()->setLocalPosition({ rest.x, rest.y + kRise * TweenValue::CalculateProgress(time / kFlight, Tween::TweenType::kTweenSineIn), rest.z });
        co_await NextFrame();
    }
    // Hidden first and then put back where the climb began, so the return isn't seen and a later
    // ShowGhost doesn't start up in the sky.
    mGhostObject->setActive(false);
    mGhostObject->transform()->setLocalPosition(rest);
    SetShadow(false);
}
