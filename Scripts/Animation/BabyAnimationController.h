// BabyAnimationController.h
// The lamb's looks. Both views of its head wear the hat; the clips show one of them.
#pragma once

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/ObjectPool/IResetable.h"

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
    static const ComponentClass<BabyAnimationController> registered;

    Ref<SceneObject> earFront;
    Ref<SceneObject> earBack;
    Ref<SpriteRenderer> cameraLookRenderer;                     // shows that picture while the lamb looks into the camera
    Ref<Sprite> cameraLookSprite;

    Ref<SpriteRenderer> helmetDefaultFront, helmetDefaultBack, helmetCameraFront, helmetCameraBack;
    Ref<SpriteRenderer> hatDefaultFront, hatDefaultBack, hatCameraFront, hatCameraBack;
};
