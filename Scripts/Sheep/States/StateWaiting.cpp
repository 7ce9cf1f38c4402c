/*
 * Keeps the sheep in a clip or an idle pose for as long as somebody outside wishes; nothing here
 * ends the state. SetSuccessful has to be called before the end, or EndState reports failure.
 */
#include "Scripts/Sheep/States/StateWaiting.h"

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateWaiting> StateWaiting::registered = StateClass<StateWaiting>("StateWaiting");

void StateWaiting::BeginState(ISheepState*)
{
    // A head clip needs the separated body beneath it, as does waiting without a clip.
    if (waitAnimation && !isHeadAnimation)
        mSheepAnimationController->PlayAnimation(*waitAnimation);
    else
        mSheepAnimationController->PlayAnimation(Animations::BodyIdleSeparated);
    if (waitAnimation && isHeadAnimation)
        mSheepAnimationController->PlayHeadAnimation(*waitAnimation);

    if (!acceptInputs)
        GlobalGameObjects::InputMaster()->RemoveInputHandler(Get<InputHandler>());
}

void StateWaiting::UpdateState()
{
    if (!waitAnimation)
        UpdateHeadAnimation();
}

void StateWaiting::EndState(ISheepState*)
{
    (mSucceeded ? OnStateSucceded : OnStateFailed)();
    // Undoes the removal in BeginState, so acceptInputs must not change while the state runs.
    if (!acceptInputs)
        GlobalGameObjects::InputMaster()->RegisterInputHandler(Get<InputHandler>());
}
