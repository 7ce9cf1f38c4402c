/*
 * Lays a thumb on a background box and moves it up and down in step with a value from 0 to 1. Init
 * must run first, since it creates the thumb that the other methods move or measure. SetValue is
 * the way in for changes: it clamps, stores, moves the thumb and then tells the callback.
 */
#include "Scripts/World/CustomMeshGeneration/Scrollbar.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/BoxCollider.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollbarInputHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

#include <algorithm>

const ComponentClass<Scrollbar> Scrollbar::registered = ComponentClass<Scrollbar>("Scrollbar");

void Scrollbar::Init(Vector2 boxSize, float textLength, float priority, float border, Sprite* backgroundSprite, Color backColor,
    Sprite* thumbSprite, Color thumbColor, Material* material, std::function<void(float)> callback)
{
    mCallback = std::move(callback);
    mWidth = boxSize.x;
    mHeight = boxSize.y;
    // Height times the seen share, height / textLength, but no shorter than the bar is wide and no
    // longer than the bar. At height 4 and width 0.5, a text of 16 gives 1, one of 100 gives 0.5
    // and one of 2 gives 4.
    mThumbSize = std::min(std::max(mHeight * mHeight / textLength, mWidth), mHeight);

    StretchBox* background =
        StretchBox::Create(mWidth - 0.5f * border, mHeight - 0.5f * border, 5 * border, backgroundSprite, material, true)
            ->PlaceOn(object(), {});
    background->SetColor(backColor);
    // The thumb is half a border wider than the background; a quarter to the left centres it.
    sliderThumb = StretchBox::Create(mWidth, mThumbSize, 4 * border, thumbSprite, material, true)
                      ->PlaceOn(background->object(), { -0.25f * border, 0, -0.1f });
    sliderThumb->object()->setName("Thumb");
    sliderThumb->SetColor(thumbColor);
    sliderThumb->AddCollider();
    // Starts at the top. As this isn't forced, the callback is already called during Init.
    SetValue(1, false);

    auto* collider = object()->Add<BoxCollider>();
    collider->setSize({ mWidth, mHeight });
    collider->setCenter({ mWidth / 2, mHeight / 2, transform()->position().z });
    object()->Add<ModularInputHandler>()->SetPriority(priority);
    object()->Add<ScrollbarInputHandler>();
}

void Scrollbar::SetValue(float newValue, bool forced)
{
    mValue = Clamp01(newValue);
    PositionThumb(mValue);
    if (!forced && mCallback)
        mCallback(mValue);
}

// Moves only the picture; value and callback are left alone. With height 4 and thumb 1 there is
// room for 3, so 0.5 puts its lower edge at 1.5.
void Scrollbar::PositionThumb(float percent)
{
    const float room = mHeight - mThumbSize;
    Vector3 position = sliderThumb->transform()->localPosition();
    position.y = Clamp(room * percent, 0.f, room);
    sliderThumb->transform()->setLocalPosition(position);
}

void Scrollbar::SetScale(Vector3 scale) { transform()->setLocalScale(scale); }
Bounds Scrollbar::GetThumbColliderBounds() const { return sliderThumb->Get<BoxCollider>()->bounds(); }
