// SheepParts.h
// Marks on the parts of a sheep, by which game code finds what it moves, hides or hangs things at:
// object()->Only<SheepPartBody>(). They hold nothing. The head's is in SheepPartHead.h.
#pragma once

#include "Scripts/Sheep/SheepParts/SheepPart.h"

class SheepPartBody : public Component {};
class SheepPartEarLeft : public Component {};
class SheepPartEarRight : public Component {};
class SheepPartEyesFemale : public Component {};
class SheepPartEyesMale : public Component {};
class SheepPartFoot : public Component {};
class SheepPartLegLeftBack : public Component {};
class SheepPartLegLeftFront : public Component {};
class SheepPartLegRightBack : public Component {};
class SheepPartLegRightFront : public Component {};
class SheepPartPoisonFX : public SheepPart {};
class SheepPartTail : public Component {};
class SheepPartTailCollider : public Component {};          // where the tail can be grabbed
class SheepPartTailSource : public Component {};            // where it hangs from
class SheepPartWoolOverlay : public Component {};
