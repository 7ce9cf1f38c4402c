/*
 * Keeps one wear value and makes the prop follow it. Uses, running time, loading and rebuilding
 * end in setDecayValue, which reacts when the value crosses the broken threshold: downwards it
 * starts StayBroken, which shows the broken look, lets taps ask for a rebuild and may remove the
 * prop; upwards it stops that and shows the whole look again. The bar runs beside this in a
 * routine of its own. Instances are pooled, so OnActivated and OnDeactivated have to bring the
 * state back to new.
 */
#include "Scripts/Items/DecayHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/Items/DecayManager.h"
#include "Scripts/Items/Die.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/ProgressBar.h"

const ComponentClass<DecayHandler> DecayHandler::registered = ComponentClass<DecayHandler>("DecayHandler")
    .Interface<ISavegameSerializeable>()
    .Interface<IPoolable>()
    .Interface<IActivatableOnTap>()
    .Field("completeObject", &DecayHandler::completeObject)
    .Field("brokenObject", &DecayHandler::brokenObject)
    .Field("decayParticle", &DecayHandler::decayParticle)
    .Field("completeScripts", &DecayHandler::completeScripts)
    .Field("minutesToDecay", &DecayHandler::minutesToDecay)
    .Field("minutesToBeRemoved", &DecayHandler::minutesToBeRemoved)
    .Field("durabilityUsePerActivation", &DecayHandler::durabilityUsePerActivation)
    .Saved("decayValue", &DecayHandler::valueToSave, [](DecayHandler& handler, float value) { handler.setDecayValue(Clamp01(value)); });

// Repeated subtraction seldom hits 0 exactly, so a remainder such as 0.0005 counts as broken too.
static constexpr float kBroken = 0.001f;

// ---------------------------------------------------------------- Wear

bool DecayHandler::isDecayed() const { return _decayValue <= kBroken; }

bool DecayHandler::IsPlayed()
{
    const StateHandler* game = GlobalGameObjects::StateHandler();
    return game && game->GetState() == StateHandler::State::Game;
}

// The value isn't clamped here, so a heavy use may take it below 0; loading clamps it first.
void DecayHandler::setDecayValue(float value)
{
    const bool wasDecayed = isDecayed();
    _decayValue = value;
    if (mIsCurrentlyShowingDecayBar)
        mDecayProgressBar->SetValue(value);
    if (wasDecayed == isDecayed())
        return;
    TutorialSystem::OnObjectRemoved(object());
    if (!isDecayed())
    {
        // Without this the countdown in StayBroken could still remove a prop that has just been
        // made whole.
        StopBreaking();
        return ShowLook(false);
    }
    // The subclass and then the listeners hear of it before the routine that swaps the look is
    // started.
    OnDecayed();
    ObjectDecayed();
    if (!mDecayedAction)
        mDecayedAction = StartRoutine(StayBroken());
}

void DecayHandler::OnObjectUse(float percentage)
{
    // Wear comes first, so that the bar knows whether this use broke the prop. 5.f has to stay a
    // float, as the bool overload counts holders instead of seconds.
    ObjectLostDurability(durabilityUsePerActivation * percentage);
    ShowDecayBar(5.f);
}

void DecayHandler::OnObjectActive(float timeActive)
{
    // Half a minute at 10 minutes to decay costs 0.05. With 0 minutes, time doesn't wear the prop.
    if (!isDecayed() && minutesToDecay > 0)
        ObjectLostDurability(timeActive / 60 / minutesToDecay);
}

void DecayHandler::Update()
{
    if (mDecayOverTime)
        OnObjectActive(Time::DeltaTime());
}

// ---------------------------------------------------------------- Broken

void DecayHandler::ShowLook(bool broken)
{
    // Unless both looks are set nothing is switched, completeScripts included.
    if (!completeObject || !brokenObject)
        return;
    if (PlaceablePropInputHandler::currentlyPlaced() == object())
        PlaceablePropInputHandler::Current()->ShowProp();               // its icon would bring back the look that it replaced
    completeObject->setActive(!broken);
    brokenObject->setActive(broken);
    for (Component* script : completeScripts)
        if (script)
            script->setEnabled(!broken);
}

void DecayHandler::SetTapped(bool tapped)
{
    if (mActivateOnTap)
        tapped ? mActivateOnTap->RegisterActivatable(this) : mActivateOnTap->UnregisterActivatable(this);
}

Routine DecayHandler::StayBroken()
{
    static constexpr float kSecondsToBreak = 0.3f;
    mPopupAllowed = false;
    if (IsPlayed())                                         // else it was broken before
    {
        ShowBreaking();
        co_await Seconds(kSecondsToBreak);
    }
    ShowLook(true);
    if (mDecayParticleInstance)
        mDecayParticleInstance->setEmission(false);
    SetTapped(true);

    // With no time set the prop stays, a tap may ask at once, and the routine ends here.
    const float wait = minutesToBeRemoved * 60;
    mPopupAllowed = wait <= 0;
    if (wait <= 0)
        co_return;
    // 2 minutes make 120 seconds, and taps count once less than 119 are left. Time stands still
    // while the player holds the prop. A rebuild ends the loop without removing it.
    for (float left = wait; left > 0 && !mIsRebuilding; co_await NextFrame())
    {
        mPopupAllowed = left < wait - 1;                    // not with the tap that broke it
        if (!IsHeld())
            left -= Time::DeltaTime();
    }
    if (!mIsRebuilding)
        LeavePasture();
}

