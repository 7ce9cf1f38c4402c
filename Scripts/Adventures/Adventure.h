// Adventure.h
// A chapter of the book of adventures. There are none yet.
#pragma once

#include "Engine/Maths/Vector.h"

class Adventure
{
public:
    static void SpawnMapPiece(Vector3) {}                       // the player found a piece of the treasure's map there
};
