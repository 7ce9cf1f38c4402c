// The half of Helper that measures: screens, colliders, texts.
#include "Scripts/General/Helper.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Physics/CapsuleCollider.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Physics/SphereCollider.h"
#include "Engine/Platform/Input.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Constant.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/Fingertip.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Localization/BitmapManager.h"

#include <algorithm>
#include <cctype>
#include <limits>
#include <sys/utsname.h>

// ---------------------------------------------------------------- Screen and world

Vector3 Helper::GetWorldPositionForScreenPosition(Vector2 screenPosition)
{
    // Upper limit for the depth, which also serves for rays that run level or upwards.
    constexpr float farthest = 25;
    const Camera* camera = Camera::Game();
    // Without a camera the answer is the origin, which a caller can't tell from a real hit there.
    if (!camera)
        return {};
    // The ray comes down to height 0 after -height / direction.y lengths, and direction.z turns
    // that into depth. From height 10 with direction (0, -0.6, 0.8) this is 0.8 * -10 / -0.6 =
    // 13.3. A flatter ray, (0, -0.2, 0.98), would give 49 and is cut to 25.
    const Vector3 direction = camera->ScreenRay(screenPosition).direction;
    // A ray that doesn't go down never meets the ground.
    const float depth = direction.y < 0 ? std::min(direction.z * -camera->transform()->position().y / direction.y, farthest) : farthest;
    return camera->ScreenToWorld({ screenPosition, depth });
}

Vector3 Helper::ProjectScreenToWorldPositionWithFixedZ(Vector2 screenPosition, float z)
{
    const Camera* camera = Camera::Game();
    if (!camera)
        return {};
    const Ray ray = camera->ScreenRay(screenPosition);
    // Number of ray lengths to the plane: from z = -10 with direction.z = 0.5, the plane z = 0 is
    // 20 lengths away. The ray must not run parallel to the plane, as the divisor is 0 then; a
    // negative result lies behind the camera.
    return ray.GetPoint((z - ray.origin.z) / ray.direction.z);
}

Vector3 Helper::ProjectScreenToWorldPositionWithFixedY(Vector2 screenPosition, float y)
{
    const Camera* camera = Camera::Game();
    if (!camera)
        return {};
    const Ray ray = camera->ScreenRay(screenPosition);
    // The same for a level plane: here the ray must not be horizontal.
    return ray.GetPoint((y - ray.origin.y) / ray.direction.y);
}

bool Helper::IsPointOnScreen(Vector2 screenPoint)
{
    // Both borders count: on a screen 1080 wide, x = 0 and x = 1080 are both on it.
    return screenPoint.x >= 0 && screenPoint.x <= static_cast<float>(Screen::Width()) && screenPoint.y >= 0
        && screenPoint.y <= static_cast<float>(Screen::Height());
}

bool Helper::CheckIfScreenpositionIsOnCollider(const Collider& collider, Vector2 p)
{
    const auto [bottom, top] = Fingertip::BoxOf(collider);
    // Strict comparisons, unlike IsPointOnScreen: a point on the border is outside, and a box
    // without width or height contains nothing.
    return bottom.x < p.x && p.x < top.x && bottom.y < p.y && p.y < top.y;
}

bool Helper::GetTouchByFingerId(int fingerId, Touch& touch)
{
    const std::vector<Touch>& touches = Input::Touches();
    const auto found = std::find_if(touches.begin(), touches.end(), [&](const Touch& one) { return one.fingerId == fingerId; });
    // Written in either case, so nothing from an earlier touch survives a failed search.
    touch = found == touches.end() ? Touch() : *found;
    return found != touches.end();
}

std::array<Vector3, 4> Helper::CalculateCursorWorldPositionForInputHandler(InputHandler& inputHandler, const Camera& uiCamera)
{
    // Distance from the interface camera. All four corners get the same one, whatever their depth
    // in the scene, and so lie on one plane.
    constexpr float depth = 1.005f;
    const Camera* camera = inputHandler.GetCameraForCursorHighlights();
    if (!camera)
        return {};
    const Vector3 half = inputHandler.colliderSize() / 2;
    const Vector3 center = inputHandler.transform()->position() + inputHandler.averageColliderCenter();
    // Goes from the world through the game's camera to the screen, and from there through the
    // interface camera back into a world position. Height and depth change together: the upper
    // corners are the far top edge of the box, the lower ones its near bottom edge.
    const auto corner = [&](float right, float up) {
        const Vector3 seen = camera->WorldToScreen(center + Vector3(right * half.x, up * half.y, up * half.z));
        return uiCamera.ScreenToWorld({ seen.x, seen.y, depth });
    };
    // Upright: the upper corners stand above the lower ones.
    const Vector3 lowerRight = corner(1, -1);
    const Vector3 lowerLeft = corner(-1, -1);
    const Vector3 upperRight = corner(1, 1);
    const Vector3 upperLeft = corner(-1, 1);
    // Perspective would draw the far upper edge narrower. Taking x from the lower corners
    // straightens the frame: with the lower right at x = 2 and the upper right at 1.8, both end at
    // 2.
    return { Vector3(lowerRight.x, upperRight.y, upperRight.z), Vector3(lowerLeft.x, upperLeft.y, upperLeft.z), lowerRight, lowerLeft };
}

