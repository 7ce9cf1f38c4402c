/*
 * Moves a thing along the sloping cloud layer while it is held, and lets it drift and rise back to
 * the layer afterwards. InputUpdate places it where the ray through the screen point meets the
 * layer and keeps the latest movements of the press in mDragBuffer. InputEnd adds these up to
 * mForce, which Update then uses up. mHasInput keeps Update from moving it while it is held, and
 * Update also waits until Init has run.
 */
#include "Scripts/Interact/InputHandlers/InputModules/FlyingObjectModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/WorldConstraints.h"

#include <cmath>

const ComponentClass<FlyingObjectModule> FlyingObjectModule::registered = ComponentClass<FlyingObjectModule>("FlyingObjectModule")
    .Base<IInputModule>()
    .Interface<Highlightable>()
    .Interface<IResetable>();

static constexpr float kTrackedSeconds = 0.2f;
static constexpr float kLowest = 1;                             // before the pasture

void FlyingObjectModule::Start()
{
    IInputModule::Start();
    if (mHandler)
        mHandler->SetPriority(InputHandler::PRIORITY_INGAME_CLOUDS);
}

void FlyingObjectModule::Init()
{
    // InputBegin calls this as well, so the flag keeps it to a single run.
    if (std::exchange(mReady, true))
        return;
    mConstraints = GlobalGameObjects::WorldConstraints();
    mHandler = Get<InputHandler>();
    mShadow = Get<ShadowMeshGenerator>();
    mPositionZ = transform()->position().z;
}

InputHandler* FlyingObjectModule::GetHandler() const { return mHandler; }
int FlyingObjectModule::GetHighlightMask() const { return HighlightProperties::HIGHLIGHT_CLOUD; }

// It may have gone to the pool out of the player's hand.
void FlyingObjectModule::Reset()
{
    // mReady stays set, as the handler and the shadow found by Init are kept. With mAtHighestPoint
    // cleared, Update lets it rise to the layer anew.
    mAtHighestPoint = mHasInput = false;
    mInputOffset = {};
    mForce = mDelta = {};
    mDragBuffer.clear();
}

Vector2 FlyingObjectModule::ScreenPosition() const
{
    const Camera* camera = Camera::Game();
    return camera ? camera->WorldToScreen(transform()->position()) : Vector3();
}

void FlyingObjectModule::Place(Vector3 position)
{
    transform()->setPosition(position);
    if (mShadow)
        mShadow->SetDirty();
}

// ---------------------------------------------------------------- It is held

void FlyingObjectModule::InputBegin(Vector2 screenPos, bool isGamePad)
{
    Init();
    mInputTimer = 0;
    if (!isGamePad)
        mInputOffset = ScreenPosition() - screenPos;
    mInputStart = screenPos;
    mHasInput = true;
    mDragBuffer.clear();
    mDragTimer = 0;
    mForce = mDelta = {};
}

// Where the ray through that point meets the layer; at the pasture's ends it slides along them.
static Vector3 PointOnLayer(const Ray& ray, const WorldConstraints& world, Vector3 otherwise)
{
    const float slope = ray.direction.y / ray.direction.z;
    const float gradient = world.GetCloudLayerGradient();
    if (slope == gradient)
        return otherwise;
    // Solves for the depth at which ray and layer have the same height. With a ray from height 5
    // at depth -10, a slope of 0.5, a base of 8 and a gradient of 0.1, the ray has height 10 at
    // depth 0, and (8 - 10) / (0.5 - 0.1) gives -5; both are 7.5 high there. A ray parallel to the
    // layer has no such depth and leaves the thing where it is.
    const float depth = Clamp((world.GetCloudLayerBase() - (ray.origin.y - ray.origin.z * slope)) / (slope - gradient), world.worldMin.y, world.worldMax.y);
    Vector3 point = ray.origin + ray.direction * ((depth - ray.origin.z) / ray.direction.z);
    // At the far end the ray would run on above the layer, so the height comes from the layer. At
    // the near end it follows the ray down, but not below kLowest.
    if (depth >= world.worldMax.y)
        point.y = world.GetCloudLayerHeight(depth);
    if (depth <= world.worldMin.y)
        point.y = std::max(point.y, kLowest);
    return point;
}

