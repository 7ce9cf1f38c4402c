// ColorizeManager.h
// Knows which pictures are grass and which are stone: those take the colours of the environment.
#pragma once

#include "Engine/Core/Behaviour.h"

class Sprite;

class ColorizeManager : public Behaviour
{
public:
    bool IsGrass(const Sprite& sprite) const;
    bool IsStone(const Sprite& sprite) const;

private:
    static const ComponentClass<ColorizeManager> registered;

    std::vector<std::string> grassNames;
    std::vector<std::string> stoneNames;
};
