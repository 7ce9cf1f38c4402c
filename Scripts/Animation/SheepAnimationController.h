// SheepAnimationController.h
// The grown sheep's looks. Its clips turn the hat along with the head.
#pragma once

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/ObjectPool/IResetable.h"

#include <array>

class SheepAnimationController : public BaseAnimationController, public IResetable
{
public:
    void SetHatSprite(Hat hat, HatType type) override;
    void SetHatOrientation(HatOrientation orientation, bool forced);
    bool IsLookingIntoCamera() const override { return mOrientation == HatOrientation::kFront; }
    void GetRandomLook() override;
    void HandleEyes();                                          // by gender

    void Reset() override;

protected:
    void Init() override;
    void AfterUpdate() override;

    void InitializeHats();
    void ShowEyes(bool female);

private:
    using Layers = std::array<HatSpriteAnimationData, 3>;       // front, middle, back
    HatSpriteAnimationData* LayerOf(const AnimatedSprite& sprite);
    void Show(Layers& layers, const HatSpriteProvider& pictures);
    static const ComponentClass<SheepAnimationController> registered;

    Vector2 hatOrientation;                                     // moved by the clips: (0, 0) down, (1, 0) up, (0, 1) towards the camera
    Ref<SpriteRenderer> earFront;
    Ref<SpriteRenderer> earBack;

    Vector2 mCurrentHatOrientation;
    HatOrientation mOrientation = HatOrientation::kDown;
    Layers mHat;
    Layers mHatFlying;                                          // while the sheep flies through the air
    Layers mHelmet;                                             // no middle
};
