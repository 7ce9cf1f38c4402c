// Where a prop that is being placed comes to stand, and whether it can.
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"

#include "Engine/Core/RefList.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlacementDisplay.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/Items/ConsumablesSpawnManager.h"
#include "Scripts/Items/ItemCollider.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/ColorZones/ColorizableObject.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/HandleDekoGrass.h"
#include "Scripts/World/PlaceableObjectData.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

#include <algorithm>
#include <cmath>

// Turns a point on the screen into a place in the pasture, puts the prop there and works out
// whether it may stay. InputUpdate passes the result of GetTargetPosition to MoveTo, which sets
// the position and then has UpdateSpot and CheckCollisions judge it. Their verdict goes into
// mCanBeUsed and to mDisplay, and the plants below the prop are kept in mConsumablesInRange. While
// nobody holds the prop, AfterUpdate sends it down the same path through StayClearOfShop.
// MoveConsumablesAway uses up the list and leaves it empty.
static constexpr float kBorder = 1;                     // that stays free at the sides and at the back

Vector3 PlaceablePropInputHandler::GetTargetPosition(Vector2 screenPosition)
{
    const Camera* camera = Camera::Game();
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    if (!camera || !world)
        return transform()->position();
    const Ray ray = camera->ScreenRay({ std::clamp(screenPosition.x, 0.f, static_cast<float>(Screen::Width())),
        std::clamp(screenPosition.y, 5.f, static_cast<float>(Screen::Height())) });
    // The y of worldMin and worldMax is depth in the world, so it is compared with z.
    const float back = world->worldMax.y - kBorder;
    Hit hit;
    Vector3 target;
    // A hit counts only in front of the back line. Otherwise the ray is cut with the upright plane
    // z = back: with back = 19, origin.z = -10 and direction.z = 0.5 it is followed for 58 units.
    // So a finger above the terrain slides the prop along the back.
    if (Physics::Ray(ray, 100, Layers::Mask({ "Terrain" }), hit) && hit.point.z < back)
        target = hit.point;
    else
        target = ray.origin + ray.direction * ((back - ray.origin.z) / ray.direction.z);
    if (mObjectData->clampInPastureBounds)
        target.x = std::clamp(target.x, world->worldMin.x + kBorder, world->worldMax.x - kBorder);
    if (mObjectData->clampHeight)
        target.z = std::min(target.z, world->worldMax.y);
    target.z = std::max(target.z, world->worldMin.y);
    return ClampInScreenBounds(target, true, true);
}

void PlaceablePropInputHandler::InputUpdate(Vector2 screenPosition, std::optional<Vector2> movement)
{
    Vector3 target = GetTargetPosition(screenPosition);
    // Callers that pass no movement, such as StayClearOfShop, get the x that was worked out.
    if (movement && std::abs(movement->x) < 0.01f)
        target.x = transform()->position().x;           // straight to the front or to the back
    MoveTo(target);
    if (mScrollCamera)
        ApplyCameraScrolling(screenPosition, mInputStart, true, true);
}

// With clampHeight the prop is pinned to the ground. Without it the prop may hover but not sink:
// over ground at 0.5 a target at 2 stays, and one at 0.2 rises to 0.5. The position must be set
// before the steps after it, which read it from the transform.
void PlaceablePropInputHandler::MoveTo(Vector3 target)
{
    WorldGenerator* ground = GlobalGameObjects::WorldGenerator();
    const float height = ground ? ground->GetGroundHeight(target) : 0;
    target.y = mObjectData->clampHeight ? height : std::max(target.y, height);
    transform()->setPosition(target);
    DuckGrass();
    UpdateSpot();
    mLastScreenPosition = ScreenPosition();
    RecalculateColliderSize();
}

void PlaceablePropInputHandler::DuckGrass()
{
    if (auto* grass = Get<HandleDekoGrass>())
        grass->Follow();
}

// ---------------------------------------------------------------- What is there already

