// Hats.h
// The hats, for whoever names one.
#pragma once

#include "Engine/Core/NamedEnum.h"
#include "Scripts/Sheep/HatSpriteProvider.h"

// Completes the enum that HatSpriteProvider only declares. GetIndex multiplies these numbers by
// 100 to form its keys, so no two hats may share one. Zero has to remain "no hat", as Hat() yields
// it.
NAMED_ENUM_OF(HatSpriteProvider, Hat,
    kHatNone = 0,
    kHatCowboy = 1,
    kHatZylinder = 2,
    kHatBasecap = 3,
    kHatBeret = 4,
    kHatChinese = 5,
    kHatSombrero = 6,
    kHatViking = 7,
    kHatFootball = 8,
    kHatScarf = 9,
    kHatPirate = 10,
    kHatFloppy = 11,
    kHatShepherd = 12,
    kHatFeather = 13,
    kHatSoldier = 14,
    kHatFemale01 = 15,
    kHatFemale02 = 16,
    kHatFemale03 = 17,
    kHatFemale04 = 18,
    kHatFemale05 = 19,
    kHatFemale06 = 20,
    kHatChristmas = 21,
    kHatEarMuffs = 22,
    kHatFur = 23,
    kHatWoolenCap = 24,
    kHatBunny = 25,
    kHatEasterBasket = 26,
);
