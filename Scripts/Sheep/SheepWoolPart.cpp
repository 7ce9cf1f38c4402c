/*
 * Registers the body part marker on top of SheepSprite, with woolPart as its own field.
 */
#include "Scripts/Sheep/SheepWoolPart.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/SpriteRenderer.h"

const ComponentClass<SheepWoolPart> SheepWoolPart::registered = ComponentClass<SheepWoolPart>("SheepWoolPart")
    .Base<SheepSprite>()
    .Field("woolPart", &SheepWoolPart::woolPart);
