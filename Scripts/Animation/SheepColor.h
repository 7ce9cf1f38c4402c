// SheepColor.h
// What wool can be dyed. Saves and data carry the members' names; CustomColor knows the tints.
#pragma once

#include "Engine/Core/NamedEnum.h"

NAMED_ENUM(SheepColor,
    kBlack = 0,
    kDarkBrown = 1,
    kWhite = 2,
    kBrightGrey = 3,
    kPink = 4,
    kBrightBlue = 5,
    kBrightGreen = 6,
    kBeige = 7,
    kBlue = 8,
    kGrey = 9,
    kBrightOrange = 10,
    kBrightBrown = 11,
    kPurple = 12,
    kYellow = 13,
    kTurquois = 14,
    kDarkRed = 15,
    kDarkBlue = 16,
);
