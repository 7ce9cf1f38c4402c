/*
 * Plays one clip through PlayWhole when the state begins: a baby has a clip of its own, while for
 * a grown sheep Helper::Choose picks one of three smiles, so two looks can differ.
 */
#include "Scripts/Sheep/States/StateLookIntoCamera.h"

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateLookIntoCamera> StateLookIntoCamera::registered = StateClass<StateLookIntoCamera, TimedState>("StateLookIntoCamera");

void StateLookIntoCamera::BeginState(ISheepState*)
{
    PlayWhole(mSheepAnimationController->isBaby() ? Animations::BabyFullSelectedTouch
                                                  : *Helper::Choose(&Animations::FullSelectedTouchSmile, &Animations::FullSelectedWatchingSmile,
                                                        &Animations::FullSelectedBlinkingSmile));
}
