// TutorialAnimationData.h
// On the template of the pictures that explain the game: what they are drawn with. Boards cut these off at their edge.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <vector>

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

    std::vector<Ref<SpriteRenderer>> mButtons;          // the hand, or the one that it presses, and those beside it
};
