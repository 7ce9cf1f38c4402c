/*
 * Runs a small polygon editor with two states: DrawSelection chooses the object that is shown,
 * DrawHelp accompanies the editing, and Reset leads back to the choice. In each frame Update turns
 * clicks into changes of mPoints and then moves the camera; DrawPolygon marks what the mouse is
 * over with the same hit tests that the clicks use. mSelectedPointId is an index into mPoints, so
 * whatever inserts or removes corners has to keep it in step.
 */
#include "ColliderEditor/ColliderCreator.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Dev/DevGui.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Graphics.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Platform/Input.h"
#include "Scripts/General/ShaderID.h"

#include <algorithm>

const ComponentClass<ColliderCreator> ColliderCreator::registered = ComponentClass<ColliderCreator>("ColliderCreator");

static constexpr Color kHovered(0.6f, 0.6f, 1);

void ColliderCreator::Created()
{
    mCamera = Get<Camera>();
    mLineMaterial = new Material(ShaderID::Unlit());
    mWindowRect = { 5, 5, 300, static_cast<float>(Screen::Height() - 10) };
    for (SceneObject* root : Scenes::Roots())
        if (root->active() && root != object() && root->InChildren<SpriteRenderer>(Inactive::Include))
            TakeOver(*root);
    Time::SetScale(1);
    DevGui::OnDraw().Add(this, &ColliderCreator::DrawWindow);
    if (mCamera)
        mCamera->OnAfterRender.Add(this, &ColliderCreator::DrawPolygon);
}

void ColliderCreator::Destroyed() { Destroy(mLineMaterial); }

// Only its pictures stay.
void ColliderCreator::TakeOver(SceneObject& object)
{
    mAvailableObjects.push_back(&object);
    // At the origin and in scale one, corners set in the world are also the object's own
    // coordinates, as long as its root isn't rotated.
    object.transform()->setPosition({});
    object.transform()->setLocalScale(Vector3::one());
    for (Component* component : object.AllInChildren<Component>(Inactive::Include))
        if (!As<Transform>(component) && !As<SpriteRenderer>(component))
            Destroy(component);
    // mTarget is still empty for the first object, so that one is shown and becomes the target;
    // the later ones are hidden.
    object.setActive(!mTarget);
    if (!mTarget)
        mTarget = &object;
}

void ColliderCreator::Reset()
{
    mPoints.clear();
    mState = State::kSelectObject;
}

// ---------------------------------------------------------------- The polygon

int ColliderCreator::GetHoveredPointId(Vector2 worldPosition, float radius) const
{
    const auto found = std::find_if(mPoints.begin(), mPoints.end(), [&](Vector2 point) { return Distance(point, worldPosition) < radius; });
    return found == mPoints.end() ? -1 : static_cast<int>(found - mPoints.begin());
}

// Drops a perpendicular from the point to the line. From (0, 0) to (2, 0), the point (1, 0.05)
// gets the factor 2 / 4, the foot (1, 0) and the distance 0.05, a hit for radius 0.075; (2.05, 0)
// is its own foot but lies beyond 2.001, a miss. If both ends are equal, 0 / 0 gives a foot that
// is no number, and the comparisons make it a miss.
bool ColliderCreator::LineIntersection(Vector2 axisStart, Vector2 axisEnd, Vector2 point, float radius)
{
    // On a level or upright side both ends share a coordinate, and without a margin a rounding
    // error in the foot could turn a hit into a miss.
    static constexpr float kMargin = 0.001f;
    const Vector2 along = axisEnd - axisStart;
    const Vector2 foot = axisStart + along * (Dot(along, point - axisStart) / Dot(along, along));
    const auto isBetween = [](float value, float a, float b) {
        return value >= std::min(a, b) - kMargin && value <= std::max(a, b) + kMargin;
    };
    return Distance(point, foot) < radius && isBetween(foot.x, axisStart.x, axisEnd.x) && isBetween(foot.y, axisStart.y, axisEnd.y);
}

