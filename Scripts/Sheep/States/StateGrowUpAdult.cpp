/*
 * Gives StateNewBody the full-body growing clip to play for a sheep that has just stopped being a
 * lamb.
 */
#include "Scripts/Sheep/States/StateGrowUpAdult.h"

#include "Scripts/Animation/Animations.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateGrowUpAdult> StateGrowUpAdult::registered = StateClass<StateGrowUpAdult, StateNewBody>("StateGrowUpAdult");

const AnimationData& StateGrowUpAdult::GetClip() const { return Animations::FullSheepGrowUp; }
