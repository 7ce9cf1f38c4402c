/*
 * Marks a tutorial object as valid when the index of its look equals validVariation.
 */
#include "Scripts/Tutorial/TutorialObjectVariation.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Items/RandomizableObject.h"

const ComponentClass<TutorialObjectVariation> TutorialObjectVariation::registered = ComponentClass<TutorialObjectVariation>("TutorialObjectVariation")
    .Base<TutorialObject>()
    .Field("validVariation", &TutorialObjectVariation::validVariation);

void TutorialObjectVariation::Start()
{
    // Done before the base Start runs; without a RandomizableObject isValid keeps its former
    // value.
    if (const auto* look = Get<RandomizableObject>())
        isValid = look->GetIndex() == validVariation;
    TutorialObject::Start();
}
