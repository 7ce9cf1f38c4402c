/*
 * Keeps a list of the cameras that are switched on and converts points between world, viewport and
 * screen. Sizes come from the target texture, or from the screen when there is none, and are
 * worked out anew at each call, so nothing cached can go stale. Screen conversions go through
 * viewport ones, and those rest on the pose without scale and on half the visible size at a
 * distance. RenderTo draws one picture by swapping the target for a moment.
 */
#include "Engine/Graphics/Camera.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/PictureOrder.h"
#include "Engine/Graphics/RenderQueue.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Physics/Layers.h"

#include <algorithm>
#include <cmath>
#include <utility>

// The mask itself has no field here: data names layers, and FieldsSet makes the mask from them.
const ComponentClass<Camera> Camera::registered = ComponentClass<Camera>("Camera")
    .Field("orthographic", &Camera::mOrthographic)
    .Field("size", &Camera::mSize)
    .Field("fieldOfView", &Camera::mFieldOfView)
    .Field("nearPlane", &Camera::mNearPlane)
    .Field("farPlane", &Camera::mFarPlane)
    .Field("viewport", &Camera::mViewport)
    .Field("depth", &Camera::mDepth)
    .Field("layers", &Camera::mLayers)
    .Field("hiddenLayers", &Camera::mHiddenLayers)
    .Field("background", &Camera::mBackground)
    .Field("backgroundColor", &Camera::mBackgroundColor)
    .Field("target", &Camera::mTarget)
    .Field("usesDepth", &Camera::mUsesDepth);

static const EnumNames<Camera::Background> backgrounds(Camera::BackgroundMembers);

// In the order of switching on. Game() takes the first with the tag, so that order decides between
// several.
static std::vector<Camera*> gCameras;           // those that are switched on

void Camera::SwitchedOn() { gCameras.push_back(this); }
void Camera::SwitchedOff() { std::erase(gCameras, this); }

static uint32_t MaskOf(const std::vector<std::string>& layers)
{
    uint32_t mask = 0;
    for (const std::string& layer : layers)
        mask |= Layers::MaskOf(Layers::Number(layer));
    return mask;
}

// Layers to show win over hidden ones when both are given. With neither, the mask stays as it was,
// at first all bits.
void Camera::FieldsSet()
{
    if (!mLayers.empty())
        mMask = MaskOf(mLayers);
    else if (!mHiddenLayers.empty())
        mMask = ~MaskOf(mHiddenLayers);
}

std::vector<Camera*> Camera::All()
{
    // Sorts a copy, so gCameras keeps its order. Cameras of equal depth stay in the order they
    // were switched on.
    std::vector<Camera*> cameras = gCameras;
    std::stable_sort(cameras.begin(), cameras.end(), [](const Camera* a, const Camera* b) { return a->mDepth < b->mDepth; });
    return cameras;
}

Camera* Camera::Game()
{
    const auto found = std::find_if(gCameras.begin(), gCameras.end(), [](const Camera* camera) { return camera->object()->tag() == "MainCamera"; });
    return found == gCameras.end() ? nullptr : *found;
}

Texture* Camera::target() const { return mTarget; }

// ---------------------------------------------------------------- Sizes

static Vector2 PictureSize(const Texture* target)
{
    if (target)
        return { static_cast<float>(target->width()), static_cast<float>(target->height()) };
    return { static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()) };
}

int Camera::pixelWidth() const { return static_cast<int>(std::lround(PictureSize(mTarget).x * mViewport.width)); }
int Camera::pixelHeight() const { return static_cast<int>(std::lround(PictureSize(mTarget).y * mViewport.height)); }

// A viewport of half the width on a 1920 x 1080 screen gives 960 / 1080, about 0.89. Without
// height it's 1, which avoids a division by zero.
float Camera::aspect() const
{
    const Vector2 size = PictureSize(mTarget);
    const float height = size.y * mViewport.height;
    return height > 0 ? size.x * mViewport.width / height : 1;
}

// ---------------------------------------------------------------- Conversions