// ---------------------------------------------------------------- Colliders

namespace
{
bool CountsForTouches(const Collider& collider, bool isAlone)
{
    const int layer = collider.object()->layer();
    // An interface collider counts only if it is the sole one in the list. The list's length
    // decides, so a disabled collider beside it is enough to exclude it.
    return collider.enabled() && layer != LayerID::ColorZone && (isAlone || layer != LayerID::UI) && collider.name() != "WorldCollider";
}

Vector3 TouchExtents(const Collider& collider)
{
    Vector3 extents = collider.bounds().extents;
    // Bounds with next to no width are replaced by the shape's radius, for spheres and capsules
    // and in x only; other shapes keep what they have.
    if (extents.x > 0.01f)
        return extents;
    if (const SphereCollider* sphere = As<SphereCollider>(&collider))
        extents.x = sphere->radius();
    else if (const CapsuleCollider* capsule = As<CapsuleCollider>(&collider))
        extents.x = capsule->radius();
    return extents;
}
}

bool Helper::CalculateCombinedBoundsForColliders(const std::vector<Collider*>& colliders, Vector3 objectPosition, Vector3& minBounds,
    Vector3& maxBounds, Vector3& avgCenter)
{
    if (colliders.empty())
        return false;
    // From here on avgCenter is overwritten even if no collider counts and the result is false;
    // for an empty list it stays untouched.
    avgCenter = {};
    // An inside-out box: the first collider that counts replaces both corners, without a special
    // case.
    Vector3 min = Vector3::one() * std::numeric_limits<float>::max();
    Vector3 max = -min;
    int count = 0;
    for (const Collider* collider : colliders)
    {
        if (!CountsForTouches(*collider, colliders.size() == 1))
            continue;
        const Vector3 extents = TouchExtents(*collider);
        const Vector3 center = collider->bounds().center - objectPosition;
        min = Min(min, center - extents);
        max = Max(max, center + extents);
        avgCenter += center;
        ++count;
    }
    if (count == 0)
        return false;
    // The mean of the centers, not the middle of the box. Centers at x = 0, 0 and 3 with extents
    // of 1 give a box from -1 to 4, whose middle is 1.5, but an average of 1.
    avgCenter /= static_cast<float>(count);
    minBounds = min;
    maxBounds = max;
    return true;
}

namespace
{
// Moves a footprint that reaches into the target from in front or behind just inside it; false when it doesn't.
bool FitDepth(const Bounds& target, float extent, float& z)
{
    // For a target from z = 0 to 4 and an extent of 1, z = -0.5 reaches in and becomes 0.05,
    // whereas z = -2 ends at -1 and misses. A z already between front and back stays.
    constexpr float inside = 0.05f;
    const float front = target.min().z;
    const float back = target.max().z;
    if (z < front)
    {
        if (z + extent < front)
            return false;
        z = front + inside;
    }
    if (z > back)
    {
        if (z - extent > back)
            return false;
        z = back - inside;
    }
    return true;
}

// Down onto the target; what lies lower than 'least' doesn't count.
Vector3 RestingPoint(const Collider& target, Vector3 from, Vector3 least)
{
    Hit hit;
    // Starts 2 above the point, so that a surface somewhat higher than the footprint is still met
    // from above. On a miss the caller's 'least' comes back unchanged.
    if (!target.Ray({ from + Vector3::up() * 2, Vector3::down() }, 100, hit))
        return least;
    return { hit.point.x, std::max(hit.point.y, least.y), hit.point.z };
}
}

bool Helper::GetHighestCollisionPoint(const Collider& targetCollider, Vector3 center, Vector3 extents, Vector3& obstaclePosition)
{
    const Bounds bounds = targetCollider.bounds();
    // Changes only this method's copy of center; the rays below need a z at which they can meet
    // the target.
    if (!FitDepth(bounds, extents.z, center.z))
        return false;

    // From the side, just under the top: a box is hit here, and its top is the answer.
    const float top = bounds.max().y - 0.001f;
    // The ray starts at the footprint's outer edge, on the side away from the target's middle, and
    // runs inwards across the full width.
    const float side = center.x > targetCollider.transform()->position().x ? 1.f : -1.f;
    const Vector3 start(center.x + side * extents.x, top, center.z);
    Vector3 result;
    if (Hit hit; targetCollider.Ray({ start, Vector3::left() * side }, 2 * extents.x, hit))
        result = { hit.point.x, std::max(top, obstaclePosition.y), hit.point.z };
    else
    {
        // The side ray misses where the shape is rounded or the footprint lies over the target, so
        // both edges are probed from above. The second probe takes the first one's answer as its
        // 'least', which keeps the greater height.
        result = RestingPoint(targetCollider, center + Vector3::right() * extents.x, obstaclePosition);
        result = RestingPoint(targetCollider, center + Vector3::left() * extents.x, result);
    }
    // An exact comparison works because std::max hands the old height through unchanged. With the
    // old height at 2 and a top at 1.5, y stays 2 and nothing is lifted.
    if (result.y == obstaclePosition.y)
        return false;
    obstaclePosition = result;
    return true;
}

