/*
 * Does what all renderers have in common: bounds in the world, the sorting layer, the choice of
 * material, and entering the render queue while switched on. A renderer uses the default material,
 * one shared with others, or an own one. Own copies made here are remembered in mCopy and
 * destroyed with the renderer; a material handed to setMaterial is not.
 */
#include "Engine/Graphics/Renderer.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Time.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/RenderQueue.h"

#include <strings.h>

#include <cmath>

const ComponentClass<Renderer> Renderer::registered = ComponentClass<Renderer>("Renderer")
    .Field("material", &Renderer::mMaterial)
    .Field("sortingLayer", &Renderer::mSortingLayerName)
    .Field("sortingOrder", &Renderer::mSortingOrder);

// From the back to the front.
static const std::string kSortingLayers[] = { "Default", "Clouds" };

Bounds Renderer::bounds() const
{
    const Bounds local = localBounds();
    const Matrix4& m = transform()->localToWorld();
    // The absolute values add up how far each turned side reaches along one world axis. A square
    // with extents of 1, turned by 45 degrees, gets 0.707 + 0.707 = 1.414.
    const auto extent = [&](int row) {
        return static_cast<float>(std::abs(m.m[row][0]) * local.extents.x + std::abs(m.m[row][1]) * local.extents.y + std::abs(m.m[row][2]) * local.extents.z);
    };
    return Bounds(m.Point(local.center), Vector3(extent(0), extent(1), extent(2)) * 2);
}

// The frame before counts, too, as this one may not be drawn yet: seen in frame 9, it's visible in
// 10 but not in 11.
bool Renderer::visible() const { return mLastSeenFrame >= Time::Frame() - 1; }

const std::string& Renderer::sortingLayer() const { return kSortingLayers[mSortingLayer]; }

// Upper and lower case don't matter. An empty or unknown name ends up in layer 0, the latter with
// a warning.
void Renderer::setSortingLayer(const std::string& name)
{
    mSortingLayerName = name;
    mSortingLayer = 0;
    if (name.empty())
        return;
    for (const std::string& layer : kSortingLayers)
        if (strcasecmp(layer.c_str(), name.c_str()) == 0)
        {
            mSortingLayer = static_cast<int>(&layer - kSortingLayers);
            return;
        }
    LogWarning("There is no sorting layer '" + name + "'.");
}

Renderer::~Renderer() { Destroy(mCopy); }

// A copy of a renderer with an own material gets its own one, too: the other ends with the original.
void Renderer::FieldsSet()
{
    // Data sets only the name; the number that sorting uses has to be found from it.
    setSortingLayer(std::string(mSortingLayerName));
    if (mMaterial && mMaterial->mEndsWithRenderer)
        MakeOwn(mMaterial);
}

Material* Renderer::defaultMaterial() const
{
    static Ref<Material> material;
    if (!material)
        material = new Material;
    return material;
}

Material* Renderer::sharedMaterial() const { return mMaterial ? mMaterial.get() : defaultMaterial(); }

void Renderer::setSharedMaterial(Material* material)
{
    mMaterial = material;
    mOwnMaterial = false;
}

Material* Renderer::material()
{
    // Only the first call copies, until setSharedMaterial makes the next one copy again.
    if (!mOwnMaterial || !mMaterial)
        MakeOwn(sharedMaterial());
    return mMaterial;
}

void Renderer::MakeOwn(const Material* like)
{
    // Clones before the old copy is destroyed, because that copy may be the very material to
    // clone.
    Material* copy = like->Clone();
    copy->mEndsWithRenderer = true;
    Destroy(mCopy);
    mCopy = copy;
    setMaterial(copy);
}

void Renderer::setMaterial(Material* material)
{
    mMaterial = material;
    mOwnMaterial = true;
}

void Renderer::SwitchedOn() { RenderQueue::Enter(*this); }
void Renderer::SwitchedOff() { RenderQueue::Leave(*this); }
