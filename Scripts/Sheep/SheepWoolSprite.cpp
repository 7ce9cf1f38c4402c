/*
 * Registers the wool marker on top of SheepSprite, with the size and layout it belongs to as
 * fields.
 */
#include "Scripts/Sheep/SheepWoolSprite.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/SpriteRenderer.h"

const ComponentClass<SheepWoolSprite> SheepWoolSprite::registered = ComponentClass<SheepWoolSprite>("SheepWoolSprite")
    .Base<SheepSprite>()
    .Field("woolSize", &SheepWoolSprite::woolSize)
    .Field("woolLayout", &SheepWoolSprite::woolLayout);