void ColliderCreator::LeftClick(Vector2 place)
{
    const Vector2 mouse = Input::MousePosition();
    // The mouse counts from the bottom of the screen, the window from the top: at a height of 600,
    // y = 590 becomes 10. Without this test a press on a button would also set a corner.
    if (mWindowRect.Contains({ mouse.x, static_cast<float>(Screen::Height()) - mouse.y }))
        return;
    mSelectedPointId = GetHoveredPointId(place, HOVER_RADIUS);
    if (mSelectedPointId >= 0)
        return;
    // With four corners and a hit between 1 and 2, next stops at 2 and the new corner goes before
    // the old corner 2. Without a hit it goes to the end.
    size_t next = 1;                            // before which corner it comes; the side that closes the polygon doesn't count
    while (next < mPoints.size() && !LineIntersection(mPoints[next - 1], mPoints[next], place, HOVER_RADIUS))
        ++next;
    // With no corners yet, next is still 1, past the end of the empty list, and has to become 0.
    next = std::min(next, mPoints.size());
    mPoints.insert(mPoints.begin() + static_cast<std::ptrdiff_t>(next), place);
    mSelectedPointId = static_cast<int>(next);
}

void ColliderCreator::RightClick(Vector2 place)
{
    // While a corner is held, this click just lets go of it, so nothing is erased while
    // mSelectedPointId points into the list.
    if (mSelectedPointId >= 0)
    {
        mSelectedPointId = -1;
        return;
    }
    if (mPoints.empty())
        return;
    const int hovered = GetHoveredPointId(place, HOVER_RADIUS);
    mPoints.erase(hovered >= 0 ? mPoints.begin() + hovered : mPoints.end() - 1);
}

// ---------------------------------------------------------------- The mouse

Vector3 ColliderCreator::MousePosition() const
{
    // The depth asked for is the camera's distance from the plane z = 0: 10 for a camera at z =
    // -10.
    return mCamera ? mCamera->ScreenToWorld({ Input::MousePosition(), -mCamera->transform()->position().z }) : Vector3();
}

void ColliderCreator::Update()
{
    if (!mCamera)
        return;
    const Vector3 mouse = MousePosition();
    if (mState == State::kCreateCollider)
    {
        if (Input::ButtonUp(0))
            mSelectedPointId = -1;
        if (Input::ButtonDown(0))
            LeftClick(mouse);
        if (Input::ButtonDown(1))
            RightClick(mouse);
        if (Input::Button(0) && mSelectedPointId >= 0)
            mPoints[static_cast<size_t>(mSelectedPointId)] = mouse;
    }
    MoveCamera(mouse);
    // Measured again because the camera may have moved. If the mouse goes from 1 to 3, the camera
    // shifts by -2 and the pointer is over 1 again; keeping 3 would push the camera back by 2 in
    // the next frame.
    mLastMousePosWorld = MousePosition();
}

void ColliderCreator::MoveCamera(Vector3 mouse)
{
    static constexpr float kNotch = 0.1f;
    static constexpr float kSmallest = 0.1f;
    const float wheel = Input::Axis("Mouse ScrollWheel");
    const float step = 10 * Time::DeltaTime();
    if (wheel <= -kNotch)
        mCamera->setSize(mCamera->size() + step);
    else if (wheel >= kNotch)
        mCamera->setSize(std::max(mCamera->size() - step, kSmallest));
    if (Input::Button(2))
        mCamera->transform()->Translate(mLastMousePosWorld - mouse);
}

// ---------------------------------------------------------------- Drawing

void ColliderCreator::DrawPoint(Vector2 point, float halfSide, Color color) const
{
    const Vector2 side(halfSide, 0);
    const Vector2 up(0, halfSide);
    Graphics::DrawQuad({ point - side - up, point - side + up, point + side + up, point + side - up }, color, *mLineMaterial);
}

void ColliderCreator::DrawPolygon()
{
    const Vector2 mouse = MousePosition();
    const int hovered = GetHoveredPointId(mouse, HOVER_RADIUS);
    // Follows the size of the view, so lines look equally thick at each zoom.
    const float width = 3 * mCamera->size() / static_cast<float>(Screen::Height());         // one and a half pixels
    for (size_t i = 1; i < mPoints.size(); ++i)
    {
        // A corner in reach takes precedence over the sides, as it does in LeftClick.
        const bool isHovered = hovered < 0 && LineIntersection(mPoints[i - 1], mPoints[i], mouse, HOVER_RADIUS);
        Graphics::DrawLine(mPoints[i - 1], mPoints[i], width, isHovered ? kHovered : Color::white(), *mLineMaterial);
    }
    // Never highlighted, yet a click on it works: the new corner is appended, which puts it
    // between the last and the first.
    if (mPoints.size() > 2)
        Graphics::DrawLine(mPoints.back(), mPoints.front(), width, Color::gray(), *mLineMaterial);
    for (size_t i = 0; i < mPoints.size(); ++i)
        DrawPoint(mPoints[i], i + 1 == mPoints.size() ? 0.02f : 0.01f, static_cast<int>(i) == hovered ? kHovered : Color::white());
}

