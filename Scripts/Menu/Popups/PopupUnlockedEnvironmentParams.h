// PopupUnlockedEnvironmentParams.h
// Where everything stands on the dialog that offers a new environment, and how large it is. Designers set it in
// PopupConfiguration. Places are measured from the dialog's lower left corner to the middle of the thing.
#pragma once

#include "Engine/Maths/Vector.h"

struct PopupUnlockedEnvironmentParams
{
    Vector2 popupSize;

    Vector2 spriteOffset;                       // the environment's picture
    float spriteSize = 0;                       // its height, as of all pictures here
    Vector2 speechBubbleOffset;                 // its name
    Vector2 speechBubbleSize;
    Vector2 textOffset;                         // the question
    Vector2 textSize;                           // the room that it has

    Vector2 btnOkOffset;
    Vector2 btnCancelOffset;
    float btnSize = 0;

    Vector2 newPriceOffsetNoDiscount;           // the only price
    Vector2 newPriceOffset;                     // beside the old one
    Vector2 oldPriceOffset;
    Vector2 oldPriceStretchboxSize;             // the bar that strikes it out
    float oldPriceStretchboxRotation = 0;       // degrees
    Vector2 saleOffset;                         // the badge with the percentage
    float saleSize = 0;
};
