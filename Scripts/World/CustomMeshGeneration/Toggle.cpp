/*
 * Builds a switch out of three stretched boxes, a track with a filling and a thumb on it, and
 * makes it touchable with a collider and input handlers. Init has to run before the other methods,
 * which use the parts it creates. Each change of the value goes through SetValue, which adjusts
 * filling and thumb, then tells the callback and plays the sound.
 */
#include "Scripts/World/CustomMeshGeneration/Toggle.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ToggleInputHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

const ComponentClass<Toggle> Toggle::registered = ComponentClass<Toggle>("Toggle");

void Toggle::Init(Vector3 position, Vector2 size, float priority, float border, const Look& look, bool startValue, Material* material,
    std::function<void(bool)> callback)
{
    mWidth = size.x;
    mHeight = size.y;
    mBorder = border;
    // Narrower but taller than the track: a track of 10 by 2 gets a thumb of 6 by 2.8.
    thumbSize = { 0.6f * size.x, 1.4f * size.y };
    mCallback = std::move(callback);

    mSliderBackground = StretchBox::Create(size.x, size.y, border, look.backgroundSprite, material, true)->PlaceOn(object(), position);
    mSliderBackground->SetColor(look.backColor);
    SceneObject* track = mSliderBackground->object();
    mSliderFilling = StretchBox::Create(size.x, size.y, border, look.foregroundSprite, material, true)->PlaceOn(track, { 0, 0, -0.05f });
    mSliderFilling->object()->setName("Filling");
    mSliderFilling->SetColor(look.frontColor);
    mSliderThumb = StretchBox::Create(thumbSize.x, thumbSize.y, 7 * border, look.thumbSprite, material, true)
                       ->PlaceOn(track, { 0, (size.y - thumbSize.y) / 2 - 0.25f * border, -0.1f });
    mSliderThumb->object()->setName("Thumb");
    mSliderThumb->SetColor(look.thumbColor);
    // Needs filling and thumb, so it comes after them. The callback already runs here, while icon
    // and collider don't exist yet; it must not call ReplaceToggleSprite or UpdateButtonToggle.
    SetValue(startValue);
    mIconRenderer = mSliderThumb->AddIcon(look.thumbIcon, { thumbSize.x * 0.5f, thumbSize.y * 0.55f, -0.1f }, thumbSize.y - 3 * border);

    mCollider = object()->Add<BoxCollider>();
    // As high as the thumb, so its parts above and below the track can be touched too.
    mCollider->setSize({ size.x, thumbSize.y });
    mCollider->setCenter(position + Vector3(size.x / 2, size.y / 2));
    object()->Add<ModularInputHandler>()->SetPriority(priority);
    object()->Add<ToggleInputHandler>();
}

// Doesn't compare with the old value: setting the same one again also runs the callback and the
// sound. The callback must not be empty.
void Toggle::SetValue(bool newValue)
{
    mValue = newValue;
    // When off, the filling keeps the width of its two borders instead of going down to 0.
    mSliderFilling->SetSize(mValue ? mWidth : 2 * mBorder, mHeight);
    PositionThumb();
    mCallback(mValue);
    Sound::Play("Button");
}

void Toggle::PositionThumb()
{
    Vector3 position = mSliderThumb->transform()->localPosition();
    // With width 10 and a thumb of 6, x is 4.3 when on and -0.06 when off, so the thumb juts out a
    // little at either end. Height and depth stay as Init set them.
    position.x = mValue ? mWidth - 0.95f * thumbSize.x : -0.01f * thumbSize.x;
    mSliderThumb->transform()->setLocalPosition(position);
}

void Toggle::SetScale(Vector3 scale) { transform()->setLocalScale(scale); }
void Toggle::ReplaceToggleSprite(Sprite* icon) { mIconRenderer->setSprite(icon); }

void Toggle::UpdateButtonToggle(bool enable)
{
    // Replaces whatever alpha the look's colours had; the value stays and the callback isn't told.
    const float alpha = enable ? 1 : 0;
    for (StretchBox* box : { mSliderBackground.get(), mSliderFilling.get(), mSliderThumb.get() })
        box->SetColor(box->GetColor().WithAlpha(alpha));
    mIconRenderer->setColor(mIconRenderer->color().WithAlpha(alpha));
    mCollider->setEnabled(enable);
}
