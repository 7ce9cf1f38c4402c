/*
 * Keeps the fountain's sound in step with its state: activation and rebuild start it, decay and
 * deactivation stop it, each after the base class has done its part.
 */
#include "Scripts/Items/FountainDecayHandler.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<FountainDecayHandler> FountainDecayHandler::registered =
    ComponentClass<FountainDecayHandler>("FountainDecayHandler").Base<DefaultDecayHandler>();

void FountainDecayHandler::PlaySound()
{
    // A rebuild can come while the sound from activation still plays; the check keeps a second one
    // from starting over it.
    if (!mSoundResult)
        mSoundResult = Sound::Play("FountainLoop", { .at = object(), .follow = true });
}

void FountainDecayHandler::OnDecayed()
{
    DefaultDecayHandler::OnDecayed();
    mSoundResult.Stop();
}

void FountainDecayHandler::OnRebuild()
{
    DefaultDecayHandler::OnRebuild();
    PlaySound();
}

void FountainDecayHandler::OnActivated()
{
    DefaultDecayHandler::OnActivated();
    PlaySound();
}

void FountainDecayHandler::OnDeactivated()
{
    DefaultDecayHandler::OnDeactivated();
    mSoundResult.Stop();
}
