/*
 * Plays one of two love-talk head clips, chosen by the sheep's gender, and leaves it to TimedState
 * to run the time and to tell through IsOver whether it is up.
 */
#include "Scripts/Sheep/States/StateFlirting.h"

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateFlirting> StateFlirting::registered = StateClass<StateFlirting, TimedState>("StateFlirting");

void StateFlirting::BeginState(ISheepState*)
{
    PlayHead(mFlockSheep->gender() == FlockSheep::SheepGender::Female ? Animations::HeadLoveTalkFemale : Animations::HeadLoveTalkMale);
}

void StateFlirting::EndState(ISheepState*)
{
    if (!IsOver())
        OnStateFailed();
    OnStateSucceded();
}
