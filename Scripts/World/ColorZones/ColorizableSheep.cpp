#include "Scripts/World/ColorZones/ColorizableSheep.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Sheep/SheepSprite.h"

const ComponentClass<ColorizableSheep> ColorizableSheep::registered = ComponentClass<ColorizableSheep>("ColorizableSheep");

void ColorizableSheep::WoolColorChanged(Color color)
{
    mWoolColor = color;
    UpdateColor(true);
}

void ColorizableSheep::UpdateColor(bool)
{
    if (mSheepSprites.empty())
        UpdateSprites();
    for (SheepSprite* sprite : mSheepSprites)
        if (sprite && sprite->spriteType == SheepSprite::SheepSpriteType::kWool)
            sprite->spriteRenderer()->setColor(mWoolColor);
}

void ColorizableSheep::UpdateSprites()
{
    mSheepSprites.clear();
    for (SheepSprite* sprite : object()->AllInChildren<SheepSprite>(Inactive::Include))
        mSheepSprites.emplace_back(sprite);
}
