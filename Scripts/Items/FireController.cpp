/*
 * Lights a fire and puts it out, together with its light zone, heat, light mesh and sounds.
 * mFireIsActive guards both directions: lighting a burning fire or putting out a dead one does
 * nothing, and listeners hear once of each change. DeactivateFire adds the hiss to GoOut, which
 * deactivation calls directly. Init finds the light parts and has to run before the fire is lit,
 * or they are left out.
 */
#include "Scripts/Items/FireController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/InputModules/Dragable.h"
#include "Scripts/Items/FireDecayHandler.h"
#include "Scripts/World/ColorZones/LightZone.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/LightMeshGenerator.h"

#include <utility>

const ComponentClass<FireController> FireController::registered = ComponentClass<FireController>("FireController")
    .Interface<ISavegameSerializeable>()
    .Interface<IPoolable>()
    .Field("stateChangeDuration", &FireController::stateChangeDuration)
    .Field("fireRenderer", &FireController::fireRenderer);

void FireController::Init()
{
    mLightZone = InChildren<LightZone>();
    mLightMeshGenerator = InChildren<LightMeshGenerator>();
    if (auto* move = Get<Dragable>())
        move->objectRemovedCallback.Add(this, &FireController::DeactivateFire);
}

void FireController::OnActivated()
{
    if (StateHandler* game = GlobalGameObjects::StateHandler())
        game->OnStateChanged.Add(this, &FireController::OnStateChanged);
    ActivateFire();
}

void FireController::OnDeactivated()
{
    GoOut();                                    // it only hisses when the player throws it away
    if (StateHandler* game = GlobalGameObjects::StateHandler())
        game->OnStateChanged.Remove(this, &FireController::OnStateChanged);
}

void FireController::ActivateFire()
{
    const auto* wear = Get<FireDecayHandler>();
    if (mFireIsActive || (wear && wear->isDecayed()))
        return;
    // Has to be set before WarmZone, which reads it to choose the heat.
    mFireIsActive = true;
    if (mLightZone)
        mLightZone->SetEnabled(true);
    WarmZone();
    if (mLightMeshGenerator)
        mLightMeshGenerator->SetEnabled(true, stateChangeDuration);
    for (SpriteRenderer* flame : fireRenderer)
        flame->setEnabled(true);
    // The fire is lit either way; only its sounds depend on the game being played.
    if (DecayHandler::IsPlayed())
    {
        PlaySound("sfx_fire_ignite");
        PlaySound("sfx_fire_burning_loop");
    }
    activateFireCallback();
}

void FireController::DeactivateFire()
{
    if (GoOut() && DecayHandler::IsPlayed())
        PlaySound("sfx_fire_extinguish");
}

bool FireController::GoOut()
{
    // Clears the flag and tests its old value in one step. A listener that calls DeactivateFire
    // from the callback below finds the fire out already, so it can't start a second round.
    if (!std::exchange(mFireIsActive, false))
        return false;
    if (mLightZone)
        mLightZone->SetEnabled(false);
    WarmZone();
    if (mLightMeshGenerator)
        mLightMeshGenerator->SetEnabled(false, stateChangeDuration);
    deactivateFireCallback();
    mBurning.Stop();
    return true;
}

void FireController::WarmZone() const
{
    // Heat needs both a burning fire and an enabled component. While the player moves it the
    // component is disabled and the heat is 0; enabling it again brings back FIRE_HEAT if it still
    // burns.
    if (mLightZone)
        mLightZone->heat = mFireIsActive && enabled() ? FIRE_HEAT : 0;
}

void FireController::PlaySound(const std::string& variation)
{
    const SoundHandle sound = Sound::Play("Fire", { .variation = variation, .at = object(), .follow = true });
    // Only the loop's handle is kept, since it has to be stopped later; the ignite and extinguish
    // sounds play without one.
    if (variation == "sfx_fire_burning_loop")
        mBurning = sound;
}

// Leaving the Game state silences the loop but leaves the fire burning. On return the loop starts
// again, unless the fire went out meanwhile or the handle still holds a sound.
void FireController::OnStateChanged(StateHandler::State, StateHandler::State current)
{
    if (current != StateHandler::State::Game)
        mBurning.Stop();
    else if (mFireIsActive && !mBurning)
        PlaySound("sfx_fire_burning_loop");
}