void DecayHandler::ShowBreaking()
{
    if (!decayParticle)
        return;
    SceneObject* pieces = Copy(decayParticle, transform()->position() + Vector3(0, 0, -0.05f), Quaternion::identity());
    mDecayParticleInstance = pieces->Get<ParticleSystem>();
    if (mDecayParticleInstance && mParticleMesh)
        Extensions::SetMesh(*mDecayParticleInstance, mParticleMesh);
}

void DecayHandler::StopBreaking()
{
    StopRoutine(mDecayedAction);
    if (mDecayParticleInstance)
        mDecayParticleInstance->setEmission(false);
    mDecayParticleInstance = nullptr;
}

void DecayHandler::LeavePasture()
{
    TutorialSystem::OnObjectRemoved(object());
    OnWillBeRemoved();
    object()->Add<Die>();
}

bool DecayHandler::IsHeld() const
{
    const auto* handler = Get<InputHandler>();
    return (handler && handler->HasUserInput()) || PlaceablePropInputHandler::currentlyPlaced() == object();
}

// ---------------------------------------------------------------- The bar

void DecayHandler::ShowDecayBar(float duration)
{
    // A broken prop's bar gets 0.625 seconds, even if more were left. Otherwise the longer time
    // wins: 3 left and 5 asked gives 5, 5 left and 2 asked stays 5.
    mDecayBarTimer = isDecayed() ? FADE_DURATION * 2.5f : std::max(mDecayBarTimer, duration);
    OpenBar();
}

void DecayHandler::ShowDecayBar(bool stayOpen)
{
    mForcedDecayBar += stayOpen;
    OpenBar();
}

void DecayHandler::HideDecayBar(bool stayOpen)
{
    // The bool counts as 0 or 1, so a ShowDecayBar(true) needs its own HideDecayBar(true), and
    // surplus ones stop at 0. Passing false takes no holder away and closes the bar if there is
    // none.
    mForcedDecayBar = std::max(0, mForcedDecayBar - stayOpen);
    if (mForcedDecayBar == 0)
        mIsCurrentlyShowingDecayBar = false;
}

void DecayHandler::OpenBar()
{
    const DecayManager* manager = GlobalGameObjects::DecayManager();
    if (!mDecayProgressBar && manager)
    {
        mDecayProgressBar = manager->CreateDecayBar(_decayValue);
        mDecayProgressBar->SetLayer(LayerID::UI);
    }
    if (!mDecayProgressBar)
        return;
    mDecayProgressBar->SetValue(_decayValue);
    // Has to be set for MoveBar to get going, since its loop ends at size 0 without it. A bar that
    // is still shrinking grows again from its present size, as the running routine reads the same
    // flag.
    mIsCurrentlyShowingDecayBar = true;
    if (!mBarUpdateAction)
        mBarUpdateAction = StartRoutine(MoveBar());
}

// It grows, stays above the prop, and shrinks away.
Routine DecayHandler::MoveBar()
{
    mDecayProgressBar->object()->setActive(true);
    for (float size = 0; size > 0 || mIsCurrentlyShowingDecayBar; co_await NextFrame())
    {
        if (mDecayBarTimer > 0 && (mDecayBarTimer -= Time::DeltaTime()) <= 0)
            HideDecayBar(false);
        // A frame of 0.025 seconds changes the size by 0.1, so the bar is fully open after ten of
        // them.
        size = Clamp01(size + (mIsCurrentlyShowingDecayBar ? 1.f : -1.f) * Time::DeltaTime() / FADE_DURATION);
        mDecayProgressBar->SetScale(Vector3::one() * size);
        if (auto* handler = Get<InputHandler>())
            mDecayProgressBar->transform()->setPosition(handler->GetPositionForDecayBar());
    }
    CloseBar();
}

void DecayHandler::CloseBar()
{
    mIsCurrentlyShowingDecayBar = false;
    if (mDecayProgressBar)
        mDecayProgressBar->object()->setActive(false);
}

// ---------------------------------------------------------------- Coming and going

void DecayHandler::Init()
{
    mActivateOnTap = Get<ActivateOnTap>();
    // This handler owns the mesh and frees it in Destroyed.
    if (completeObject)
        mParticleMesh = Extensions::FrontOf(*completeObject);
}

void DecayHandler::OnActivated()
{
    mPopupAllowed = false;
    // An instance that went back to the pool broken crosses the threshold here and gets its whole
    // look back.
    setDecayValue(1);
}

void DecayHandler::OnDeactivated()
{
    StopRoutine(mBarUpdateAction);
    mForcedDecayBar = 0;
    mDecayBarTimer = 0;
    CloseBar();
    StopBreaking();
    // The rebuild is already paid for, so it's completed at once instead of being dropped.
    // FinishRebuild still uses mRebuildFX, which is why that is destroyed afterwards.
    if (mIsRebuilding)
        FinishRebuild();
    if (mRebuildFX)
        Destroy(mRebuildFX);
}

void DecayHandler::Destroyed()
{
    // The tap module may still hold a pointer to this handler, which would dangle.
    SetTapped(false);
    mPopupAllowed = false;
    Destroy(mParticleMesh);
    if (mDecayProgressBar)
        Destroy(mDecayProgressBar->object());
}
