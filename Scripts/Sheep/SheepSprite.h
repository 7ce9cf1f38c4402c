// SheepSprite.h
// Marks every picture of a sheep.
#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Core/NamedEnum.h"

class SpriteRenderer;

class SheepSprite : public Component
{
public:
    NAMED_ENUM(SheepSpriteType,
        kDefault = 0,
        kWool = 1,                      // takes the colour of the wool
    );
    SheepSpriteType spriteType = SheepSpriteType::kDefault;

    SpriteRenderer* spriteRenderer();   // the object's

private:
    static const ComponentClass<SheepSprite> registered;

    Ref<SpriteRenderer> mSpriteRenderer;
};
