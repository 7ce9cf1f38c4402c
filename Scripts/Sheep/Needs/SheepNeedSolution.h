// SheepNeedSolution.h
// Something that a sheep can wish for, and the need that it helps against.
#pragma once

#include "Engine/Core/NamedEnum.h"
#include "Engine/Core/Ref.h"
#include "Scripts/Sheep/Needs/SheepNeeds.h"

class Sprite;

class SheepNeedSolution
{
public:
    NAMED_ENUM(Solution,
        kApple = 0, kGrass = 1, kWaterBucket = 2, kPuddle = 3, kCuddle = 4, kFire = 5, kCoffee = 6, kInjection = 7, kThrow = 8, kRoll = 9,
        kSeesaw = 10, kSwing = 11, kTrampoline = 12, kClover = 13, kHealingHerb = 14, kFlower = 15, kMilk = 16, kHotWaterBottle = 17,
        kScissors = 18, kBanana = 19, kBlackberry = 20, kRamp = 21, kTalk = 22, kHat = 23, kColor = 24, kSled = 25,
    );

    bool IsAvailable() const;               // the player can give it: it comes by itself, or the shop has it

    Solution solution = Solution::kGrass;
    Ref<Sprite> sprite;
    SheepNeeds need = SheepNeeds::kEat;     // that of the list it stands in
    bool AdultsOnly = false;
};
