// MainMenuSheep.h
// A sheep behind the main menu. It stands around, walks somewhere and grazes; it belongs to no flock and needs nothing.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Camera/ObjectBounds.h"
#include "Scripts/Menu/MainMenuBackground/IMenuBackgroundObject.h"

class Animator;
class ShadowMeshGenerator;

class MainMenuSheep : public Behaviour, public IMenuBackgroundObject
{
public:
    void CreatedBackgroundObject() override;
    void ActivateBackgroundObject() override;
    void DeactivateBackgroundObject() override;
    SceneObject* GetGameObject() override { return object(); }

    // ---- what it does; each but the two last ones leads on to the next
    Routine Idle();
    Routine MoveRandomly();
    Routine EatGrass(Ref<SceneObject> grass);
    Routine MoveToTarget(Vector3 target);
    Routine TurnAround();

protected:
    void ContactBegan(Collider& other) override;

private:
    static const ComponentClass<MainMenuSheep> registered;

    void SetRandomWoolsize();
    void DisableHat();
    void SetFemale(bool female);
    void Animate(const char* body, float headWeight);   // 1: the head has a clip of its own
    bool FacesAway(float x) const;
    void FlipShadowSmooth(float progress, bool turnToCenter);
    void MarkShadow();
    Vector3 FindTargetPosition() const;

    Ref<Animator> mAnimator;
    Ref<ShadowMeshGenerator> mShadow;
    ObjectBounds mBounds;
    bool mIsWalking = false;
};
