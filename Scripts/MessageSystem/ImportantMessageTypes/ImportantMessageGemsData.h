// ImportantMessageGemsData.h
// The look of an important message.
#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Maths/Color.h"

class Material;
class Sprite;

struct ImportantMessageGemsData
{
    Ref<Sprite> backgroundBack;
    Ref<Sprite> backgroundFront;
    Color backgroundColor;
    Ref<Material> gemsTextMaterial;             // of the title
    Ref<Material> stateTextMaterial;            // of the line below it
    Ref<Sprite> icon;
};
