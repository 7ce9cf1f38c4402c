// ConiferRandomizer.h
// No two conifers look alike: each stage of the tree picks one of its pictures.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <string>
#include <vector>

class Sprite;
class SpriteRenderer;

class ConiferRandomizer : public Behaviour
{
public:
    struct Stage
    {
        Ref<SpriteRenderer> renderer;
        std::vector<Ref<Sprite>> variations;
    };

protected:
    void Start() override;

private:
    static const ComponentClass<ConiferRandomizer> registered;

    std::vector<Stage> mStages;                         // set in the template
    std::vector<std::string> mAnimations;               // one of them plays
};
