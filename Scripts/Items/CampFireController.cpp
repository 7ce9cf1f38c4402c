/*
 * Animates a fire according to its state. While it burns, Update sways the log shadows and shows
 * the sparks at night; while it is out, Update fades the glow of the logs. The switch between the
 * two comes in through callbacks hooked up in Init, and each switch stops the running scale
 * routine before it starts its own.
 */
#include "Scripts/Items/CampFireController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/World/DayController.h"

const ComponentClass<CampFireController> CampFireController::registered = ComponentClass<CampFireController>("CampFireController")
    .Base<FireController>()
    .Field("logLightRenderer", &CampFireController::logLightRenderer)
    .Field("logShadows", &CampFireController::logShadows)
    .Field("sparks", &CampFireController::sparks)
    .Field("scalingHelper", &CampFireController::scalingHelper);

void CampFireController::Init()
{
    FireController::Init();
    // Read before Flicker first moves the shadows. Flicker and Cool both set the position from
    // this offset instead of adding to the last one, so the shadows can't drift.
    if (logShadows)
        mLogShadowOffset = logShadows->transform()->localPosition();
    activateFireCallback.Add(this, &CampFireController::OnFireActivated);
    deactivateFireCallback.Add(this, &CampFireController::OnFireDeactivated);
}

void CampFireController::Update() { fireIsActive() ? Flicker() : Cool(); }

void CampFireController::Flicker()
{
    mAnimationTimer += Time::DeltaTime() * Random::Float(1, 1.3f);
    // One unit of the timer is half a swing sideways. Up and down runs at three quarters of that
    // speed, so the two don't move in step.
    const float angle = Maths::kPi * mAnimationTimer;
    if (logShadows)
        logShadows->transform()->setLocalPosition(mLogShadowOffset + Vector3(std::sin(angle) * 0.005f, std::cos(0.75f * angle) * 0.01f, 0));
    const DayController* day = GlobalGameObjects::DayController();
    ShowSparks(day && day->IsNight());
}

void CampFireController::Cool()
{
    static constexpr float kPerSecond = 2;
    if (logShadows)
        logShadows->transform()->setLocalPosition(mLogShadowOffset);
    if (!logLightRenderer || !logLightRenderer->enabled())
        return;
    // At 2 per second a full glow of 1 is gone after half a second. Then the renderer is switched
    // off, and the check above ends later calls early.
    const float glow = std::max(0.f, logLightRenderer->color().a - kPerSecond * Time::DeltaTime());
    logLightRenderer->setColor({ 1, 1, 1, glow });
    logLightRenderer->setEnabled(glow > 0);
}

void CampFireController::ShowSparks(bool show)
{
    // Flicker calls this in each frame; the exchange stores the new state and lets only a change
    // reach the sparks.
    if (std::exchange(mSparksActive, show) == show)
        return;
    for (SceneObject* spark : sparks)
        spark->setActive(show);
}

void CampFireController::OnFireActivated()
{
    if (logLightRenderer)
    {
        logLightRenderer->setEnabled(true);
        logLightRenderer->setColor(Color::white());
    }
    StopRoutine(mScaleAction);
    mScaleAction = StartRoutine(ScaleFire(true));
}

void CampFireController::OnFireDeactivated()
{
    // Cool doesn't touch the sparks, so they have to go out here.
    ShowSparks(false);
    StopRoutine(mScaleAction);
    mScaleAction = StartRoutine(ScaleFire(false));
}

Routine CampFireController::ScaleFire(bool fadeIn)
{
    // Without a scalingHelper the loop ends at once. Otherwise the clamped part makes the last
    // step land exactly on full size or on 0.
    for (float time = 0; scalingHelper; co_await EndOfFrame())
    {
        const float part = Clamp01(time / stateChangeDuration);
        scalingHelper->transform()->setLocalScale(Vector3::one() * (fadeIn ? part : 1 - part));
        if (part >= 1)
            co_return;
        time += Time::DeltaTime();
    }
}