void PlaceablePropInputHandler::UpdateSpot()
{
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    const float x = transform()->position().x;
    const bool isInside = !world || (x >= world->worldMin.x + kBorder && x <= world->worldMax.x - kBorder);
    // CheckCollisions can only take mCanBeUsed away, so the starting value has to be set before it
    // runs. With both clamps GetTargetPosition has limited x already, and the sides don't count
    // here.
    mCanBeUsed = isInside || (mObjectData->clampHeight && mObjectData->clampInPastureBounds);
    const bool fits = CheckCollisions();
    mDisplay->SetFits(fits && mCanBeUsed);
    mDisplay->SetAcceptable(mCanBeUsed);
}

// Two rectangles on the ground; touching counts.
static bool Overlap(Vector3 middle, Vector2 halfSize, const Bounds& other)
{
    // The y of halfSize is depth, and height is ignored. Half sizes of 1 and 0.5 meet up to a
    // distance of 1.5, and both axes must agree.
    return std::abs(middle.x - other.center.x) <= halfSize.x + other.extents.x && std::abs(middle.z - other.center.z) <= halfSize.y + other.extents.z;
}

// The collider may belong to the consumable's own object or to another one whose ItemCollider
// points to the item. The result is null for everything else.
static Consumable* ConsumableOf(const Collider& collider)
{
    if (auto* own = collider.Get<Consumable>())
        return own;
    const auto* stand = collider.Get<ItemCollider>();
    return stand ? As<Consumable>(stand->item.get()) : nullptr;
}

static bool IsSheep(const Collider& other) { return other.object()->tag() == "Sheep"; }

// Relies on the list from the last CheckCollisions, which gets no entries for a prop without
// checkCollisions.
bool PlaceablePropInputHandler::MakesRoom(const Collider& other) const { return IsSheep(other) || Contains(mConsumablesInRange, ConsumableOf(other)); }

// Plants and puddles make room. Solid ones look as if they didn't.
bool PlaceablePropInputHandler::CheckCollisions()
{
    static const uint32_t solid = Layers::Mask({ "CollideWithSheep", "CollisionObject3D" });
    static const uint32_t mask = solid | Layers::Mask({ "Items" });
    WorldGenerator* ground = GlobalGameObjects::WorldGenerator();
    Vector3 middle = transform()->position();
    middle.y = ground ? ground->GetGroundHeight(middle) : 0;
    middle += mObjectData->offset;
    const Vector2 size = mObjectData->size;
    const Vector3 own = colliderSize() / 2;
    // The sphere only gathers candidates, and Overlap decides. As size is half the footprint, its
    // larger side is the reach: 1.5 for a size of 1.5 by 0.8. Without checkCollisions half the
    // prop's own collider is used, and 1 where that gives nothing.
    const float radius = mObjectData->checkCollisions ? std::max(size.x, size.y) : std::max(own.x, own.z);

    bool fits = true;
    std::vector<Ref<Consumable>> below;
    for (const Collider* collider : Physics::Sphere(middle, radius > 0 ? radius : 1, mask))
    {
        const SceneObject* other = collider->object();
        if (IsSheep(*collider) || other->IsBelow(object()) || !Overlap(middle, size, collider->bounds()))
            continue;
        const bool isSolid = (1u << other->layer() & solid) != 0;
        fits &= !isSolid;
        // What is no consumable blocks the spot if it is solid, and with checkCollisions even if
        // it isn't. A consumable doesn't block: a solid one clears only fits, so the icon appears
        // while the spot can still be accepted.
        Consumable* consumable = ConsumableOf(*collider);
        if (!consumable)
            mCanBeUsed &= !isSolid && !mObjectData->checkCollisions;        // a watering can is meant for seedlings
        else if (mObjectData->checkCollisions)
            below.emplace_back(consumable);
    }
    // Both loops compare with the list of the last move, so a plant that stays below isn't
    // recoloured. The old list must therefore last until they are done.
    for (Consumable* consumable : below)
        if (!Contains(mConsumablesInRange, consumable))
            Darken(*consumable, true);
    for (Consumable* consumable : mConsumablesInRange)
        if (consumable && !Contains(below, consumable))
            Darken(*consumable, false);
    mConsumablesInRange = std::move(below);
    return fits;
}

