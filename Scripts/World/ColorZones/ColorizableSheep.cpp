/*
 * Colours the parts of a sheep and passes the warmth of nearby zones on to its needs and its flock
 * behaviour. Wool gets its own tinted colour, the other parts the default one. The list of parts
 * is gathered at first use and kept, so UpdateSprites has to run when the parts change.
 */
#include "Scripts/World/ColorZones/ColorizableSheep.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/SheepSprite.h"

const ComponentClass<ColorizableSheep> ColorizableSheep::registered = ComponentClass<ColorizableSheep>("ColorizableSheep").Base<ColorizableObject>();

void ColorizableSheep::WoolColorChanged(Color color)
{
    mWoolColor = color;
    UpdateColor(true);
}

void ColorizableSheep::UpdateSprites()
{
    mSheepSprites.clear();
    // Inactive parts are included, so that they have the right colour when they appear.
    for (SheepSprite* sprite : object()->AllInChildren<SheepSprite>(Inactive::Include))
        mSheepSprites.emplace_back(sprite);
}

void ColorizableSheep::UpdateColor(bool)
{
    if (mSheepSprites.empty())
        UpdateSprites();
    const Color skin = Tint();
    const Color wool = Tinted(mWoolColor);
    for (SheepSprite* sprite : mSheepSprites)
        if (sprite)
            sprite->spriteRenderer()->setColor(sprite->spriteType == SheepSprite::SheepSpriteType::kWool ? wool : skin);
}

void ColorizableSheep::UpdateHeat(float heatChange)
{
    const float now = Time::Now();
    // Gaps of up to half a second don't break the contact; after a longer one the time starts
    // again at 0.
    const bool wasElsewhere = now - mTimeOfLastFireContact > 0.5f;
    mTimeInFire = wasElsewhere ? 0 : mTimeInFire + Time::DeltaTime();
    mTimeOfLastFireContact = now;
    // Cooling zones run the timer as well, but only a warming one solves the need, after more than
    // a second.
    if (mTimeInFire > 1 && heatChange > 0)
        if (auto* needs = Get<SheepNeedHandler>())
            needs->OnNeedSolved(SheepNeedSolution::Solution::kFire);
    if (!mFlockSheep)
        mFlockSheep = Get<FlockSheep>();
    if (mFlockSheep)
        mFlockSheep->heat += Time::DeltaTime() * heatChange;
}
