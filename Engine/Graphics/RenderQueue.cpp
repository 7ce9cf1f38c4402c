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

// What lies on the inner side of all six planes is seen.
class Frustum
{
public:
    explicit Frustum(const Matrix4& viewProjection)
    {
        for (int side = 0; side < 6; ++side)
        {
            const double sign = side % 2 == 0 ? 1 : -1;
            const auto part = [&](int column) { return viewProjection.m[3][column] + sign * viewProjection.m[side / 2][column]; };
            mPlanes[static_cast<size_t>(side)] = { { part(0), part(1), part(2) }, part(3) };
        }
    }

    bool Sees(const Matrix4& toWorld, const Bounds& bounds) const
    {
        const Place center = PointOf(toWorld, bounds.center);
        const Place axes[] = { Column(toWorld, 0), Column(toWorld, 1), Column(toWorld, 2) };
        return std::all_of(mPlanes.begin(), mPlanes.end(), [&](const Plane& plane) {
            const double reach = std::abs(Dot(plane.normal, axes[0])) * bounds.extents.x + std::abs(Dot(plane.normal, axes[1])) * bounds.extents.y +
                                 std::abs(Dot(plane.normal, axes[2])) * bounds.extents.z;
            return Dot(plane.normal, center) + plane.offset >= -reach;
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
    int layer;
    int order;
    int queue;
    int id;
    double distance;

    bool operator<(const Item& other) const
    {
        if (layer != other.layer)
            return layer < other.layer;
        if (order != other.order)
            return order < other.order;
        if (queue != other.queue)
            return queue < other.queue;
        if (distance != other.distance)
            return distance > other.distance;
        return id < other.id;
    }
};

std::vector<Renderer*> gRenderers;
std::vector<Item> gSeen;                        // keeps its memory from frame to frame
}

void RenderQueue::Enter(Renderer& renderer)
{
    renderer.mPlace = static_cast<int>(gRenderers.size());
    gRenderers.push_back(&renderer);
}

void RenderQueue::Leave(Renderer& renderer)
{
    Renderer* last = gRenderers.back();
    gRenderers[static_cast<size_t>(renderer.mPlace)] = last;
    last->mPlace = renderer.mPlace;
    renderer.mPlace = -1;
    gRenderers.pop_back();
}

void RenderQueue::Collect(const Camera& camera)
{
    const Frustum frustum(camera.projection() * camera.view());
    gSeen.clear();
    for (Renderer* renderer : gRenderers)
        if ((camera.mask() >> renderer->object()->layer() & 1) != 0 && frustum.Sees(renderer->transform()->localToWorld(), renderer->localBounds()))
            gSeen.push_back({ .renderer = renderer });
}

// Handlers may move things and switch them on or off.
void RenderQueue::TellSeen()
{
    for (const Item& item : gSeen)
    {
        item.renderer->mLastSeenFrame = Time::Frame();
        if (item.renderer->OnWillDraw.Any())
            item.renderer->OnWillDraw();
    }
    std::erase_if(gSeen, [](const Item& item) { return item.renderer->mPlace < 0; });
}

void RenderQueue::Sort(const Camera& camera)
{
    const Place axis = Column(Matrix4::TRS({}, camera.transform()->rotation(), Vector3::one()), 2);
    for (Item& item : gSeen)
    {
        const Renderer& renderer = *item.renderer;
        item.layer = renderer.mSortingLayer;
        item.order = renderer.mSortingOrder;
        item.queue = renderer.sharedMaterial()->renderQueue();
        item.id = renderer.id();
        item.distance = Dot(axis, PointOf(renderer.transform()->localToWorld(), renderer.localBounds().center));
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
    if (!Graphics::IsDrawing())
        return;
    Sort(camera);
    Draw(camera);
}
