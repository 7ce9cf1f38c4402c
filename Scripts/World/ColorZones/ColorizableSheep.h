// ColorizableSheep.h
// Gives a sheep's wool its colour.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"

class SheepSprite;

class ColorizableSheep : public Behaviour
{
public:
    void WoolColorChanged(Color color);
    void UpdateColor(bool forceUpdate);
    void UpdateSprites();                           // when the sheep got other parts

private:
    static const ComponentClass<ColorizableSheep> registered;

    Color mWoolColor;
    std::vector<Ref<SheepSprite>> mSheepSprites;
};
