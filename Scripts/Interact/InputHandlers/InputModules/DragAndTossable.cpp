/*
 * Carries a thing under the player's finger or pad cursor and decides at the end of the press what
 * became of it. A press goes through PressBegin, PressUpdate and PressEnded; the pad and the
 * finger differ just in the screen point and the height mode they pass on. InputUpdate moves the
 * thing, lifts it onto obstacles and records the motion in mToss, and InputEnd reads the swing
 * from there to call one of the tap, toss or release hooks. InputBegin has to clear these records
 * first, or the last press would colour the next.
 */
#include "Scripts/Interact/InputHandlers/InputModules/DragAndTossable.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/GamePadDevice.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/RegisterButtonCombination.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

#include <algorithm>
#include <cmath>

const ComponentClass<DragAndTossable> DragAndTossable::registered = ComponentClass<DragAndTossable>("DragAndTossable")
    .Base<IInputModule>()
    .Field("heightChangeMin", &DragAndTossable::heightChangeMin)
    .Field("depthChangeMax", &DragAndTossable::depthChangeMax)
    .Field("minHeightOnDrag", &DragAndTossable::minHeightOnDrag)
    .Field("fingerOffset", &DragAndTossable::fingerOffset);

static const RegisterButtonCombination<DragAndTossable> lifting(
    "T_GAMEPAD_HINT_SHEEP_TOGGLE_HEIGHT", 1, { GamePadButton::kButtonRightShoulderUpper, GamePadButton::kButtonPushAnalogLeft });

void DragAndTossable::Start()
{
    IInputModule::Start();
    mShadow = Get<ShadowMeshGenerator>();
    mInputHandler = Get<ModularInputHandler>();
    if (mInputHandler)
        mInputHandler->SetPriority(InputHandler::PRIORITY_INGAME_RESOURCES);
}

void DragAndTossable::Destroyed() { RemoveFromInputHandler(); }

bool DragAndTossable::HasInputs() const { return mInputHandler && mInputHandler->HasUserInput(); }
int DragAndTossable::GetHighlightMask() const { return HighlightProperties::HIGHLIGHT_PROPS; }

Vector2 DragAndTossable::ScreenPosition() const
{
    const Camera* camera = Camera::Game();
    return camera ? Vector2(camera->WorldToScreen(transform()->position())) : Vector2();
}

float DragAndTossable::LowestHeight() const
{
    constexpr float pickUpDuration = 0.2f;              // seconds until it hangs at its height
    WorldGenerator* ground = GlobalGameObjects::WorldGenerator();
    const float height = ground ? ground->GetGroundHeight(transform()->position()) : 0;
    return height + minHeightOnDrag * SmoothStep(0, 1, mCarriedTime / pickUpDuration);
}

// ---------------------------------------------------------------- It is carried

void DragAndTossable::InputBegin(Vector2 screenPos)
{
    mInputStart = screenPos;
    mTouchOffset = ScreenPosition() - screenPos;
    mDelta = {};
    mInputDuration = 0;
    mCarriedTime = 0;
    mTriggeredDrag = false;
    mToss.Clear();
    // The y of the world's bounds is used as depth here, the z of the thing.
    if (const WorldConstraints* world = GlobalGameObjects::WorldConstraints())
    {
        mMinDepth = world->worldMin.y;
        mMaxDepth = world->worldMax.y;
    }
    OnObjectGrabbed();
}

void DragAndTossable::InputUpdate(Vector2 delta, Vector2 screenPos, HeightMode heightMode)
{
    // A frame without time would divide by zero in PointForFinger, where the finger's speed is
    // worked out.
    if (Time::DeltaTime() <= 0 || !mInputHandler)
        return;
    mInputDuration += Time::DeltaTime();
    mDelta += delta;
    // A finger is never quite still: what is only tapped stays where it lies.
    constexpr float stillness = 10;                     // pixels
    // mDelta is a sum with signs, so trembling to and fro cancels out. The press becomes a drag
    // once it is 10 pixels off or has lasted longer than THROW_INPUT_TIME, and then stays one.
    // Until then the frames are recorded with no motion.
    if (!mTriggeredDrag && mDelta.magnitude() < stillness && mInputDuration <= Toss::THROW_INPUT_TIME)
        return mToss.Add({}, Time::DeltaTime(), true);
    if (!std::exchange(mTriggeredDrag, true))
        OnObjectDragged();

    mInputHandler->SetHeightMode(heightMode);
    mCarriedTime += Time::DeltaTime();
    const Vector3 before = transform()->position();
    transform()->setPosition(mInputHandler->ClampInScreenBounds(PointUnderFinger(screenPos, delta, heightMode), true, true));
    // Measured before LieOnObstacles moves the thing again, as its lift is added separately below
    // and would otherwise count twice.
    const Vector3 motion = transform()->position() - before;
    // Being picked up from the ground is no throw.
    const float pickedUp = std::max(std::min(transform()->position().y, LowestHeight()) - before.y, 0.f);
    // The part of the rise up to LowestHeight is taken off. From the ground to 1.0 with a lowest
    // height of 0.4, pickedUp is 0.4 and just 0.6 upwards goes into the toss.
    mToss.Add(motion + Vector3::up() * (LieOnObstacles() - pickedUp), Time::DeltaTime(), heightMode == HeightMode::kModeDynamic);
    if (mShadow)
        mShadow->SetDirty();
    mInputHandler->ApplyCameraScrolling(screenPos, mInputStart, true, false);
}