void FlyingObjectModule::InputUpdate(Vector2 screenPosition, Vector2 delta)
{
    mInputTimer += Time::DeltaTime();
    const Camera* camera = Camera::Game();
    if (!camera || !mConstraints || !mHandler)
        return;
    const Vector3 point = PointOnLayer(camera->ScreenRay(screenPosition), *mConstraints, transform()->position());
    const Vector3 before = transform()->position();
    Place(mHandler->ClampInScreenBounds(point, true, true));
    mDelta = transform()->position() - before;
    mPositionZ = transform()->position().z;

    mDragBuffer.emplace_back(delta, Time::DeltaTime(), false);
    // Drops the oldest movements until the rest covers at most kTrackedSeconds: with frames of
    // 0.06 seconds the fourth makes 0.24, and one is dropped to leave 0.18.
    for (mDragTimer += Time::DeltaTime(); mDragTimer > kTrackedSeconds && !mDragBuffer.empty(); mDragBuffer.pop_front())
        mDragTimer -= mDragBuffer.front().deltaTime;
    // The offset is taken off again, as mInputStart is the finger's own position too.
    mHandler->ApplyCameraScrolling(screenPosition - mInputOffset, mInputStart, false, false);
}

void FlyingObjectModule::InputEnd()
{
    mAtHighestPoint = mHasInput = false;
    mInputOffset = {};
    mForce = mDelta = {};
    // Just the last moments count, so a finger that rests before it lets go gives no push.
    for (const TrackDelta& delta : mDragBuffer)
        mForce += delta.worldDelta;
    mDragBuffer.clear();
}

// ---------------------------------------------------------------- It is free

void FlyingObjectModule::Update()
{
    if (mHasInput || !mReady || !mConstraints || (mForce.x == 0 && mAtHighestPoint))
        return;
    Vector3 position = transform()->position();
    position.x += mForce.x * Time::DeltaTime() * DRAG_FORCE_MODIFIER;
    // Loses 4 percent in a frame of 0.02 seconds. The limit of 1 keeps a very long frame from
    // turning the direction round, and the cut to zero below ends a drift that would otherwise
    // keep shrinking and hold Update busy.
    mForce.x *= 1 - std::min(2 * Time::DeltaTime(), 1.f);
    if (std::abs(mForce.x) < 0.001f)
        mForce.x = 0;
    if (!mAtHighestPoint)
        Rise(position);
    Place(position);
}

// The nearer to the layer, the slower.
void FlyingObjectModule::Rise(Vector3& position)
{
    const float height = mConstraints->GetCloudLayerHeight(position.z);
    const float gap = height - position.y;
    mPositionZ = position.z;
    // The factor is 1.5 from a gap of 1 upwards, 0.9 at 0.5 and 0.3 at the layer, so it slows down
    // but still arrives. What is above the layer is set down onto it at once by the minimum below.
    position.y += mSpeedFactor * (1.5f - 1.2f * Clamp01(1 - gap)) * Time::DeltaTime();
    mAtHighestPoint = position.y > height || gap < 0.01f;
    position.y = std::min(position.y, height);
}

// ---------------------------------------------------------------- A press

bool FlyingObjectModule::PressBegin(const Press& press)
{
    InputBegin(press.position, press.IsPad());
    return false;
}

bool FlyingObjectModule::PressUpdate(const Press& press)
{
    const Vector2 scaled = press.movement * Vector2(1.3f, 0.6f);
    // A pad moves the thing on from where it is on the screen, while a finger gives the place
    // itself, plus the offset from the grab.
    press.IsPad() ? InputUpdate(ScreenPosition() + scaled, scaled) : InputUpdate(press.position + mInputOffset, press.movement);
    return false;
}

bool FlyingObjectModule::PressEnded(const Press&, bool)
{
    InputEnd();
    return false;
}
