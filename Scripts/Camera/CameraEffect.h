// CameraEffect.h
// Lays a colour over the whole picture: a flash, a fade to white and back; and the word "Loading" on it.
//
// One effect is shown at a time. A new one replaces it only with a higher priority.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"

class Camera;
class Material;
class TextBox;

class CameraEffect : public Behaviour
{
public:
    // In real time they run on while the game is paused. With 'hideUI' they cover the interface, too.
    void Flash(Color color, float inDuration, float waitDuration, float outDuration, int priority, bool realTime, bool hideUI);
    void FadeToColor(Color color, float duration, int priority, bool realTime, bool hideUI);        // and stays
    void FadeToNormal(float duration, int priority, bool realTime, bool hideUI);

    void ShowLoadingText(float fadeDuration);
    void HideLoadingText(float fadeDuration);

protected:
    void Start() override;

private:
    static const ComponentClass<CameraEffect> registered;

    bool CheckNewEffect(int priority, bool hideUI);
    void CreateEffectPlane();
    void CreateLoadingText();
    void EndEffect(Color color);                        // what it leaves; transparent: nothing
    void FadeLoadingText(bool fadeIn, float fadeDuration);
    Routine RunFlash(Color color, float inDuration, float waitDuration, float outDuration, bool realTime);
    Routine RunFade(Color target, float duration, bool realTime);
    Routine RunLoadingText(bool fadeIn, float fadeDuration);

    Ref<Material> effectMaterial;
    Ref<Material> loadingTextMaterial;
    Ref<Camera> mCamera;
    Ref<SceneObject> mEffectPlane;
    Ref<TextBox> mLoadingText;
    RoutineHandle mEffectAction;
    RoutineHandle mLoadingTextAction;
    int mCurrentEffectPriority = 0;                     // 0: nothing runs
};
