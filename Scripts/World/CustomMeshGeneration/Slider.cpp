/*
 * Builds a track, a filling and a thumb from stretch boxes and keeps them in step with one value.
 * Init creates the parts and must come before anything that moves or measures them; it doesn't
 * call the callback. SetValue then clamps the value, resizes the filling, moves the thumb and
 * reports. The value is used directly as a share of the width, not scaled by the range. The input
 * methods only deal with sound.
 */
#include "Scripts/World/CustomMeshGeneration/Slider.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/SliderInputHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

const ComponentClass<Slider> Slider::registered = ComponentClass<Slider>("Slider");

void Slider::Init(Vector3 position, Vector2 size, float priority, float border, const Look& look, float thumbSize, float minValue,
    float maxValue, float startValue, Material* material, std::function<void(float)> callback,
    const std::string& soundToPlayOnRelease)
{
    mWidth = size.x;
    mHeight = size.y;
    mBorder = border;
    mThumbSize = thumbSize;
    mMinValue = minValue;
    mMaxValue = maxValue;
    mValue = startValue;
    mCallback = std::move(callback);
    mReleaseSound = soundToPlayOnRelease;

    StretchBox* background = StretchBox::Create(size.x, size.y, border, look.backgroundSprite, material, true)->PlaceOn(object(), position);
    background->SetColor(look.backColor);
    sliderFilling = StretchBox::Create(size.x * startValue, size.y, border, look.foregroundSprite, material, true)
                        ->PlaceOn(background->object(), { 0, 0, -0.05f });
    sliderFilling->object()->setName("Filling");
    sliderFilling->SetColor(look.frontColor);

    // The container's origin is the middle of the thumb, because the box below is shifted by half
    // its size. Scaling the container thus makes the thumb grow about its centre.
    mSliderContainer = SceneObject::Create("ThumbContainer", background->object());
    mSliderContainer->setLayer(object()->layer());
    mSliderContainer->transform()->setLocalPosition({ size.x * startValue, size.y / 2, -0.01f });
    sliderThumb = StretchBox::Create(thumbSize, thumbSize, 5 * border, look.thumbSprite, material, true)
                      ->PlaceOn(mSliderContainer, { -thumbSize / 2, -thumbSize / 2, -0.1f });
    sliderThumb->object()->setName("Thumb");
    sliderThumb->SetColor(look.thumbColor);
    sliderThumb->AddCollider();
    // A little above the middle, and smaller than the thumb so that its edge stays free.
    sliderThumb->AddIcon(look.thumbIcon, { thumbSize * 0.5f, thumbSize * 0.525f, -0.1f }, thumbSize - 2.5f * border);

    auto* collider = object()->Add<BoxCollider>();
    // As high as the thumb rather than the track. Boxes start at their lower left corner, so the
    // centre is half a size further on.
    collider->setSize({ size.x, thumbSize });
    collider->setCenter(position + Vector3(size.x / 2, size.y / 2));
    object()->Add<ModularInputHandler>()->SetPriority(priority);
    object()->Add<SliderInputHandler>();
}

// The filling begins below the thumb, so that its round end never shows on its own.
void Slider::SetValue(float newValue)
{
    mValue = Clamp(newValue, mMinValue, mMaxValue);
    // With width 2, border 0.1 and a minimum of 0, a value of 0.05 is drawn as 0.15, a filling 0.3
    // long. The stored value stays 0.05.
    sliderFilling->SetSize(Clamp(mValue, mMinValue + 1.5f * mBorder, mMaxValue) * mWidth, mHeight);
    PositionThumb(mValue);
    // Last, so that the callback finds the slider already showing the new value.
    mCallback(mValue);
}

void Slider::PositionThumb(float percent)
{
    Vector3 position = mSliderContainer->transform()->localPosition();
    // This is the thumb's centre. With width 2 and thumb 0.2 it runs from 0.1 to 1.92: flush on
    // the left, a tenth of the thumb beyond the track on the right.
    position.x = mThumbSize * 0.5f + (mWidth - 0.9f * mThumbSize) * percent;
    mSliderContainer->transform()->setLocalPosition(position);
}

void Slider::SetScale(Vector3 scale) { transform()->setLocalScale(scale); }
Vector3 Slider::GetThumbScale() const { return mSliderContainer->transform()->localScale(); }
void Slider::SetThumbScale(Vector3 scale) { mSliderContainer->transform()->setLocalScale(scale); }
Bounds Slider::GetThumbColliderBounds() const { return sliderThumb->Get<BoxCollider>()->bounds(); }

void Slider::OnInputUpdate()
{
    // While dragging, updates may come far more often than the sound should; more than a second
    // must lie between two of them.
    if (Time::RealNow() - mTimeOfLastUpdatingSoundEffect <= 1)
        return;
    PlayReleaseSound();
    mTimeOfLastUpdatingSoundEffect = Time::RealNow();
}

void Slider::OnInputEnded()
{
    PlayReleaseSound();
    // Forgets the last time, so the next drag needn't wait out the rest of that second.
    mTimeOfLastUpdatingSoundEffect = 0;
}

void Slider::PlayReleaseSound() const
{
    if (!mReleaseSound.empty())
        Sound::Play(mReleaseSound);
}