void ColliderCreator::DrawWindow()
{
    if (mState == State::kSelectObject)
        DevGui::Window(0, "Select an Object:", mWindowRect, DevGui::Drag::kTitle, [this] { DrawSelection(); });
    else
        DevGui::Window(0, (mTarget ? mTarget->name() : "") + ":", mWindowRect, DevGui::Drag::kNowhere, [this] { DrawHelp(); });
}

void ColliderCreator::DrawSelection()
{
    static constexpr float kRow = 25;
    DevGui::Space(5);
    for (const Ref<SceneObject>& object : mAvailableObjects)
    {
        if (!object)
            continue;
        DevGui::setTint(object == mTarget ? Color(0.6f, 1, 0.6f) : Color(0.8f, 0.8f, 0.8f, 0.8f));
        if (!DevGui::Button(object->name(), kRow))
            continue;
        if (mTarget)
            mTarget->setActive(false);
        mTarget = object;
        mTarget->setActive(true);
    }
    // The tint would otherwise stay on what is drawn after the list.
    DevGui::setTint(Color::white());
    if (DevGui::ButtonAt({ 10, mWindowRect.height - 35, mWindowRect.width - 20, kRow }, "Create Collider"))
        mState = State::kCreateCollider;
}

void ColliderCreator::DrawHelp()
{
    DevGui::Space(5);
    DevGui::Label("Use the left mouse button to create and rearrange points:\n\n"
                  "- click on free spot:\t new point\n- click on point:\t\t\t move point\n- click on line:\t\t\t new point on the line\n\n"
                  "Use the right mouse button to remove points:\n\n"
                  "- click on free spot:\t remove last point\n- click on point:\t\t\t remove clicked point\n\n"
                  "Use the scroll-wheel to move camera:\n\n"
                  "- scroll scroll-wheel:\t zoom in/out\n- press scroll-wheel:\t move camera\n\n");
    const Rect save(10, mWindowRect.height - 65, mWindowRect.width - 20, 25);
    if (mPoints.size() < 3)
        DevGui::BoxAt(save, "Save Collider");
    else if (DevGui::ButtonAt(save, "Save Collider"))
        Reset();
    if (DevGui::ButtonAt({ save.x, mWindowRect.height - 35, save.width, save.height }, "Back Without Saving"))
        Reset();
}

// ---------------------------------------------------------------- Meshes as text

std::string ColliderCreator::MeshToString(const MeshFilter& mf)
{
    std::string text = Format("g {0}\n", mf.name());
    const Mesh* mesh = mf.sharedMesh();
    if (!mesh)
        return text;
    // Mirrors x. Subtracting from zero gives a plain 0 where a minus sign would give a negative
    // zero.
    for (const Vector3& v : mesh->vertices)
        text += Format("v {0} {1} {2}\n", 0 - v.x, v.y, v.z);
    text += "\n";
    for (const Vector3& n : mesh->normals)
        text += Format("vn {0} {1} {2}\n", n.x, n.y, n.z);
    text += "\n";
    for (const Vector2& uv : mesh->uv)
        text += Format("vt {0} {1}\n", uv.x, uv.y);

    const auto* renderer = mf.Get<MeshRenderer>();
    const Material* material = renderer ? renderer->sharedMaterial() : nullptr;
    const std::string name = material ? material->name() : "";
    text += Format("\nusemtl {0}\nusemap {0}\n", name);
    // The format counts from 1, the mesh from 0: the corners 0, 1, 2 become "f 1/1/1 2/2/2 3/3/3".
    // One number serves position, texture and normal alike.
    const std::vector<int>& corners = mesh->triangles;
    for (size_t i = 0; i + 2 < corners.size(); i += 3)
        text += Format("f {0}/{0}/{0} {1}/{1}/{1} {2}/{2}/{2}\n", corners[i] + 1, corners[i + 1] + 1, corners[i + 2] + 1);
    return text;
}
