/*
 * Keeps a box for each switched-on collider in a flat grid of cells, so that searches needn't try
 * them all. Changes are only noted when they happen: Changed queues a collider, moved transforms
 * are gathered elsewhere, and BringUpToDate places them all before the next search. Place skips
 * what its stamp shows to be current and marks the rest with the running round. TakeMoved closes
 * that round and names what moved; HasMoved and Partners refer to the closed round, so they have
 * to be asked before anything searches again.
 */
#include "Engine/Physics/ColliderGrid.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/FlatGrid.h"
#include "Engine/Physics/Layers.h"
#include "Engine/Physics/MeshCollider.h"

#include <utility>

namespace
{
constexpr float kCellSize = 2;                          // about two sheep
constexpr int kCellsPerSide = 64;
constexpr size_t kUsuallyFound = 16;                    // by a ray, at most

struct Entry
{
    Collider* collider = nullptr;
    Bounds bounds;
    FlatGrid::Area area;
    // The transform's stamp for which the box holds. Changed sets it to 0, which counts on no
    // transform ever having that stamp.
    uint64_t stamp = 0;
    // Mutable, as Once marks entries that it otherwise only reads.
    mutable int lastSearch = 0;
    int movedIn = 0;                                    // the last round in which anything about it changed
    bool wasTrigger = false;
    Ref<Body> body;

    void FindBody();
    ColliderGrid::Part part() const { return { collider, body ? body->object() : nullptr, bounds }; }
};

struct State
{
    FlatGrid grid{ kCellSize, kCellsPerSide };
    std::vector<Entry> entries;
    std::vector<int> free;                              // places in 'entries'
    std::vector<Collider*> changed;                     // shape or place not yet in the grid
    std::vector<MeshCollider*> meshes;                  // their vertices may change in place
    uint64_t meshChanges = 0;                           // that were looked at
    int searches = 0;
    int round = 1;                                      // from one TakeMoved to the next
};

State& Grid()
{
    static State state;
    return state;
}

// Whether the ray comes through the box; also from inside.
bool Passes(const Ray& ray, float length, const Bounds& bounds)
{
    constexpr float kMargin = 0.001f;                   // flat boxes, and rays along a side
    float enter = 0;
    float leave = length;
    const auto narrow = [&](float origin, float direction, float center, float extent) {
        const float start = origin - center;
        const float width = extent + kMargin;
        if (std::abs(direction) < 1e-9f)
            return std::abs(start) <= width;
        // From 0 in direction 1 to a center at 5 with extent 1: the middle is at 5 and half is
        // 1.001, so the ray is inside from 3.999 to 6.001. The axes share 'enter' and 'leave', so
        // only a stretch common to all three passes.
        const float toMiddle = -start / direction;
        const float half = width / std::abs(direction);
        enter = std::max(enter, toMiddle - half);
        leave = std::min(leave, toMiddle + half);
        return enter <= leave;
    };
    return narrow(ray.origin.x, ray.direction.x, bounds.center.x, bounds.extents.x) &&
           narrow(ray.origin.y, ray.direction.y, bounds.center.y, bounds.extents.y) &&
           narrow(ray.origin.z, ray.direction.z, bounds.center.z, bounds.extents.z);
}

// Names each thing once that the grid names.
template <class Take> auto Once(Take take)
{
    State& state = Grid();
    // A box across several cells may be named by each; the mark of this search lets only the first
    // through. Counting starts at 1, so the 0 of a fresh entry never matches.
    const int search = ++state.searches;
    return [&state, search, take](int index) {
        const Entry& entry = state.entries[static_cast<size_t>(index)];
        if (std::exchange(entry.lastSearch, search) != search)
            take(entry);
    };
}

// Takes those whose layer and box fit.
template <class Fits> auto Collect(std::vector<Collider*>& found, uint32_t mask, Fits fits)
{
    return Once([&found, mask, fits](const Entry& entry) {
        // The layer is read at each search, so changing it needs no word to the grid.
        if ((Layers::MaskOf(entry.collider->object()->layer()) & mask) && fits(entry.bounds))
            found.push_back(entry.collider);
    });
}

// Few of the things that move come to another body.
void Entry::FindBody()
{
    // A stamp of 0 may mean that a body came or went, so even one that still fits is looked up
    // again.
    if (stamp == 0 || !body || !collider->object()->IsBelow(body->object()))
        body = collider->body();
}
}

void ColliderGrid::Add(Collider& collider)
{
    State& state = Grid();
    if (state.free.empty())
    {
        // A new place goes through the free list too, so the rest is the same for both cases.
        // Growing may move the entries: hold no reference to one across Add.
        state.free.push_back(static_cast<int>(state.entries.size()));
        state.entries.emplace_back();
    }
    collider.mGridIndex = state.free.back();
    state.free.pop_back();
    state.entries[static_cast<size_t>(collider.mGridIndex)] = { &collider };
    if (auto* mesh = As<MeshCollider>(&collider))
        state.meshes.push_back(mesh);
    // PlaceBelow goes down only into watched children, so an unwatched collider would be missed
    // when its parent moves.
    collider.transform()->Watch();
    Changed(collider);
}

void ColliderGrid::Remove(Collider& collider)
{
    State& state = Grid();
    Entry& entry = state.entries[static_cast<size_t>(collider.mGridIndex)];
    // Needs the old area, so it comes before the entry is cleared.
    state.grid.Remove(collider.mGridIndex, entry.area);
    entry = {};
    state.free.push_back(collider.mGridIndex);
    collider.mGridIndex = -1;
    // No note of it may stay, or BringUpToDate would place a collider that has no index.
    std::erase(state.changed, &collider);
    std::erase(state.meshes, &collider);
}

