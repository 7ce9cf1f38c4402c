// CampFireController.h
// The campfire: its flames grow and shrink, its logs glow and flicker, and at night sparks fly.
#pragma once

#include "Engine/Maths/Vector.h"
#include "Scripts/Items/FireController.h"

class CampFireController : public FireController
{
protected:
    void Init() override;
    void Update() override;

private:
    static const ComponentClass<CampFireController> registered;
    void OnFireActivated();
    void OnFireDeactivated();
    void ShowSparks(bool show);
    void Flicker();
    void Cool();
    Routine ScaleFire(bool fadeIn);

    // Set in the template.
    Ref<SpriteRenderer> logLightRenderer;               // the glow of the logs
    Ref<SceneObject> logShadows;
    std::vector<Ref<SceneObject>> sparks;
    Ref<SceneObject> scalingHelper;                     // holds the flames

    Vector3 mLogShadowOffset;                           // at rest
    float mAnimationTimer = 0;
    bool mSparksActive = false;
    RoutineHandle mScaleAction;
};
