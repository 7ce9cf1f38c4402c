// TutorialAnimationData.h
// On the template of the pictures that explain the game: what they are drawn with. Boards cut these off at their edge.
#pragma once

#include "Engine/Core/Behaviour.h"

class Material;
class SpriteRenderer;

class TutorialAnimationData : public Behaviour
{
public:
    Ref<Material> spriteMaterial;
    Ref<Material> textMaterial;

protected:
    void Start() override;
    void AfterUpdate() override;

private:
    static const ComponentClass<TutorialAnimationData> registered;

    Ref<SpriteRenderer> mHand;                          // or the button that it presses
    Ref<SpriteRenderer> mPadButton;                     // beside the hand
};
