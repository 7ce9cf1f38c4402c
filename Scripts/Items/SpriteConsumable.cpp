/*
 * Shows what is left of a consumable by changing the sprite of a tagged object, and gives the
 * MeshCollider a mesh cut from the same sprite. UpdateVisual does the work, at the start and
 * whenever it's called later: it finds the parts, lets FindNewLook choose from the ranges and
 * takes the fitting mesh from ShapeOf. These meshes are kept in one cache for all objects of this
 * type.
 */
#include "Scripts/Items/SpriteConsumable.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/MeshCollider.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"

#include <unordered_map>

static const RecordClass<SpriteConsumable::SpriteRange> rangeRecord = RecordClass<SpriteConsumable::SpriteRange>("SpriteRange")
    .Field("availiableSprites", &SpriteConsumable::SpriteRange::availiableSprites)
    .Field("minValue", &SpriteConsumable::SpriteRange::minValue)
    .Field("maxValue", &SpriteConsumable::SpriteRange::maxValue);

const ComponentClass<SpriteConsumable> SpriteConsumable::registered = ComponentClass<SpriteConsumable>("SpriteConsumable")
    .Base<SaveableConsumable>()
    .Field("range", &SpriteConsumable::range);

namespace
{
struct Shape
{
    Ref<const Sprite> sprite;
    Ref<Mesh> mesh;
};

// Shared by all that show the same picture, and gone after it.
Mesh* ShapeOf(const Sprite* sprite)
{
    static std::unordered_map<int, Shape> shapes;
    if (!sprite)
        return nullptr;
    // An entry whose mesh is gone counts as unknown and is replaced below.
    if (const auto known = shapes.find(sprite->id()); known != shapes.end() && known->second.mesh)
        return known->second.mesh;
    // Cleaning up happens only when a new mesh is needed. The cache owns its meshes, so each is
    // destroyed before its entry is dropped.
    std::erase_if(shapes, [](const auto& entry) {
        if (!entry.second.sprite)
            Destroy(entry.second.mesh);
        return !entry.second.sprite;
    });
    Mesh* shape = new Mesh(sprite->name());
    shapes[sprite->id()] = { sprite, shape };
    shape->vertices.assign(sprite->vertices().begin(), sprite->vertices().end());
    shape->triangles.assign(sprite->triangles().begin(), sprite->triangles().end());
    // The bounds depend on the vertices, so they come after the copying.
    shape->RecalculateBounds();
    return shape;
}
}

void SpriteConsumable::Start() { UpdateVisual(); }

// Looks only for what is still missing, so it can run on every update. The bounce is optional;
// without renderer or collider the result is false and the picture stays as it is.
bool SpriteConsumable::FindParts()
{
    if (!mBounceOnTap)
        mBounceOnTap = Get<BounceOnTap>();
    if (!mRenderer)
        if (const SceneObject* main = object()->FindTagged("SpriteConsumableMain"))
            mRenderer = main->Get<SpriteRenderer>();
    if (!mRenderer)
        Extensions::Log(*this, true, "No SpriteRenderer found, that is tagged with \"SpriteConsumableMain\".");
    else if (!mCollider && !(mCollider = InChildren<MeshCollider>()))
        Extensions::Log(*this, true, "No MeshCollider found.");
    return mRenderer && mCollider;
}

void SpriteConsumable::UpdateVisual()
{
    if (!FindParts())
        return;
    if (range.empty())
        return Extensions::Log(*this, true, "Can not update Sprites for \"{0}\"", ConsumableTypeName());

    const Ref<Sprite> next = FindNewLook(range, &SpriteRange::availiableSprites, currentSprite);
    if (!next)
        return;
    // Has to be read before currentSprite is set. The first picture appears without a bounce,
    // later changes come with one.
    const bool isNew = !currentSprite;
    currentSprite = next;
    mRenderer->setSprite(currentSprite);
    mCollider->setMesh(ShapeOf(currentSprite));
    if (mBounceOnTap && !isNew)
        mBounceOnTap->TriggerBounce(false);
}
