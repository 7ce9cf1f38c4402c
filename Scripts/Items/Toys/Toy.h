// Toy.h
// A prop that sheep ride. There are no rides yet.
#pragma once

#include "Scripts/Items/SheepTargetProp.h"

class Toy : public SheepTargetProp
{
public:
    static std::optional<TargetedItem<Toy>> FindClosestToy(float, Vector3, const IItemUser*) { return std::nullopt; }
    virtual Vector3 GetPositionToPlay(Vector3) const { return transform()->position(); }       // where a user gets on
};
