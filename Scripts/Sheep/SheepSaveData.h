// SheepSaveData.h
// What is kept of a sheep while it is something else: a sheep rolled into a snowball.
#pragma once

#include "Scripts/Animation/AnimatedSprite.h"
#include "Scripts/Animation/SheepColor.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/HatSpriteProvider.h"
#include "Scripts/Sheep/WoolSizeController.h"

struct SheepSaveData
{
    std::string name;
    double sheepAge = 0;                                // seconds
    FlockSheep::SheepGender gender{};
    bool isBaby = false;
    WoolSizeController::WoolSize woolSize{};
    SheepColor woolColor{};
    float wool = 0;
    int reviveCount = 0;
    HatSpriteProvider::Hat currentHat{};
    AnimatedSprite::HatType currentHatType{};
    float mood = 0;
    CriticalSheepValue foodValue;
    CriticalSheepValue waterValue;
    SheepValue healthValue;
    SheepValue loveValue;
    HeatSheepValue heatValue;
    EnergySheepValue sleepValue;
    PoisonSheepValue poisonValue;
    PlaySheepValue playValue;
};

SAVED_TEXT(SheepSaveData);                              // a line for each field