void ColliderGrid::Changed(Collider& collider)
{
    if (collider.mGridIndex < 0)
        return;
    State& state = Grid();
    state.entries[static_cast<size_t>(collider.mGridIndex)].stamp = 0;
    // It may stand here twice; the second Place finds the stamp current and returns.
    state.changed.push_back(&collider);
}

void ColliderGrid::Place(Collider& collider)
{
    State& state = Grid();
    Entry& entry = state.entries[static_cast<size_t>(collider.mGridIndex)];
    const uint64_t stamp = collider.transform()->stamp();
    if (entry.stamp == stamp)
        return;
    // Has to come before the new stamp is set, since FindBody takes 0 as the call to look again.
    entry.FindBody();
    entry.stamp = stamp;
    entry.movedIn = state.round;
    entry.bounds = collider.WorldBounds();
    const FlatGrid::Area area = state.grid.AreaOf(entry.bounds);
    // A short move within the same cells changes the box alone.
    if (area == entry.area)
        return;
    state.grid.Remove(collider.mGridIndex, entry.area);
    state.grid.Add(collider.mGridIndex, area);
    entry.area = area;
}

void ColliderGrid::PlaceBelow(const SceneObject& object)
{
    for (Component* component : object.components())
        if (auto* collider = As<Collider>(component); collider && collider->mGridIndex >= 0)
            Place(*collider);
    for (int i = 0; i < object.childCount(); ++i)
        if (object.Child(i)->transform()->isWatched())
            PlaceBelow(*object.Child(i));
}

void ColliderGrid::BringUpToDate()
{
    State& state = Grid();
    for (const Ref<Transform>& transform : Transform::TakeMoved())
        if (transform)
        {
            transform->Watch();                         // it may have come below another parent
            PlaceBelow(*transform->object());
        }
    // One counter serves all meshes: while it stands still, no mesh collider needs asking.
    if (std::exchange(state.meshChanges, Mesh::changes()) != Mesh::changes())
        for (MeshCollider* mesh : state.meshes)
            if (mesh->MeshChanged())
                Changed(*mesh);
    // Last, because the meshes above add to this queue. Those already placed by a move are passed
    // over by their stamp.
    for (Collider* collider : std::exchange(state.changed, {}))
        Place(*collider);
}

std::vector<Collider*> ColliderGrid::Along(const Ray& ray, float length, uint32_t mask)
{
    BringUpToDate();
    std::vector<Collider*> found;
    found.reserve(kUsuallyFound);
    Grid().grid.Along(ray, length, Collect(found, mask, [&](const Bounds& bounds) { return Passes(ray, length, bounds); }));
    return found;
}

std::vector<Collider*> ColliderGrid::Near(const Bounds& bounds, uint32_t mask)
{
    BringUpToDate();
    std::vector<Collider*> found;
    const FlatGrid& grid = Grid().grid;
    grid.Near(grid.AreaOf(bounds), Collect(found, mask, [&](const Bounds& other) { return bounds.Intersects(other); }));
    return found;
}

const std::vector<ColliderGrid::Part>& ColliderGrid::TakeMoved()
{
    static std::vector<Part> moved;                     // keeps its memory from frame to frame
    BringUpToDate();
    State& state = Grid();
    // In round 7 Place marks with 7, also during searches in between. This takes the 7s and opens
    // round 8, and HasMoved then compares with 8 - 1.
    const int round = state.round++;
    moved.clear();
    for (Entry& entry : state.entries)
    {
        if (!entry.collider)
            continue;
        // setTrigger tells nobody, so a switch is found here by comparing, and counts as a move.
        if (std::exchange(entry.wasTrigger, entry.collider->trigger()) != entry.collider->trigger())
            entry.movedIn = round;
        if (entry.movedIn == round)
            moved.push_back(entry.part());
    }
    return moved;
}

bool ColliderGrid::HasMoved(const Collider& collider)
{
    const State& state = Grid();
    return state.entries[static_cast<size_t>(collider.mGridIndex)].movedIn == state.round - 1;
}

void ColliderGrid::Partners(const Part& moved, std::vector<Part>& found)
{
    found.clear();
    const State& state = Grid();
    const int index = moved.collider->mGridIndex;
    // Of two that have moved the one with a body looks for the other; where both have one, the one that stands first.
    const auto mayMeet = [&](const Entry& entry) {
        // One that hasn't moved does no looking of its own, so a body on either side is enough.
        if (entry.movedIn != state.round - 1)
            return moved.body || entry.body;
        // With bodies on both, place 3 finds 5, but 5 doesn't find 3. Nor does a collider find
        // itself: its index isn't below its own, and a body that it has is there on both sides.
        return moved.body && (index < entry.collider->mGridIndex || !entry.body);
    };
    state.grid.Near(state.grid.AreaOf(moved.bounds), Once([&](const Entry& entry) {
        if (mayMeet(entry) && moved.bounds.Intersects(entry.bounds))
            found.push_back(entry.part());
    }));
}

void ColliderGrid::BodyChanged(const SceneObject& object)
{
    // Inactive ones come along too; Changed passes over those without a place in the grid.
    for (Collider* collider : object.AllInChildren<Collider>(Inactive::Include))
        Changed(*collider);
}
