// FlockSizeDisplay.h
// The counter of the flock in the upper right corner: how many sheep there are, and how full the pasture is. Those
// of the resources hang below it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class FlockManager;
class Material;
class ProgressBar;
class Sprite;
class SpriteRenderer;
class TextBox;

class FlockSizeDisplay : public Behaviour
{
public:
    static constexpr float HEIGHT = 0.22f;                      // of the icon
    static constexpr Vector2 PROGRESSBAR_SIZE = { 0.525f, 0.088f };

    float GetHeight() const { return 0.11f; }                   // what it takes of the edge
    void DisableFlocksizeDisplay();                             // each is one request, and ends with its own Enable
    void EnableFlocksizeDisplay();

protected:
    void Start() override;

private:
    static const ComponentClass<FlockSizeDisplay> registered;

    void CreateProgressbar();
    void CreateIcon();
    void CreateText();
    void OnSheepAmountChanged();
    void UpdateTargetPosition();
    const Vector3& TargetPosition() const { return mHideCounter > 0 ? mPositionHidden : mPositionVisible; }
    void MoveDisplay();
    Routine Slide();

    // ---- set in the scene
    Ref<Sprite> icon;
    Ref<Material> textMaterial;
    Ref<Material> textShadowMaterial;
    Ref<Sprite> progressbarForegroundA;
    Ref<Sprite> progressbarForegroundB;
    Ref<Sprite> progressbarBackground;
    Ref<Sprite> progressbarTrack;                               // seen where the bar is empty
    Ref<Material> progressbarMaterial;

    Ref<FlockManager> mFlock;
    Ref<SceneObject> mRoot;
    Ref<TextBox> mSheepAmountDisplay;
    Ref<TextBox> mSheepAmountDisplayShadow;
    Ref<ProgressBar> mProgressbar;
    Ref<SpriteRenderer> mIconRenderer;
    int mHideCounter = 0;
    bool mIsMoving = false;
    Vector3 mPositionVisible;
    Vector3 mPositionHidden;
};
