/*
 * Combines the renderers' own colours with the shade and light that fall on the object. Sources
 * report through SetShadow and SetLight, which keep one entry per source and merge them into a
 * shadow colour, a light colour and an intensity. Nothing of that is seen until UpdateColor puts
 * it on the renderers. Own colours are gathered by Init, and UpdateColorTypes lets grass and stone
 * follow the current environment.
 */
#include "Scripts/World/ColorZones/ColorizableObject.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/World/ColorZones/ColorizeManager.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

#include <algorithm>

const ComponentClass<ColorizableObject> ColorizableObject::registered = ComponentClass<ColorizableObject>("ColorizableObject")
    .Interface<IPoolable>()
    .Field("root", &ColorizableObject::root)
    .Field("receiveShadows", &ColorizableObject::receiveShadows)
    .Field("receiveLight", &ColorizableObject::receiveLight);

void ColorizableObject::Init()
{
    if (mInitialized)
        return;
    mInitialized = true;
    UpdateColorTypes(true);
}

void ColorizableObject::OnActivated()
{
    // Neutral values: white leaves a colour as it is when multiplied, black when added.
    mShadowColor = Color::white();
    mLightColor = Color::black();
}

void ColorizableObject::OnDeactivated()
{
    OnActivated();
    mLightIntensity = 1;
    mShadowSources.clear();
    mLightSources.clear();
    // Comes last, so the renderers are drawn with the neutral values and carry no old shade into
    // their next use.
    UpdateColor(true);
}

// ---------------------------------------------------------------- The own colours

void ColorizableObject::CollectRenderers()
{
    mCollected = true;
    mRenderer.clear();
    if (!root)
        root = object();
    for (SpriteRenderer* renderer : root->AllInChildren<SpriteRenderer>(Inactive::Include))
        mRenderer.push_back({ renderer });
}

static ColorizableObject::ColorizeType TypeOf(const Sprite& sprite, const ColorizeManager& manager)
{
    using Type = ColorizableObject::ColorizeType;
    // Grass is asked first, so a sprite that counts as both is grass.
    if (manager.IsGrass(sprite))
        return Type::kColorizeGrass;
    return manager.IsStone(sprite) ? Type::kColorizeStone : Type::kColorizeDefault;
}

void ColorizableObject::UpdateColorTypes(bool forceUpdate)
{
    // Own colours are read from the renderers only when these are collected. Later the renderers
    // show tinted colours, and reading those back would make the shade part of the own colour.
    const bool store = forceUpdate || !mCollected;
    if (store)
        CollectRenderers();
    const ColorizeManager* manager = GlobalGameObjects::ColorizeManager();
    EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    for (Part& part : mRenderer)
    {
        if (!part.renderer)
            continue;
        const Sprite* sprite = part.renderer->sprite();
        // The type is settled once; without a sprite or a manager it stays open and is tried again
        // on the next call.
        if (sprite && manager && part.type == ColorizeType::kColorizeUndefined)
            part.type = TypeOf(*sprite, *manager);
        const bool isGrass = part.type == ColorizeType::kColorizeGrass;
        if (isGrass || part.type == ColorizeType::kColorizeStone)
        {
            if (environments)
            {
                const EnvironmentData& environment = environments->GetCurrentEnvironmentData();
                // Written without light and shade, which come back with the next UpdateColor.
                part.renderer->setColor(isGrass ? environment.grassColor : environment.stoneColor);
            }
            part.color = part.renderer->color();
        }
        else if (store)
            part.color = part.renderer->color();
    }
}

void ColorizableObject::UpdateDefaultColorForRenderer(SpriteRenderer* renderer, Color color)
{
    // Changes just the stored colour; the renderer follows with the next UpdateColor.
    for (Part& part : mRenderer)
        if (part.renderer == renderer)
            part.color = color;
}

void ColorizableObject::SetRendererToDefaultColor()
{
    for (const Part& part : mRenderer)
        if (part.renderer)
            part.renderer->setColor(part.color);
}

// ---------------------------------------------------------------- Light and shade

// Takes in what all sources do. A source that calls again after a shadow came in this frame looks no further than its
// own entry.
template <class Take>
void ColorizableObject::Update(std::vector<ColorSource>& sources, const ColorSource& source, bool keep, Take take) const
{
    // Has to come before the search, as erasing would invalidate the iterator to the own entry.
    std::erase_if(sources, [](const ColorSource& entry) { return !entry.gameObject; });
    const bool stopAtOwn = mLastShadow == Time::Frame();
    const auto own = std::ranges::find(sources, source.gameObject, &ColorSource::gameObject);
    // The caller's old entry is left out on both sides; its new values are taken in below, if it
    // is to be kept.
    std::for_each(sources.begin(), own, take);
    const bool isKnown = own != sources.end();
    if (isKnown && !stopAtOwn)
        std::for_each(own + 1, sources.end(), take);
    if (keep)
    {
        take(source);
        // Replaced in place, so the order of the sources, on which the early stop depends, does
        // not change.
        if (isKnown)
            *own = source;
        else
            sources.push_back(source);
    }
    else if (isKnown)
        sources.erase(own);
}

void ColorizableObject::SetShadow(SceneObject* source, Color color, float intensity)
{
    // Starts from white and takes the darkest of each channel, so overlapping shadows do not add
    // up: (0.5, 0.8, 1) and (0.7, 0.6, 1) give (0.5, 0.6, 1). An intensity of 0.001 or less
    // removes the source.
    mShadowColor = Color::white();
    Update(mShadowSources, { source, color, intensity }, intensity > 0.001f, [this](const ColorSource& entry) {
        mShadowColor = { std::min(mShadowColor.r, entry.color.r), std::min(mShadowColor.g, entry.color.g), std::min(mShadowColor.b, entry.color.b) };
    });
    // Set after Update, or the first shadow of a frame would already stop at its own entry.
    mLastShadow = Time::Frame();
}

void ColorizableObject::SetLight(SceneObject* source, Color color, float intensity)
{
    // The reverse of shadows: from black, the brightest of each channel wins, and the lowest
    // intensity. Here an intensity near 1 means no influence, so from 0.999 on the source is
    // dropped.
    mLightColor = Color::black();
    mLightIntensity = 1;
    Update(mLightSources, { source, color, intensity }, intensity < 0.999f, [this](const ColorSource& entry) {
        mLightColor = { std::max(mLightColor.r, entry.color.r), std::max(mLightColor.g, entry.color.g), std::max(mLightColor.b, entry.color.b) };
        mLightIntensity = std::min(mLightIntensity, entry.intensity);
    });
}

bool ColorizableObject::RequiresUpdate()
{
    // Several zones may ask in one frame. The first call uses up the flag and the old position, so
    // the others get its stored answer.
    if (mLastUpdateCheck == Time::Frame())
        return mRequiresUpdate;
    mLastUpdateCheck = Time::Frame();
    const Vector3 position = transform()->position();
    mRequiresUpdate = mForceUpdate || !(position == mLastPosition);
    mForceUpdate = false;
    mLastPosition = position;
    return mRequiresUpdate;
}

// A channel of 0.8 under a shadow of 0.5 and a light of 0.1 becomes 0.8 * 0.5 + 0.1 = 0.5.
Color ColorizableObject::Tinted(Color color) const { return (color * mShadowColor + mLightColor).WithAlpha(mLightIntensity); }

void ColorizableObject::UpdateColor(bool)
{
    const Color tint = Tint();
    // Works from the stored colour, not the one on show, so repeated calls do not darken it
    // further.
    for (const Part& part : mRenderer)
        if (part.renderer)
            part.renderer->setColor(tint * part.color);
}