void PlaceablePropInputHandler::Darken(Consumable& consumable, bool dark)
{
    for (ColorizableObject* picture : consumable.object()->AllInChildren<ColorizableObject>())
    {
        picture->SetShadow(object(), dark ? Color::white() * 0.5f : Color::white(), dark ? 1.f : 0.f);
        picture->UpdateColor(true);
    }
}

void PlaceablePropInputHandler::ReleaseConsumables()
{
    // The list is empty before the loop starts, so a second call finds nothing to do.
    for (Consumable* consumable : std::exchange(mConsumablesInRange, {}))
        if (consumable)
            Darken(*consumable, false);
}

// ---------------------------------------------------------------- Making room

static const ConsumableSpawnData* KindOf(const Consumable& plant, const ConsumablesSpawnManager& manager)
{
    // The order decides, as one plant can have several of these factors. With no poison, food 5,
    // no love and mood 2 it is a clover, unless its pool type is grass. Without food, and neither
    // mushroom nor herb, it has no kind.
    if (plant.poisonFactor > 0)
        return &manager.mushrooms;
    if (plant.poisonFactor < 0 && plant.healthFactor > 0)
        return &manager.herbs;
    if (plant.foodFactor <= 0)
        return nullptr;
    if (plant.loveFactor > 0)
        return &manager.flowers;
    // Grass cheers sheep up, too, but stays what it is.
    using enum ObjectPool::ObjectType;
    const bool isClover = plant.poolType == kConsumableClover || (plant.poolType != kConsumableGrass && plant.moodFactor > 0);
    return isClover ? &manager.clovers : &manager.grass;
}

// Where the prop stands now they can't: another one of their kind comes up close by.
void PlaceablePropInputHandler::MoveConsumablesAway()
{
    ConsumablesSpawnManager* manager = GlobalGameObjects::ConsumablesSpawnManager();
    // ReleaseConsumables empties the list, hence the copy. It runs before the pooling so that no
    // plant goes back still darkened.
    const std::vector<Ref<Consumable>> below = mConsumablesInRange;
    ReleaseConsumables();
    for (Consumable* consumable : below)
    {
        if (!consumable)
            continue;
        // The new plant needs the old one's position, so it is spawned before the old one is
        // pooled. Without a kind or a manager the old one goes without a successor.
        if (const ConsumableSpawnData* kind = manager ? KindOf(*consumable, *manager) : nullptr)
            manager->SpawnAtClosePosition(*kind, consumable->transform()->position(), false);
        ObjectPool::GetInstance().TryToPoolObject(consumable->object(), true);
    }
}

// ---------------------------------------------------------------- While nobody holds it

void PlaceablePropInputHandler::AfterUpdate()
{
    if (mIsOver)
        return;
    // The prop moves first, because the display and the shadows are placed by where it stands.
    if (!HasUserInput())
        StayClearOfShop();
    mDisplay->Update();
    for (ShadowMeshGenerator* shadow : object()->AllInChildren<ShadowMeshGenerator>())
        shadow->UpdatePosition();
}

// The prop stays on its spot when the view moves, but the shop's panel and the edge of the screen push it along.
void PlaceablePropInputHandler::StayClearOfShop()
{
    const Camera* camera = Camera::Game();
    if (!camera)
        return;
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    const float panel = shop ? shop->GetCurrentWidth() : 0;
    const Vector3 position = transform()->position();
    const Vector2 seen = ScreenPosition();
    // Half the prop's width in pixels, measured at its present distance from the camera.
    const float halfWidth = camera->WorldToScreen(position + Vector3::right() * mObjectData->size.x).x - seen.x;
    const bool movedRight = seen.x > mLastScreenPosition.x;
    // With a panel of 300, a half width of 80 and the prop seen at 350, its left side is at 270,
    // so it is sent to 380.
    if (seen.x - halfWidth < panel)
        InputUpdate({ panel + halfWidth, mLastScreenPosition.y });
    else if (movedRight && seen.x + halfWidth > static_cast<float>(Screen::Width()))
        InputUpdate(mLastScreenPosition);
    else if (ClampInScreenBounds(position, true, true) != position)
        InputUpdate(seen);
    else
        MoveTo(position);
}
