/*
 * Runs a thunder cloud through idle, charging, preparing and flashing, with one timer that starts
 * at 0 in each state. AfterUpdate hands each frame to the method of the current state; a short tap
 * jumps straight to preparing, and a longer hold leads back to idle. CreateThunder fixes the
 * target and shows the bolt, and EndThunder deals the strike when the flash is over. SetState
 * refuses changes once preparing has begun, so the later steps and Reset write mState directly.
 */
#include "Scripts/Clouds/ThunderController.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/Clouds/CloudDeformationController.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/Clouds/Thunder.h"
#include "Scripts/Clouds/ThunderGroundHitController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/ThunderTargets/ThunderTarget.h"
#include "Scripts/World/WorldGenerator.h"

#include <cmath>
#include <set>

class TutorialLightning;

namespace Cloud
{
const ComponentClass<ThunderController> ThunderController::registered = ComponentClass<ThunderController>("Cloud.ThunderController")
    .Interface<IPoolable>()
    .Interface<IResetable>()
    .Field("thunderTemplate", &ThunderController::thunderTemplate)
    .Field("groundHitTemplate", &ThunderController::groundHitTemplate);

void ThunderController::Start()
{
    mData = Get<CloudData>();
    mDeformationController = Get<CloudDeformationController>();
}

void ThunderController::SetState(ThunderState newState)
{
    // Asking again for the current state must not restart its timer, and a strike on its way can't
    // be called off from here.
    if (newState == mState || IsFlashing())
        return;
    mState = newState;
    mTimer = 0;
    // Charging may have left the cloud in the middle of a tremble.
    transform()->setLocalScale(Vector3::one());
}

void ThunderController::Reset()
{
    // Also puts the cloud's second mesh back into its usual render order. The state is written
    // directly because SetState would refuse during a flash.
    RemoveBolt();
    mState = ThunderState::kIdle;
    mTimer = 0;
    transform()->setLocalScale(Vector3::one());
}

void ThunderController::OnDeactivated()
{
    // A pooled cloud would otherwise come back in the middle of a lightning animation.
    if (auto* animator = Get<Animator>())
        animator->Play("Default");
}

// ---------------------------------------------------------------- The player's hand

void ThunderController::StartUserControlled()
{
    // In the idle state Wait stands still by itself while the player holds the cloud, and a strike
    // that has begun goes on.
    if (mState != ThunderState::kCharging)
        return;
    SetState(ThunderState::kIdle);
    // Has to follow SetState, which clears the timer. Being above 0, it also keeps Wait from
    // drawing a new idle time: with 6 seconds drawn, 3 are left after the release.
    mTimer = mIdleTime / 2;
    Sound::StopAt(object());
}

void ThunderController::EndUserControlled(float durationControlled)
{
    // Exactly 0.25 seconds already counts as holding. If the cloud is idle by then, SetState
    // changes nothing and the time waited so far is kept.
    if (durationControlled >= MAX_CONTROL_TIME_TO_FLASH)
        return SetState(ThunderState::kIdle);
    SetState(ThunderState::kPrepareFlash);
    TutorialSystem::FinishTutorial<TutorialLightning>(0, false, transform()->position());
}

// ---------------------------------------------------------------- Until it flashes

void ThunderController::AfterUpdate()
{
    // A cloud that has lost its thunder size, or is giving birth, breaks off whatever it was
    // doing, even a flash.
    if (mData->category != SizeCategory::kThunder || mData->givingBirth)
    {
        // Reset sets the timer to 0, so it isn't repeated in every following frame.
        if (mTimer > 0)
            Reset();
        return;
    }
    switch (mState)
    {
    case ThunderState::kIdle: return Wait();
    case ThunderState::kCharging: return Charge();
    case ThunderState::kPrepareFlash: return Prepare();
    case ThunderState::kFlashing:
        mTimer += Time::DeltaTime();
        if (mTimer >= DEFAULT_FLASHING_TIME)
            EndThunder();
    }
}

void ThunderController::Wait()
{
    // A timer of 0 marks the first frame of a state; here it draws a new waiting time between 3
    // and 10 seconds.
    if (mTimer == 0)
        mIdleTime = Random::Float(MIN_IDLE_TIME, MAX_IDLE_TIME);
    if (mData->userControlled)
        return;
    mTimer += Time::DeltaTime();
    if (mTimer >= mIdleTime)
        SetState(ThunderState::kCharging);
}

void ThunderController::Charge()
{
    if (mTimer == 0)
    {
        if (auto* animator = Get<Animator>())
            animator->Play("PrepareLightning");
        Sound::Play("LightningCharge", { .at = object() });
    }
    if (!mData->userControlled)
        mTimer += Time::DeltaTime();
    // Two swings per second: the 1.5 seconds of charging hold three whole ones, so the cloud ends
    // near its normal size. The height changes by up to 5 percent, the width by half as much.
    const float tremble = std::sin(4 * Maths::kPi * mTimer);
    transform()->setLocalScale({ 1 + 0.025f * tremble, 1 + 0.05f * tremble, 1 });
    if (mTimer >= DEFAULT_CHARGING_TIME)
        SetState(ThunderState::kPrepareFlash);
}

void ThunderController::Prepare()
{
    if (auto* animator = Get<Animator>(); animator && mTimer == 0)
        animator->CrossFade("CreateLightning", 0.33f);
    mTimer += Time::DeltaTime();
    if (mTimer >= DEFAULT_PREPARE_TIME)
        CreateThunder();
}

// ---------------------------------------------------------------- The flash

void ThunderController::CreateThunder()
{
    // Set directly, since SetState accepts nothing while preparing.
    mState = ThunderState::kFlashing;
    mTimer = 0;
    // Straight below the cloud. Without a WorldGenerator the target stays at the cloud's own
    // height.
    thunderTarget = transform()->position();
    if (WorldGenerator* ground = GlobalGameObjects::WorldGenerator())
        thunderTarget.y = ground->GetGroundHeight(thunderTarget);
    Sound::Play("Lightning", { .position = transform()->position() });
    // The state is already flashing, so even without a bolt EndThunder strikes when the time is
    // up.
    if (!thunderTemplate)
        return;

    // Between the two parts of the cloud.
    SceneObject* bolt = Copy(thunderTemplate);
    // Parented before StartThunder, which reads the bolt's world position.
    bolt->SetParent(object(), Keep::Local);
    bolt->transform()->setLocalPosition({ 0, 0, 0.0035f });
    mThunder = bolt->Get<Thunder>();
    mThunder->StartThunder(*this, thunderTarget, DEFAULT_FLASHING_TIME);
    // Moves one part of the cloud to another sorting layer so that the bolt can show between them;
    // RemoveBolt undoes this.
    mDeformationController->SetSecondaryMeshRenderOrder("Default", 0);
}

void ThunderController::EndThunder()
{
    mState = ThunderState::kIdle;
    mTimer = 0;
    // The mark on the ground is left out when a struck target shows the hit itself.
    if (!StrikeTargets())
        PlayGroundHitAnimation();
    RemoveBolt();
}

void ThunderController::RemoveBolt()
{
    // Reset comes here too, with or without a bolt, so a second call has to be harmless.
    if (!mThunder)
        return;
    Destroy(mThunder->object());
    mThunder = {};
    mDeformationController->SetSecondaryMeshRenderOrder(CloudMaster::SORTING_LAYER_CLOUD_NAME, CloudMaster::SORTING_LAYER_CLOUD_ORDER);
}

// Two clouds may strike at the same moment.
static int NewIdentifier()
{
    static int frame = -1;
    static int strikes = 0;
    // Counts the strikes within one frame and begins at 0 in a new one. Two at 12.345 seconds get
    // 12345 and 12346.
    strikes = std::exchange(frame, Time::Frame()) == Time::Frame() ? strikes + 1 : 0;
    return static_cast<int>(std::nearbyint(Time::SinceSceneLoad() * 1000)) + strikes;
}

bool ThunderController::StrikeTargets()
{
    static const uint32_t layers = Layers::Mask({ "CollideWithSheep", "Items" });
    const int identifier = NewIdentifier();
    std::set<const SceneObject*> seen;
    bool isShown = false;
    for (const Collider* collider : Physics::Sphere(thunderTarget, THUNDER_HIT_RADIUS, layers))
    {
        // An object with several colliders is looked at once per strike.
        if (!seen.insert(collider->object()).second)
            continue;
        ThunderTarget* target = ThunderTarget::FindTarget(*collider);
        const Vector3 nearest = collider->bounds().ClosestPoint(thunderTarget);
        // The sphere is only a first selection. The point of the collider's bounds nearest to the
        // strike must also lie in an ellipse with radii 0.375 and 0.75.
        if (!target || !target->enabled() || !Helper::CheckEllipse(thunderTarget, { THUNDER_HIT_RADIUS / 2, THUNDER_HIT_RADIUS }, nearest))
            continue;
        // Every target in reach is hit; one with an animation of its own is enough for the result.
        isShown = isShown || target->HasAnimation();
        target->OnHitByThunder(identifier);
    }
    return isShown;
}

void ThunderController::PlayGroundHitAnimation() const
{
    // The controller's Start works with location, so it must be assigned before Start runs.
    if (groundHitTemplate)
        Copy(groundHitTemplate)->Get<ThunderGroundHitController>()->location = thunderTarget;
}
}
