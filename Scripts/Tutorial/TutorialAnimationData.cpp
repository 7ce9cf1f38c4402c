#include "Scripts/Tutorial/TutorialAnimationData.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"

const ComponentClass<TutorialAnimationData> TutorialAnimationData::registered = ComponentClass<TutorialAnimationData>("TutorialAnimationData")
    .Field("spriteMaterial", &TutorialAnimationData::spriteMaterial)
    .Field("textMaterial", &TutorialAnimationData::textMaterial);
