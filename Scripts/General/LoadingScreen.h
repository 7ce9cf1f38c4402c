// LoadingScreen.h
// What the player sees while the game loads: a picture with clouds, a title, a bar, and a hint that
// changes every few seconds. The stages of loading drive it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/World/Environments/Environments.h"

#include <optional>

class Camera;
class Font;
class Material;
class ProgressBar;
class Sprite;
class TextBox;

class LoadingScreen : public Behaviour
{
public:
    struct ResourceData
    {
        std::string resourceName;               // of a template in the resources
        Vector3 position;
        Environments environment = Environments::kUndefined;    // kUndefined: fits everywhere
    };

    // In the order of their use. The first two return the real seconds that the caller lets pass.
    float StartFadeIn();
    float StartAnimation();
    void SetProgress(float progress);
    float GetProgress() const;
    Routine FadeOutScreen(float duration);
    void Remove();

protected:
    void Start() override;

private:
    enum class HintType { None, Hint, Fun };
    // Which axes grow and shrink.
    enum class Axes { kBoth, kVertical };

    SceneObject* CreateTitle(float height);
    ProgressBar* CreateProgressbar(float height);
    SceneObject* CreateHint();
    TextBox* CreateText(SceneObject& object, const std::string& text, Material* material) const;
    void CreateTextShadow(SceneObject& root, Material* material, Vector2 offset, Color color) const;
    std::string ChooseHint();
    const ResourceData* GetLoadingGraphicData() const;
    SceneObject* CreateGraphic(const ResourceData& data) const;
    Vector3 ScreenPoint(float x, float y) const;                // parts of the screen -> world
    void UpdateHintText(float progress);
    void setOverlayAlpha(float alpha);

    Routine FadeIn(Ref<SceneObject> target, float delay, float duration, float overshoot, Axes axes);
    Routine FadeOut(Ref<SceneObject> target, float delay, float duration, float overshoot, Axes axes);
    Routine FadeInScreen(float duration);
    static const ComponentClass<LoadingScreen> registered;

    Ref<Camera> loadingCamera;
    Ref<SceneObject> root;
    Ref<SceneObject> overlay;
    ResourceData clouds;
    std::vector<ResourceData> loadingGraphics;
    Ref<Material> loadingTextMaterial;
    Ref<Material> hintTextMaterial;
    Ref<Material> progressBarMaterial;
    Ref<Sprite> progressbarFrontA;
    Ref<Sprite> progressbarFrontB;
    Ref<Sprite> progressbarBack;
    Ref<Sprite> hintBackground;

    Ref<SceneObject> mClouds;
    Ref<SceneObject> mActiveBackground;
    Ref<SceneObject> mTitle;
    Ref<SceneObject> mHint;
    Ref<ProgressBar> mProgressbar;
    Ref<Material> mOverlayMaterial;
    float mLastHintTime = 0;                    // real seconds
    HintType mHintType = HintType::None;        // chosen once for the whole screen
    bool mFadeOutStarted = false;
};
