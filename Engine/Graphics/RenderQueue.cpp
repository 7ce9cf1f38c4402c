/*
 * Keeps the list of renderers that are switched on and draws them for one camera at a time. Render
 * collects what the camera sees, tells it, sorts it and draws it, in that order; the steps pass
 * their result on in gSeen, so one Render has to end before the next begins. Each renderer knows
 * its index in the list, which lets it enter and leave without a search. Boxes and the answers of
 * the view test are kept between frames and only worked out again when a thing or the view has
 * changed.
 */
#include "Engine/Graphics/RenderQueue.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/DrawBatches.h"
#include "Engine/Graphics/Graphics.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Renderer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>

namespace
{
// In double: the parts of one thing lie 1e-7 apart.
struct Place
{
    double x;
    double y;
    double z;
};

double Dot(const Place& a, const Place& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
Place Row(const Matrix4& m, int row) { return { m.m[row][0], m.m[row][1], m.m[row][2] }; }
Place Column(const Matrix4& m, int column) { return { m.m[0][column], m.m[1][column], m.m[2][column] }; }

Place PointOf(const Matrix4& m, Vector3 local)
{
    const Place p{ local.x, local.y, local.z };
    return { Dot(Row(m, 0), p) + m.m[0][3], Dot(Row(m, 1), p) + m.m[1][3], Dot(Row(m, 2), p) + m.m[2][3] };
}

Place Times(const Place& place, float factor) { return { place.x * factor, place.y * factor, place.z * factor }; }

// What a renderer takes up in the world: the middle, and from there to its sides.
struct Box
{
    // The sides are half edges and turn with the thing, so the box needn't be aligned with the
    // world's axes.
    Place center;
    Place sides[3];
};

// What lies on the inner side of all six planes is seen.
class Frustum
{
public:
    explicit Frustum(const Matrix4& viewProjection)
    {
        for (int side = 0; side < 6; ++side)
        {
            // A point is in view when its clip x, y and z all lie between -w and w. Each plane is
            // the matrix's last row plus or minus one of the first three: side 3 is w - y >= 0.
            // The normals don't have length 1, which doesn't matter, as distance and reach are
            // stretched alike.
            const double sign = side % 2 == 0 ? 1 : -1;
            const auto part = [&](int column) { return viewProjection.m[3][column] + sign * viewProjection.m[side / 2][column]; };
            mPlanes[static_cast<size_t>(side)] = { { part(0), part(1), part(2) }, part(3) };
        }
    }

    bool Sees(const Box& box) const
    {
        return std::all_of(mPlanes.begin(), mPlanes.end(), [&](const Plane& plane) {
            const double distance = Dot(plane.normal, box.center) + plane.offset;
            const auto reach = [&] { return std::abs(Dot(plane.normal, box.sides[0])) + std::abs(Dot(plane.normal, box.sides[1])) + std::abs(Dot(plane.normal, box.sides[2])); };
            // The reach is how far the box extends along the normal, and is only worked out when
            // the middle lies outside. At a distance of -3, a reach of 5 still counts as seen and
            // one of 2 doesn't. A box near a corner may pass all six tests without being in view;
            // it's then drawn for nothing, but none that is in view gets lost.
            return distance >= 0 || distance >= -reach();
        });
    }

private:
    struct Plane
    {
        Place normal;
        double offset;
    };
    std::array<Plane, 6> mPlanes;
};

struct Item
{
    Renderer* renderer;
    uint64_t group;                             // layer, order and queue
    double distance;
    int id;

    // Smaller groups first, then the farther ones, then the lower id. The id settles ties, since
    // std::sort may swap equals and things at the same distance would flicker.
    bool operator<(const Item& other) const
    {
        if (group != other.group)
            return group < other.group;
        if (distance != other.distance)
            return distance > other.distance;
        return id < other.id;
    }
};

uint64_t GroupOf(int layer, int order, int queue)
{
    constexpr int kMiddle = 1 << 23;            // orders and queues may be negative
    // Shifts numbers to start at 0, so that negative ones sort first: order -1 becomes 8,388,607
    // and order 0 becomes 8,388,608. The clamp keeps each within its 24 bits, or a huge order
    // would spill into the layer.
    const auto part = [](int number) { return static_cast<uint64_t>(std::clamp(number + kMiddle, 0, 2 * kMiddle - 1)); };
    return static_cast<uint64_t>(layer) << 48 | part(order) << 24 | part(queue);
}

// Cameras mostly stand still, too. The last few views are known by a number, for as long as somebody looks that way.
class Views
{
public:
    static constexpr size_t kKept = 4;

    size_t PlaceOf(const Matrix4& viewProjection)
    {
        // Compares bytes, so the slightest move of a camera makes a new view. A number of 0 marks
        // a slot that was never filled.
        for (size_t i = 0; i < kKept; ++i)
            if (mNumbers[i] != 0 && std::memcmp(&mMatrices[i], &viewProjection, sizeof(Matrix4)) == 0)
                return i;
        // Slots are replaced in turn, whether or not they're still in use. Five still views drawn
        // one after another would push each other out and be tested anew each time.
        mOldest = (mOldest + 1) % kKept;
        mMatrices[mOldest] = viewProjection;
        // Numbers begin at 1, because entries store them with a sign and 0 has none.
        mNumbers[mOldest] = ++mCount;
        return mOldest;
    }
    int NumberAt(size_t place) const { return mNumbers[place]; }

private:
    std::array<Matrix4, kKept> mMatrices;
    std::array<int, kKept> mNumbers = {};
    size_t mOldest = 0;
    int mCount = 0;
};

// Most things stand still: their boxes are kept, and whether a still camera saw them.
class Entry
{
public:
    explicit Entry(Renderer& renderer) : mRenderer(&renderer) {}
    Renderer* renderer() const { return mRenderer; }

    const Box& box()
    {
        const Transform& transform = *mRenderer->transform();
        const Bounds bounds = mRenderer->localBounds();
        const uint64_t stamp = transform.stamp();
        // The local bounds are compared as well, since they can change while the transform stands
        // still. Old answers belong to the old box, so they're cleared with it.
        if (stamp != mStamp || std::memcmp(&bounds, &mBounds, sizeof(Bounds)) != 0)
        {
            mStamp = stamp;
            mBounds = bounds;
            mTested = {};
            const Matrix4& toWorld = transform.localToWorld();
            mBox = { PointOf(toWorld, bounds.center), { Times(Column(toWorld, 0), bounds.extents.x), Times(Column(toWorld, 1), bounds.extents.y), Times(Column(toWorld, 2), bounds.extents.z) } };
        }
        return mBox;
    }

    bool IsIn(const Frustum& frustum, size_t place, int number)
    {
        // Has to come first, as it clears the answers when the thing has moved.
        const Box& now = box();
        // A slot holds the view's number, positive if seen and negative if not. With view 7 in it,
        // 7 or -7 answers at once; when view 11 takes over the slot, neither matches and the box
        // is tested again.
        if (std::abs(mTested[place]) != number)
            mTested[place] = frustum.Sees(now) ? number : -number;
        return mTested[place] > 0;
    }

private:
    Renderer* mRenderer;
    std::array<int, Views::kKept> mTested = {}; // the number of the view; negative: not in it
    uint64_t mStamp = 0;
    Bounds mBounds;
    Box mBox = {};
};

std::vector<Entry> gRenderers;
std::vector<Item> gSeen;                        // keeps its memory from frame to frame
}

void RenderQueue::Enter(Renderer& renderer)
{
    renderer.mPlace = static_cast<int>(gRenderers.size());
    gRenderers.emplace_back(renderer);
}

void RenderQueue::Leave(Renderer& renderer)
{
    Entry& place = gRenderers[static_cast<size_t>(renderer.mPlace)];
    // The last entry fills the gap: when number 2 of 0 to 5 leaves, number 5 becomes number 2. The
    // list's order changes, which is harmless as Sort doesn't rely on it.
    place = gRenderers.back();
    place.renderer()->mPlace = renderer.mPlace;
    // Must follow the line above: if the renderer is itself the last one, that line has just given
    // it its old index again.
    renderer.mPlace = -1;
    gRenderers.pop_back();
}

void RenderQueue::Collect(const Camera& camera)
{
    static Views views;
    const Matrix4 viewProjection = camera.projection() * camera.view();
    const Frustum frustum(viewProjection);
    const size_t place = views.PlaceOf(viewProjection);
    const int number = views.NumberAt(place);
    const int mask = camera.mask();
    gSeen.clear();
    // The mask has a bit for each object layer: a mask of 8 lets only layer 3 through. It's asked
    // first, as it costs less than the box. Sort fills in the rest of the item.
    for (Entry& entry : gRenderers)
        if ((mask >> entry.renderer()->object()->layer() & 1) != 0 && entry.IsIn(frustum, place, number))
            gSeen.push_back({ .renderer = entry.renderer() });
}

// Handlers may move things and switch them on or off.
void RenderQueue::TellSeen()
{
    // Switching renderers changes gRenderers but not gSeen, so the loop isn't disturbed. Whatever
    // a handler switches on has to wait for the next Collect.
    for (const Item& item : gSeen)
    {
        item.renderer->mLastSeenFrame = Time::Frame();
        if (item.renderer->OnWillDraw.Any())
            item.renderer->OnWillDraw();
    }
    // Sort uses mPlace as an index, so what was switched off has to go before.
    std::erase_if(gSeen, [](const Item& item) { return item.renderer->mPlace < 0; });
}

void RenderQueue::Sort(const Camera& camera)
{
    // Distance is depth along the camera's third axis, not the straight line to it. The camera's
    // position is left out, as it would shift all distances by the same amount.
    const Place axis = Column(Matrix4::TRS({}, camera.transform()->rotation(), Vector3::one()), 2);
    for (Item& item : gSeen)
    {
        const Renderer& renderer = *item.renderer;
        item.group = GroupOf(renderer.mSortingLayer, renderer.mSortingOrder, renderer.sharedMaterial()->renderQueue());
        // The box is asked for again, because a handler may have moved the thing since it was
        // collected.
        item.distance = Dot(axis, gRenderers[static_cast<size_t>(renderer.mPlace)].box().center);
        item.id = renderer.id();
    }
    std::sort(gSeen.begin(), gSeen.end());
}

void RenderQueue::Draw(Camera& camera)
{
    DrawBatches& batches = DrawBatches::Get();
    batches.Begin(camera);
    for (const Item& item : gSeen)
        item.renderer->Draw(batches, camera);
    batches.CountRenderers(static_cast<int>(gSeen.size()));
    batches.Flush();
    camera.OnAfterRender();
    batches.Flush();                            // what the handlers drew
    batches.End();
}

void RenderQueue::Render(Camera& camera)
{
    Collect(camera);
    TellSeen();
    // Even when nothing is drawn, the handlers have run and visible() is right.
    if (!Graphics::IsDrawing())
        return;
    Sort(camera);
    Draw(camera);
}
