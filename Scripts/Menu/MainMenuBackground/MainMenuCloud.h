// MainMenuCloud.h
// Drifts past the main menu. Where it leaves the view a new one seems to come in at the other side.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Menu/MainMenuBackground/IMenuBackgroundObject.h"

class CloudShadowMeshGenerator;
class SpriteRenderer;

class MainMenuCloud : public Behaviour, public IMenuBackgroundObject
{
public:
    void SetBounds(float boundLeft, float boundRight);  // world x

    void CreatedBackgroundObject() override;
    void ActivateBackgroundObject() override;
    void DeactivateBackgroundObject() override { setEnabled(false); }
    SceneObject* GetGameObject() override { return object(); }

protected:
    void Update() override;

private:
    static const ComponentClass<MainMenuCloud> registered;
    void SetRandomCloudSize();

    Ref<SpriteRenderer> mRenderer;
    Ref<CloudShadowMeshGenerator> mShadow;
    float mWindForce = 0;                               // units per second, to the right
    float mSpeedFactor = 1;
    float mLeftBound = 0;
    float mRightBound = 0;
};
