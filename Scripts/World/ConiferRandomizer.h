// ConiferRandomizer.h
// No two conifers look alike: each stage of the tree picks one of its pictures, and each sways in its own way.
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
    void Enabled() override { Sway(); }

private:
    static const ComponentClass<ConiferRandomizer> registered;
    void Sway() const;

    std::vector<Stage> mStages;                         // set in the template
    std::vector<std::string> mAnimations;               // states of its animator, likewise
    std::string mAnimation;                             // the one that it picked
};
