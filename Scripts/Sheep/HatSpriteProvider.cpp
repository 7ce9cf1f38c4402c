/*
 * Turns the list of hats into a map from hat, layer and age to sprites, and hands out the sprites
 * of one hat as three layers. Initialize fills the map as soon as the asset's fields are set, and
 * both getters read it through Find. Writing and reading share GetIndex, so the keys always agree.
 * The layers are references into the map: they mustn't be kept across another Initialize, which
 * clears it.
 */
#include "Scripts/Sheep/HatSpriteProvider.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/Sheep/Hats.h"

using Hat = HatSpriteProvider::Hat;
using HatData = HatSpriteProvider::HatData;
using HatLayout = HatSpriteProvider::HatLayout;

static const EnumNames<Hat> hatNames(HatMembers);

static const RecordClass<HatData> viewRecord = RecordClass<HatData>("HatSpriteProvider.HatData")
    .Field("front", &HatData::spriteFront)
    .Field("middle", &HatData::spriteMiddle)
    .Field("back", &HatData::spriteBack);

static const RecordClass<HatSpriteProvider::HatSpriteData> hatRecord = RecordClass<HatSpriteProvider::HatSpriteData>("HatSpriteProvider.HatSpriteData")
    .Field("hat", &HatSpriteProvider::HatSpriteData::hat)
    .Field("down", &HatSpriteProvider::HatSpriteData::orientationDown)
    .Field("up", &HatSpriteProvider::HatSpriteData::orientationUp)
    .Field("camera", &HatSpriteProvider::HatSpriteData::orientationCamera)
    .Field("downBaby", &HatSpriteProvider::HatSpriteData::orientationDownBaby)
    .Field("cameraBaby", &HatSpriteProvider::HatSpriteData::orientationCameraBaby);

const AssetClass<HatSpriteProvider> HatSpriteProvider::registered = AssetClass<HatSpriteProvider>("HatSpriteProvider")
    .Field("hatData", &HatSpriteProvider::hatData);

// Handed out by reference for whatever is absent, so it has to outlive every caller.
static const HatSpriteProvider::HatSprites nothing;

int HatSpriteProvider::GetIndex(Hat hat, HatLayout layout, bool isBaby)
{
    // Kept apart by hundreds for the hat, 50 for a grown sheep and the units for the layer: the
    // front of hat 1 is 151 on a sheep and 101 on a lamb. Layers must stay below 50.
    return static_cast<int>(hat) * 100 + static_cast<int>(layout) + (isBaby ? 0 : 50);
}

void HatSpriteProvider::Initialize()
{
    // Pointers to members let one loop pick the same layer out of each view.
    static constexpr std::pair<HatLayout, Ref<Sprite> HatData::*> layers[] = {
        { HatLayout::kLayoutFront, &HatData::spriteFront },
        { HatLayout::kLayoutMiddle, &HatData::spriteMiddle },
        { HatLayout::kLayoutBack, &HatData::spriteBack },
    };
    using enum HatSpriteAnimationData::HatOrientation;
    // Drops hats that are no longer in hatData. If a hat is listed twice, the later entry wins.
    sHats.clear();
    for (const HatSpriteData& data : hatData)
        for (const auto& [layout, sprite] : layers)
        {
            sHats[GetIndex(data.hat, layout, false)] = { { kDown, data.orientationDown.*sprite },
                { kUp, data.orientationUp.*sprite }, { kFront, data.orientationCamera.*sprite } };
            // Lambs get no middle layer, and their view from behind is an explicit null.
            if (layout != HatLayout::kLayoutMiddle)
                sHats[GetIndex(data.hat, layout, true)] = { { kDown, data.orientationDownBaby.*sprite }, { kUp, nullptr },
                    { kFront, data.orientationCameraBaby.*sprite } };
        }
}

HatSpriteProvider::Layers HatSpriteProvider::GetHatSprites(Hat hat) const
{
    return { Find(hat, HatLayout::kLayoutFront, false), Find(hat, HatLayout::kLayoutMiddle, false), Find(hat, HatLayout::kLayoutBack, false) };
}

HatSpriteProvider::Layers HatSpriteProvider::GetBabyHatSprites(Hat hat) const
{
    // The middle doesn't go through Find, which would log a missing hat each time.
    return { Find(hat, HatLayout::kLayoutFront, true), nothing, Find(hat, HatLayout::kLayoutBack, true) };
}

const HatSpriteProvider::HatSprites& HatSpriteProvider::Find(Hat hat, HatLayout layout, bool isBaby) const
{
    // Uses find because operator[] would insert an empty entry, and can't be called on a const
    // map.
    const auto found = sHats.find(GetIndex(hat, layout, isBaby));
    if (found != sHats.end())
        return found->second;
    Extensions::Log(*this, true, "There are no pictures of {0}", NameOf(hat));
    return nothing;
}
