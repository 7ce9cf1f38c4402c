// BabyAnimationController.h
// The lamb's looks. Both views of its head wear the hat; the clips show one of them.
#pragma once

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/ObjectPool/IResetable.h"

class AnimatedBabySprite;

class BabyAnimationController : public BaseAnimationController, public IResetable
{
public:
    void SetHatSprite(Hat hat, HatType type) override;
    bool IsLookingIntoCamera() const override;

    void Reset() override;

protected:
    void Init() override;
    void InitializeHats();

private:
    Sprite* PictureFor(const AnimatedBabySprite& sprite, const HatSpriteProvider& pictures) const;
    static const ComponentClass<BabyAnimationController> registered;

    Ref<SceneObject> earFront;
    Ref<SceneObject> earBack;
    Ref<SpriteRenderer> cameraLookRenderer;                     // shows that picture while the lamb looks into the camera
    Ref<Sprite> cameraLookSprite;

    struct HatRenderer
    {
        Ref<AnimatedBabySprite> sprite;
        Ref<SpriteRenderer> renderer;
    };
    std::vector<HatRenderer> mHats;
};
