// Toggle.h
// A switch: its thumb lies on the right, on a full track, when it is on.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/World/CustomMeshGeneration/Slider.h"

class BoxCollider;
class SpriteRenderer;

class Toggle : public Behaviour
{
public:
    using Look = Slider::Look;
    // The callback hears of every new value, and of the first one during this.
    void Init(Vector3 position, Vector2 size, float priority, float border, const Look& look, bool startValue, Material* material,
        std::function<void(bool)> callback);

    bool GetValue() const { return mValue; }
    void SetValue(bool newValue);
    void PositionThumb();
    void SetScale(Vector3 scale);
    void ReplaceToggleSprite(Sprite* icon);
    void UpdateButtonToggle(bool enable);       // not enabled: it is neither seen nor touched

private:
    static const ComponentClass<Toggle> registered;

    float mWidth = 0;
    float mHeight = 0;
    float mBorder = 0;
    Vector2 thumbSize;
    bool mValue = false;
    std::function<void(bool)> mCallback;
    Ref<StretchBox> mSliderBackground;
    Ref<StretchBox> mSliderFilling;
    Ref<StretchBox> mSliderThumb;
    Ref<SpriteRenderer> mIconRenderer;
    Ref<BoxCollider> mCollider;
};