Vector3 DragAndTossable::PointUnderFinger(Vector2 screenPos, Vector2 delta, HeightMode heightMode) const
{
    const Vector3 position = transform()->position();
    const float lowest = LowestHeight();
    if (heightMode == HeightMode::kModeDynamic)
        return PointForFinger(screenPos, delta);
    // Keeps the depth and follows the finger sideways and up, while the code further down keeps
    // the height and goes into the depth.
    if (heightMode == HeightMode::kModeFixZ)
    {
        const Vector3 point = Helper::ProjectScreenToWorldPositionWithFixedZ(screenPos, position.z);
        return { point.x, std::max(point.y, lowest), position.z };
    }
    // On a level plane a few pixels can mean a long way into the depth, so a point 3 units off
    // still moves it by 0.1 in this frame.
    constexpr float farthest = 0.1f;                    // into the depth, in a frame
    const float way = Helper::ProjectScreenToWorldPositionWithFixedY(screenPos, position.y).z - position.z;
    const float depth = std::clamp(position.z + std::clamp(way, -farthest, farthest), mMinDepth, mMaxDepth);
    // Along the near and the far fence it doesn't creep sideways.
    const bool isAtFence = depth <= mMinDepth + 0.01f || depth >= mMaxDepth - 0.01f;
    const float x = isAtFence && std::abs(delta.x) < 0.01f ? position.x : Helper::ProjectScreenToWorldPositionWithFixedZ(screenPos, depth).x;
    return { x, std::max(position.y, lowest), depth };
}

// Splits the finger's vertical motion between depth and height by its speed. On a screen 1000
// pixels high, 2.5 pixels in 0.02 seconds are 0.125 heights per second; with limits of 0.1 and
// 0.15 that makes lifted 0.5, so it goes half the way into the depth. The point is then projected
// at that new depth, and what the depth didn't take shows up as height. The two limits must
// differ, as their difference is the divisor.
Vector3 DragAndTossable::PointForFinger(Vector2 screenPos, Vector2 delta) const
{
    const Vector3 position = transform()->position();
    const float speed = std::abs(delta.y) / static_cast<float>(Screen::Height()) / Time::DeltaTime();
    const float lifted = std::clamp((speed - heightChangeMin) / (depthChangeMax - heightChangeMin), 0.f, 1.f);
    float way = 0;
    if (lifted < 1)
        way = (1 - lifted) * (Helper::ProjectScreenToWorldPositionWithFixedY(ScreenPosition() + delta, position.y).z - position.z);
    Vector3 point = Helper::ProjectScreenToWorldPositionWithFixedZ(screenPos, std::clamp(position.z + way, mMinDepth, mMaxDepth));
    // At the ground it can't follow the finger further down, so it comes nearer to the viewer.
    const float lowest = LowestHeight();
    if (point.y < lowest)
    {
        point.z = std::max(point.z - (lowest - point.y), mMinDepth);
        point.y = lowest;
    }
    // Lets it hang below the finger by a third of its height over the lowest point, up to
    // fingerOffset: 0.9 above gives 0.3, and from 4.5 on it is 1.5. As it is a third at most, it
    // can't sink below the lowest height.
    point.y -= std::min(point.y - lowest, 3 * fingerOffset) / 3;
    return point;
}

// How far that lifts it.
float DragAndTossable::LieOnObstacles()
{
    const Collider* own = Get<Collider>();
    if (!own)
        return 0;
    static const uint32_t mask = Layers::Mask({ "CollisionObject3D" });
    const Bounds bounds = own->bounds();
    const Vector3 position = transform()->position();
    Vector3 highest = position;
    // The search starts from the thing's own position, so obstacles that don't reach above it
    // leave highest as it was and nothing is moved.
    for (const Collider* obstacle : Physics::Sphere(position, bounds.extents.x, mask))
        if (!obstacle->object()->IsBelow(object()))
            Helper::GetHighestCollisionPoint(*obstacle, bounds.center, bounds.extents, highest);
    if (highest.y <= position.y)
        return 0;
    const float height = GetCollisionHeight(highest);
    transform()->setPosition({ position.x, height, position.z });
    return height - position.y;
}

// ---------------------------------------------------------------- It is let go

void DragAndTossable::InputEnd()
{
    // The tap is tested first, so a short press with hardly any way can't count as a throw.
    // Otherwise the swing and the height above LowestHeight decide between toss and release.
    constexpr float stillness = 0.1f;
    const Toss::Swing swing = mToss.GetSwing();
    if (swing.time < Toss::THROW_INPUT_TIME && swing.way.magnitude() < stillness)
        OnObjectTapped();
    else if (Toss::ShouldToss(swing, transform()->position().y - LowestHeight()))
        OnObjectTossed(Toss::GetTossForce(swing.way));
    else
        OnObjectReleased();
}

// ---------------------------------------------------------------- A press

bool DragAndTossable::PressBegin(const Press& press)
{
    // A pad has no finger, so its press starts at the thing itself and mTouchOffset becomes zero.
    InputBegin(press.IsPad() ? ScreenPosition() : press.position);
    return false;
}

bool DragAndTossable::PressUpdate(const Press& press)
{
    const bool isOver = press.pad && press.pad->GetButtonUp(GamePadButton::kButtonA);       // the handler lets go of it
    // The offset from the grab is added to the finger, so the thing doesn't jump to centre itself
    // under it.
    if (!press.IsPad())
        InputUpdate(press.movement, press.position + mTouchOffset, HeightMode::kModeDynamic);
    else if (!isOver)
        InputUpdate(press.movement, ScreenPosition() + press.movement, press.Lifts() ? HeightMode::kModeFixZ : HeightMode::kModeFixY);
    return false;
}

bool DragAndTossable::PressEnded(const Press&, bool)
{
    InputEnd();
    return false;
}
