// ThunderGroundHitController.h
// Where lightning struck nothing but the ground: it is scorched for a moment, and a puff of smoke rises.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

#include <vector>

class Sprite;
class SpriteRenderer;

namespace Cloud
{
class ThunderGroundHitController : public Behaviour
{
public:
    Vector3 location;                                       // of the strike

protected:
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<ThunderGroundHitController> registered;
    Routine Smoke();

    std::vector<Ref<Sprite>> fxFrames;                      // on the ground; set in the template, as the next ones
    std::vector<Ref<Sprite>> smokeFrames;
    Ref<SpriteRenderer> mSpriteRenderer;
    float mTimer = 0;                                       // seconds of this frame
    size_t mCurrentFXIndex = 0;
};
}
