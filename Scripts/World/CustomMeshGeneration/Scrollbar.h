// Scrollbar.h
// A vertical scrollbar. Its thumb is as long as the share of the content that is seen; 1 is at the top.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Geometry.h"

#include <functional>

class Material;
class Sprite;
class StretchBox;

class Scrollbar : public Behaviour
{
public:
    void Init(Vector2 boxSize, float textLength, float priority, float border, Sprite* backgroundSprite, Color backColor, Sprite* thumbSprite,
        Color thumbColor, Material* material, std::function<void(float)> callback);     // may be none

    float GetValue() const { return mValue; }
    void SetValue(float newValue, bool forced);                 // forced: the callback isn't told
    float GetThumbSize() const { return mThumbSize; }
    void PositionThumb(float percent);
    void SetScale(Vector3 scale);
    Bounds GetThumbColliderBounds() const;

private:
    static const ComponentClass<Scrollbar> registered;

    float mWidth = 0;
    float mHeight = 0;
    float mThumbSize = 0;
    float mValue = 1;
    std::function<void(float)> mCallback;
    Ref<StretchBox> sliderThumb;
};
