/*
 * Ties a fire's wear to whether it burns. The controller's callbacks switch wear over time on and
 * off, a worn-out fire is put out, and a finished rebuild lights it again while it is in the
 * pasture.
 */
#include "Scripts/Items/FireDecayHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Items/FireController.h"
#include "Scripts/Tutorial/TutorialSystem.h"

class TutorialFireWood;

const ComponentClass<FireDecayHandler> FireDecayHandler::registered = ComponentClass<FireDecayHandler>("FireDecayHandler").Base<DecayHandler>();

void FireDecayHandler::Init()
{
    DecayHandler::Init();
    mFireController = Get<FireController>();
    // Set before the check below, so it also holds where there is no FireController to switch it.
    mDecayOverTime = true;
    if (!mFireController)
        return;
    mFireController->activateFireCallback.Add(this, &FireDecayHandler::OnFireActivated);
    mFireController->deactivateFireCallback.Add(this, &FireDecayHandler::OnFireDeactivated);
}

void FireDecayHandler::OnActivated()
{
    DecayHandler::OnActivated();
    mIsInPasture = true;
}

void FireDecayHandler::OnDeactivated()
{
    // Falls first, so that a fire going out from here on isn't charged for it.
    mIsInPasture = false;
    DecayHandler::OnDeactivated();
    setDecayValue(1);
}

void FireDecayHandler::OnFireDeactivated()
{
    mDecayOverTime = false;
    // Going out costs a use only after a rebuild and in the pasture. The isDecayed check spares a
    // fire that goes out because it is worn out, as OnDecayed comes through here too.
    if (mWasRebuilt && mIsInPasture && !isDecayed())
        OnObjectUse();
}

void FireDecayHandler::OnDecayed()
{
    TutorialSystem::ShowTutorial<TutorialFireWood>(object());
    if (mFireController)
        mFireController->DeactivateFire();
}

void FireDecayHandler::OnRebuild()
{
    DecayHandler::OnRebuild();
    TutorialSystem::FinishTutorial<TutorialFireWood>();
}

void FireDecayHandler::OnBuildDone()
{
    if (mFireController && mIsInPasture)
        mFireController->ActivateFire();
    mWasRebuilt = true;
}