// A scaled camera sees the same.
static Matrix4 Pose(const Camera& camera)
{
    return Matrix4::TRS(camera.transform()->position(), camera.transform()->rotation(), Vector3::one());
}

Matrix4 Camera::view() const { return Pose(*this).Inverse(); }

Matrix4 Camera::projection() const
{
    if (!mOrthographic)
        return Matrix4::Perspective(mFieldOfView, aspect(), mNearPlane, mFarPlane);
    // The size is half the height: 5 with an aspect of 2 shows -10 to 10 across and -5 to 5
    // upwards.
    const double width = static_cast<double>(mSize) * aspect();
    return Matrix4::Orthographic(-width, width, -mSize, mSize, mNearPlane, mFarPlane);
}

// Half of what is seen, at that distance.
static Vector2 HalfSizeAt(const Camera& camera, float distance)
{
    // A field of view of 90 degrees sees tan(45) * 10 = 10 up and down at distance 10. An
    // orthographic camera sees the same at any distance.
    const float height = camera.orthographic() ? camera.size() : std::tan(camera.fieldOfView() * Maths::kDegreesToRadians / 2) * distance;
    return { height * camera.aspect(), height };
}

Vector3 Camera::WorldToViewport(Vector3 point) const
{
    const Vector3 seen = view().Point(point);
    const Vector2 half = HalfSizeAt(*this, seen.z);
    // With half a size of 10, a value of 5 gives 5 / 10 / 2 + 0.5 = 0.75. At distance 0 a
    // perspective camera sees no extent at all, so the middle is returned instead of dividing by
    // zero.
    const auto part = [](float value, float size) { return size == 0 ? 0.5f : value / size / 2 + 0.5f; };
    return { part(seen.x, half.x), part(seen.y, half.y), seen.z };
}

Vector3 Camera::ViewportToWorld(Vector3 point) const
{
    const Vector2 half = HalfSizeAt(*this, point.z);
    // The way back: 0.75 * 2 - 1 = 0.5, times a half size of 10 gives 5 again, before the pose
    // takes it into the world.
    return Pose(*this).Point({ (point.x * 2 - 1) * half.x, (point.y * 2 - 1) * half.y, point.z });
}

Vector3 Camera::WorldToScreen(Vector3 point) const
{
    const Vector3 part = WorldToViewport(point);
    const Vector2 size = PictureSize(mTarget);
    return { (mViewport.x + part.x * mViewport.width) * size.x, (mViewport.y + part.y * mViewport.height) * size.y, part.z };
}

Vector3 Camera::ScreenToWorld(Vector3 point) const
{
    const Vector2 size = PictureSize(mTarget);
    // A viewport without length has no inverse; its middle stands for it.
    const auto part = [](float value, float start, float length) { return length == 0 ? 0.5f : (value - start) / length; };
    return ViewportToWorld({ part(point.x / size.x, mViewport.x, mViewport.width), part(point.y / size.y, mViewport.y, mViewport.height), point.z });
}

Ray Camera::ScreenRay(Vector2 point) const
{
    const Vector3 origin = ScreenToWorld({ point.x, point.y, mNearPlane });
    if (mOrthographic)
        return { origin, transform()->forward() };
    // Two points under the same pixel, one unit of depth apart, give the direction.
    return { origin, Normalize(ScreenToWorld({ point.x, point.y, mNearPlane + 1 }) - origin) };
}

// ---------------------------------------------------------------- Pictures

void Camera::RenderTo(Texture& target)
{
    // The conversions and the aspect read mTarget, so they fit the texture while it is drawn. The
    // Ref keeps the former target until it's put back, and the former waiting state returns as
    // well, whichever it was.
    const Ref<Texture> before = std::exchange(mTarget, Ref<Texture>(&target));
    const bool waited = PictureOrder::FramesWait();
    PictureOrder::SetFramesWait(true);
    RenderQueue::Render(*this);
    PictureOrder::SetFramesWait(waited);
    mTarget = before;
}
