// Adventure.h
// A step of the long story that leads through all environments: a tutorial that waits until the player has its level.
#pragma once

#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/Tutorial/Tutorial.h"

class Adventure : public Tutorial
{
public:
    static void SpawnMapPiece(Vector3) {}                       // the player found a piece of the treasure's map there

    virtual ObjectPool::ObjectType GetTargetObjectType() const { return ObjectPool::ObjectType::kNone; }       // none: a sheep
    virtual int GetMinLevel() const { return 0; }
};
