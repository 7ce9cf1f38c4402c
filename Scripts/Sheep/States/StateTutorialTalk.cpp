/*
 * Wraps LookingState so that the sheep can't be long-pressed while it talks; BeginState turns the
 * long press off and EndState has to turn it on again.
 */
#include "Scripts/Sheep/States/StateTutorialTalk.h"

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateTutorialTalk> StateTutorialTalk::registered = StateClass<StateTutorialTalk, LookingState>("StateTutorialTalk");

void StateTutorialTalk::BeginState(ISheepState* previousState)
{
    LookingState::BeginState(previousState);
    AllowLongPress(false);
}

void StateTutorialTalk::EndState(ISheepState* nextState)
{
    AllowLongPress(true);
    LookingState::EndState(nextState);
}

// Lambs have no clips for it.
bool StateTutorialTalk::Smiles() const { return useSmileAnimation && !mSheepAnimationController->isBaby(); }

void StateTutorialTalk::AllowLongPress(bool allow) const
{
    // A sheep without this component is left as it is.
    if (auto* longPress = Get<LongPressable>())
        longPress->EnableLongpress(allow);
}