bool Helper::CheckSphereOnGround(Vector2 screenPos, Vector3& worldPos, float radius, uint32_t terrainLayer, uint32_t sphereIgnoreLayer)
{
    worldPos = {};
    const Camera* camera = Camera::Game();
    Hit hit;
    if (!camera || !Physics::Ray(camera->ScreenRay(screenPos), 100, ~terrainLayer, hit))
        return false;
    // Set before the sphere is tested: false can also mean a hit with nothing near, and worldPos
    // holds that hit then. Without a hit it is zero.
    worldPos = hit.point;
    return Physics::AnyInSphere(hit.point, radius, sphereIgnoreLayer);
}

bool Helper::CheckEllipse(Vector3 ellipseCenter, Vector2 ellipseRadius, Vector3 point)
{
    const float x = (point.x - ellipseCenter.x) / ellipseRadius.x;
    const float z = (point.z - ellipseCenter.z) / ellipseRadius.y;
    // Distances are measured in radii, and ellipseRadius.y belongs to z. With radii (2, 1), the
    // point (1, 5, 0.5) from the center gives 0.25 + 0.25 and is inside; its height doesn't
    // matter. Neither radius may be 0.
    return x * x + z * z <= 1;
}

Vector3 Helper::GetGlobalScaleForTransform(const Transform& transform)
{
    Vector3 scale = transform.localScale();
    // Multiplies component by component up to the root: 0.5 under 2 under 3 gives 3. Rotations
    // between the levels don't enter into it.
    for (const Transform* parent = transform.parent(); parent; parent = parent->parent())
        scale = Multiply(scale, parent->localScale());
    return scale;
}

// ---------------------------------------------------------------- Texts

TextBox* Helper::CreateText(SceneObject& root, Material* material, const std::string& text)
{
    TextBox* box = root.Add<TextBox>();
    box->setText(text);
    box->setWidth(100);
    box->setColor(Constant::Color::white);
    box->setAlignment(TextBox::Alignment::kCenter);
    box->setAnchorX(TextBox::AnchorX::kCenter);
    box->setAnchorY(TextBox::AnchorY::kMiddle);
    BitmapManager::SetupMaterial(box, material, false);
    return box;
}

static TextBox* CopyBehind(const TextBox& root, Material* material, const std::string& ending, Vector3 offset)
{
    // The copy becomes a sibling of the text, not its child: it follows their common parent, but
    // not later moves of the text alone.
    SceneObject* copy = Copy(root.object(), root.object()->parent());
    copy->setName(root.name() + ending);
    copy->transform()->setPosition(root.transform()->position() + offset);
    TextBox* box = copy->Get<TextBox>();
    BitmapManager::SetupMaterial(box, material, true);
    box->setFont(root.font());                          // whatever letters go with the material: it has to fit
    return box;
}

TextBox* Helper::CreateTextBackground(TextBox& root, Material* material, float shift)
{
    // Half as far back as the shadow's 0.02, which gives the order text, background, shadow.
    TextBox* background = CopyBehind(root, material, "_Background", { 0, 0, 0.01f });
    if (shift != 0)
        background->material()->Set(ShaderID::Offset, shift);
    return background;
}

TextBox* Helper::CreateTextShadow(TextBox& root, Material* material, Vector2 offset, float shift, std::optional<Color> color)
{
    TextBox* shadow = CopyBehind(root, material, "_Shadow", { offset, 0.02f });
    if (color)
    {
        // Fill and outline get the same color, so the shadow is a single flat shape.
        shadow->material()->Set(ShaderID::MainColor, *color);
        shadow->material()->Set(ShaderID::OutlineColor, *color);
    }
    if (shift != 0)
        shadow->material()->Set(ShaderID::Offset, shift);
    return shadow;
}

// ---------------------------------------------------------------- Surroundings

Transform* Helper::GetSoundRoot()
{
    static Ref<SceneObject> soundRoot;
    // Created on first use, and again if the former object has ended, since the Ref tests empty
    // then.
    if (!soundRoot)
        soundRoot = SceneObject::Create("SoundRoot");
    return soundRoot->transform();
}

float Helper::iOSVersion()
{
    utsname system{};
    // The structure is zeroed beforehand: should the call fail, the description has no digits and
    // the result is -1.
    uname(&system);
    const std::string description = std::string(system.sysname) + " " + system.release;
    const auto isDigit = [](unsigned char c) { return std::isdigit(c) != 0; };
    const auto first = std::find_if(description.begin(), description.end(), isDigit);
    // Ends at the first character that isn't a digit: "Darwin 21.6.0" gives 21. Without any digit
    // both ends of the range coincide and the text is empty.
    const std::string digits(first, std::find_if_not(first, description.end(), isDigit));
    return digits.empty() ? -1 : Numbers::ReadFloat(digits).value_or(-1);
}
