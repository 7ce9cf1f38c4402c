// Slider.h
// A track with a thumb that is dragged to a value between two ends. The filling grows behind the thumb.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Geometry.h"

#include <functional>

class Material;
class Sprite;
class StretchBox;

class Slider : public Behaviour
{
public:
    struct Look
    {
        Sprite* backgroundSprite = nullptr;
        Color backColor;
        Sprite* foregroundSprite = nullptr;
        Color frontColor;
        Sprite* thumbSprite = nullptr;
        Color thumbColor;
        Sprite* thumbIcon = nullptr;
    };
    // The callback hears of every new value. The sound group is played while and after it is dragged; "" for none.
    void Init(Vector3 position, Vector2 size, float priority, float border, const Look& look, float thumbSize, float minValue, float maxValue,
        float startValue, Material* material, std::function<void(float)> callback, const std::string& soundToPlayOnRelease = {});

    float GetValue() const { return mValue; }
    void SetValue(float newValue);
    void PositionThumb(float percent);
    void SetScale(Vector3 scale);
    Vector3 GetThumbScale() const;
    void SetThumbScale(Vector3 scale);
    Bounds GetThumbColliderBounds() const;

    // From the dragging finger.
    void OnInputUpdate();
    void OnInputEnded();

private:
    void PlayReleaseSound() const;
    static const ComponentClass<Slider> registered;

    float mWidth = 0;
    float mHeight = 0;
    float mBorder = 0;
    float mThumbSize = 0;
    float mMinValue = 0;
    float mMaxValue = 1;
    float mValue = 0;
    std::function<void(float)> mCallback;
    std::string mReleaseSound;
    float mTimeOfLastUpdatingSoundEffect = 0;
    Ref<StretchBox> sliderFilling;
    Ref<StretchBox> sliderThumb;
    Ref<SceneObject> mSliderContainer;
};
