// BounceMeshOnTap.h
// Lets what lies flat on the ground wobble when it is touched: puddles, pools of light. It never takes the press.
#pragma once

#include "Scripts/Interact/InputHandlers/InputHandler.h"

class MeshGenerator;
class TweenComponent;

class BounceMeshOnTap : public InputHandler
{
public:
    void TriggerBounce();

    bool WantsToClaim() override { return false; }
    void HitTouch(int) override { TriggerBounce(); }
    void HitMouseInput(int) override { TriggerBounce(); }
    void HitControllerInput(int) override { TriggerBounce(); }

protected:
    void Start() override;

private:
    static const ComponentClass<BounceMeshOnTap> registered;
    void UpdateSize(float progress);

    bool bounceChildren = false;                        // the pictures on it too; set in the template, as the next one
    std::string soundGroup;
    Ref<TweenComponent> mTweenComponent;
    Ref<MeshGenerator> mMeshGenerator;
    Vector2 mShadowsize;                                // at rest
};
