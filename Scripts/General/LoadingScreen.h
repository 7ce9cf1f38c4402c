// LoadingScreen.h
// What the player sees while the game loads: a picture with clouds, a title, a bar, and a hint that
// changes every few seconds. The stages of loading drive it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/World/Environments/Environments.h"

class Camera;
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
        Color cloudColor;                       // in its light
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
    void Destroyed() override;

private:
    enum class HintType { None, Hint, Fun };

    SceneObject* CreateTitle(float height);
    ProgressBar* CreateProgressbar(float height);
    SceneObject* CreateHint();
    std::string ChooseHint();
    TextBox* CreateText(SceneObject& object, const std::string& key, Material* material) const;
    void CreateTextShadow(TextBox& text, Vector2 offset, Color color);
    Material* OwnCopy(const Material* material);
    SceneObject* CreateGraphic(const ResourceData& data) const;
    SceneObject* CreateBackground() const;
    const ResourceData* GetLoadingGraphicData() const;
    Vector3 ScreenPoint(float x, float y) const;                // parts of the screen -> world
    void setOverlayAlpha(float alpha);
    void UpdateHintText(float progress);

    Routine FadeInScreen(float duration);
    // Things pop up a little too large and settle, and the same backwards.
    enum class Axes { kBoth, kVertical };
    Routine FadeIn(Ref<SceneObject> target, float delay, Axes axes);
    Routine FadeOut(Ref<SceneObject> target, float delay, Axes axes);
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
    std::string mHintKey;
    float mHintAspect = 0;                      // of the screen that it was made for
    Ref<ProgressBar> mProgressbar;
    float mLastHintTime = 0;                    // real seconds
    HintType mHintType = HintType::None;        // chosen once for the whole screen
    bool mFadeOutStarted = false;
    std::vector<Ref<Material>> mMaterials;      // copies for this screen
};
