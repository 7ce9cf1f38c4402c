/*
 * Moves the camera by fingers, mouse, wheel, pad and tilt, and keeps it within the world. Input
 * ends up in two places: mImmediateMoveDelta is a distance that the next Update applies once,
 * while mMoveDelta is a speed that slides on and fades. Update gathers the input, clamps the drag,
 * lets the ticker brake and apply the speed, and then applies the drag. Recent movements are
 * remembered for a short time, so that Fling can turn a drag into a speed when the finger or
 * button is let go.
 */
#include "Scripts/Camera/CameraController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/ScreenSizeController.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Tween/TweenComponent.h"
#include "Scripts/World/WorldConstraints.h"

const ComponentClass<CameraController> CameraController::registered = ComponentClass<CameraController>("CameraController")
    .Base<IInputModule>()
    .Interface<ISavegameSerializeable>()
    .Field("minZ", &CameraController::minZ)
    .Field("maxZ", &CameraController::maxZ)
    .Field("inputPlaneZ", &CameraController::inputPlaneZ)
    .Field("defaultMoveAccelerationX", &CameraController::defaultMoveAccelerationX)
    .Field("defaultMoveAccelerationY", &CameraController::defaultMoveAccelerationY)
    .Field("defaultMoveAccelerationZ", &CameraController::defaultMoveAccelerationZ)
    .Saved("CameraPosition", &CameraController::CameraPosition, &CameraController::SetCameraPosition);

// Added to the present time when a movement is stored, so an entry's time says when it expires,
// not when it happened.
static constexpr float kTimeToRememberMoveDeltas = 0.15f;       // seconds
// Stick values up to this, in either direction, count as untouched.
static constexpr float kStickIdle = 0.1f;

static Vector2 ScreenSize() { return { static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()) }; }

// ---------------------------------------------------------------- Start

void CameraController::Start()
{
    IInputModule::Start();
    mCamera = Get<Camera>();
    mInputHandler = Get<ModularInputHandler>();
    mScreenSizeController = Get<ScreenSizeController>();
    // The height bounds are measured from this position and pitch, so both must be set before a
    // position is clamped.
    mInitialCameraPosition = { 0, kDefaultGamePosition.y, minZ };
    mInitialPitch = transform()->eulerAngles().x;
    // One component for each tween, so that they can run side by side. They stay after finishing,
    // which keeps these references usable for the next run.
    for (Ref<TweenComponent>* tween : { &positionTween, &farTween, &fieldTween, &viewportTween })
    {
        *tween = object()->Add<TweenComponent>();
        (*tween)->destroyOnFinish = false;
    }
    if (Input::MousePresent())
        mLastPositionMouse = Input::MousePosition();
    ShowMenuView();
}

void CameraController::OnLoad(const AttributeKinds&)
{
    // Speed and drag from before loading would otherwise carry the loaded view away in the next
    // Update.
    mMoveDelta = {};
    mImmediateMoveDelta = {};
    if (!IsInGame())
        return;
    SetPosition(mGamePosition);
    StopRoutine(mFocusAction);
    StopRoutine(mScrollToPointAction);
}

// ---------------------------------------------------------------- How far it may go

ObjectBounds CameraController::BoundsWithin(float border) const
{
    // A larger border narrows the range on both sides: a world from -10 to 10 with border 2 and no
    // offsets gives -8 to 8. Without a world, x is held at 0.
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    if (!world)
        return { 0, 0, minZ, maxZ };
    return { world->worldMin.x + border + mBorderOffsetLeft, world->worldMax.x - border + mBorderOffsetRight, minZ, maxZ };
}

// The nearer to the pasture, the lower it may stand.
Vector2 CameraController::GetYBoundsForDepth(float depth) const
{
    // At minZ forward is 0, so both bounds equal the initial height and the camera cannot rise or
    // sink there. Further in, the range opens downwards: with a field of view of 40 degrees and a
    // pitch of 10, the angles are 50 and 10, so 10 units forward allow about 11.9 to 1.8 below the
    // start.
    const float forward = Clamp(depth, minZ, maxZ) - minZ;
    const auto height = [&](float partOfView) {
        const float angle = partOfView * mCamera->fieldOfView() - mInitialPitch;
        return mInitialCameraPosition.y - forward * std::tan(angle * Maths::kDegreesToRadians);
    };
    return { height(1.5f), height(0.5f) };
}

Vector3 CameraController::CameraPositionInBounds(Vector3 position) const
{
    const ObjectBounds outer = bounds();
    // The depth is clamped inside that call, so a z beyond the end still gets the heights that
    // belong to the end.
    const Vector2 heights = GetYBoundsForDepth(position.z);
    return { Clamp(position.x, outer.minX, outer.maxX), Clamp(position.y, heights.x, heights.y), Clamp(position.z, outer.minZ, outer.maxZ) };
}

// ---------------------------------------------------------------- Fingers and mouse

// Seen from the camera: where the point of the screen lies at the depth that fingers drag.
Vector3 CameraController::GetPositionOnPlane(Vector2 screenPos) const
{
    // A ray that does not point forwards would never meet the plane, or would divide by zero; the
    // camera's own place is used then, which gives x and y of 0. Mind the mixed result: x and y
    // are relative to the camera, z is the plane's place in the world.
    const Ray ray = mCamera->ScreenRay(screenPos);
    const Vector3 position = transform()->position();
    const Vector3 point = ray.direction.z > 0 ? ray.GetPoint((inputPlaneZ - ray.origin.z) / ray.direction.z) : position;
    return { point.x - position.x, point.y - position.y, inputPlaneZ };
}

// How the camera must move to keep the same point under the finger.
Vector3 CameraController::GetTargetDelta(Vector2 screenPos, Vector2 lastScreenPos) const
{
    // Old minus new: when the finger's point goes from x 2 to x 3, the camera moves by -1. The z
    // parts are equal and cancel out.
    return GetPositionOnPlane(lastScreenPos) - GetPositionOnPlane(screenPos);
}

void CameraController::RememberMovement(Vector3 movement)
{
    mLastMovementDeltas.push_back({ Time::SinceSceneLoad() + kTimeToRememberMoveDeltas, movement });
}

// Let go: it slides on as fast as it was dragged lately.
void CameraController::Fling()
{
    // The record is emptied afterwards so that the same drag cannot be added twice, and a drag not
    // yet applied gives way to the swing.
    mMoveDelta += GetAverageFromLastDeltas();
    mTicker.StepAtOnce();
    mLastMovementDeltas.clear();
    mImmediateMoveDelta = {};
}

Vector3 CameraController::GetAverageFromLastDeltas() const
{
    // Without elapsed time the division below has no meaning.
    if (mLastMovementDeltas.empty() || Time::DeltaTime() <= 0)
        return {};
    Vector3 sum;
    for (const MovementDeltaAtTime& delta : mLastMovementDeltas)
        sum += delta.movementDelta;
    // The mean step divided by the frame time gives a speed: three steps that sum to 0.6 make 0.2
    // each, and at 0.02 seconds a frame that is 10 units per second.
    return sum / static_cast<float>(mLastMovementDeltas.size()) / Time::DeltaTime();
}

bool CameraController::TouchBegin(int fingerId)
{
    if (isBlocked())
        return false;
    // A new finger changes the centre and the spread, so both go back to zero, which
    // HandleMultiTouch reads as not yet measured.
    mImmediateMoveDelta = {};
    mTouchLastDistance = 0;
    mTouchCenter = {};
    mLastMovementDeltas.clear();
    if (Touch touch; Helper::GetTouchByFingerId(fingerId, touch))
        mLastTouchInformation[fingerId] = touch.position;
    return false;
}

bool CameraController::TouchUpdate(int fingerId, Vector2, const Touch& touch)
{
    if (isBlocked())
        return false;
    // A finger that is not known yet, such as one that went down while input was blocked, starts
    // from its present place, so its first step is zero instead of a jump.
    Vector2& last = mLastTouchInformation.try_emplace(fingerId, touch.position).first->second;
    if (GetValidTouchCount() == 1)
        mImmediateMoveDelta += GetTargetDelta(touch.position, last);
    // Kept up to date with several fingers too, though HandleMultiTouch moves the view then. The
    // finger that remains at the end can go on dragging without a jump.
    last = touch.position;
    // Zero movements are stored as well; HandleLastDeltas recognises a resting finger by them.
    RememberMovement(mImmediateMoveDelta);
    return false;
}

bool CameraController::TouchEnded(int fingerId, const Touch&, bool)
{
    if (isBlocked())
        return false;
    mLastTouchInformation.erase(fingerId);
    // Measured again from the fingers still held, since the old centre included the one that left.
    mTouchCenter = CalculateTouchCenter();
    mTouchLastDistance = 0;
    if (GetValidTouchCount() <= 1)                      // the ending one still counts
        Fling();
    return false;
}

bool CameraController::MouseBegin(int button)
{
    if (isBlocked() || button != 0)
        return false;
    mLastMovementDeltas.clear();
    mImmediateMoveDelta = {};
    mLastPositionMouse = Input::MousePosition();
    return false;
}

bool CameraController::MouseUpdate(int button, Vector2)
{
    if (isBlocked())
        return false;
    // Other buttons do not drag. The exchange yields the previous position and stores the present
    // one for the next call.
    if (button == 0)
        mImmediateMoveDelta += GetTargetDelta(Input::MousePosition(), std::exchange(mLastPositionMouse, Input::MousePosition()));
    RememberMovement(mImmediateMoveDelta);
    return false;
}

bool CameraController::MouseEnded(int button, bool)
{
    if (isBlocked() || button != 0)
        return false;
    Fling();
    mLastPositionMouse = {};
    return false;
}

bool CameraController::MouseWheelUpdate(float wheel)
{
    const Vector2 mouse = Input::MousePosition();
    const Vector2 screen = ScreenSize();
    if (const ShopHud* shop = GlobalGameObjects::ShopHud(); shop && mouse.x < shop->GetCurrentWidth())
        return false;                                   // it scrolls the strip there
    // Outside the window the wheel is ignored. The zoom goes into the speed, not into the drag, so
    // it glides to a stop.
    if (!isBlocked() && mouse.x >= 0 && mouse.x <= screen.x && mouse.y >= 0 && mouse.y <= screen.y)
        mMoveDelta += ZoomWithCenter(2 * wheel, mouse);
    return false;
}

// ---------------------------------------------------------------- Two fingers

int CameraController::GetValidTouchCount() const { return mInputHandler ? static_cast<int>(mInputHandler->GetClaimedTouches().size()) : 0; }

static bool IsOver(const Touch& touch) { return touch.phase == TouchPhase::kEnded || touch.phase == TouchPhase::kCanceled; }

std::vector<Vector2> CameraController::HeldTouches() const
{
    std::vector<Vector2> positions;
    // A finger in its last frame is still claimed, but its place must not pull at the centre any
    // more.
    for (const int finger : mInputHandler->GetClaimedTouches())
        if (Touch touch; Helper::GetTouchByFingerId(finger, touch) && !IsOver(touch))
            positions.push_back(touch.position);
    return positions;
}

Vector2 CameraController::CalculateTouchCenter() const
{
    const std::vector<Vector2> touches = HeldTouches();
    Vector2 sum;
    for (const Vector2 touch : touches)
        sum += touch;
    return touches.empty() ? Vector2() : sum / static_cast<float>(touches.size());
}

void CameraController::HandleTouches()
{
    // Entries past their expiry go first, so Fling averages over recent movement alone.
    std::erase_if(mLastMovementDeltas, [](const MovementDeltaAtTime& delta) { return delta.time < Time::SinceSceneLoad(); });
    if (GetValidTouchCount() > 1)
        return HandleMultiTouch();
    // With fewer than two fingers the measurements are dropped, so the next pinch starts afresh.
    mTouchLastDistance = 0;
    mTouchCenter = {};
}

// Moved together they drag, moved apart they zoom towards the point between them.
void CameraController::HandleMultiTouch()
{
    // When a finger is just leaving, centre and spread change abruptly; such a frame is left out.
    if (isBlocked() || std::ranges::any_of(Input::Touches(), IsOver))
        return;
    const std::vector<Vector2> touches = HeldTouches();
    if (touches.empty())
        return;
    const Vector2 center = CalculateTouchCenter();
    // The spread is the mean distance from the centre: two fingers 200 pixels apart give 100.
    float distance = 0;
    for (const Vector2 touch : touches)
        distance += Distance(touch, center) / static_cast<float>(touches.size());
    // The first frame of a pinch takes its own values as the old ones, so it neither drags nor
    // zooms.
    if (mTouchCenter == Vector2::zero())
        mTouchCenter = center;
    if (mTouchLastDistance == 0)
        mTouchLastDistance = distance;

    // Divided by the screen width, so the same share of the screen zooms equally at any
    // resolution: from 100 to 150 on a width of 1000 gives a power of 0.05.
    if (distance != mTouchLastDistance)
        mImmediateMoveDelta += ZoomWithCenter((distance - mTouchLastDistance) / ScreenSize().x, center);
    mImmediateMoveDelta += GetTargetDelta(center, mTouchCenter);
    mTouchLastDistance = distance;
    mTouchCenter = center;
}

// Towards what lies under the point; backwards to where the view began.
Vector3 CameraController::ZoomWithCenter(float power, Vector2 target) const
{
    const Vector3 position = transform()->position();
    if (power == 0 || (power > 0 && position.z >= maxZ))
        return {};
    // The plane's z is a place in the world, so the camera's z is taken off to get a direction. It
    // must not come out as 0, as the way back divides by it.
    const Vector3 toPoint = GetPositionOnPlane(target) - Vector3(0, 0, position.z);
    Vector3 way = toPoint;
    // This points from the starting view to the present place, and the negative power turns it
    // round. Ten units in front of minZ, with the point at x 3 and z 30, x becomes 10 * 3 / 30 =
    // 1.
    if (power < 0)
        way = { (position.z - minZ) * toPoint.x / toPoint.z, position.y - mInitialCameraPosition.y, position.z - mInitialCameraPosition.z };
    // Normalized, so the distance to the point has no influence on the strength of the zoom.
    return Multiply(way.normalized(), MoveAcceleration()) * power;
}

// ---------------------------------------------------------------- Pad and tilt

void CameraController::HandleGamepadInputs()
{
    mGamepadAxisMoved = false;
    if (isBlocked())
        return;
    // Last frame's flag is taken out before the pads set it anew; the two together show the moment
    // when the stick is let go.
    const bool scrolledBefore = std::exchange(mScrolledByGamePad, false);
    // The loop runs over a copy of the list. When a pad is at the end of its way, the stop below
    // is skipped too.
    for (GamePadDevice* pad : std::vector<GamePadDevice*>(GamePadController::GetActiveGamePads()))
        if (!HandleGamepad(*pad))
            return;
    if (scrolledBefore && !mScrolledByGamePad)
        mMoveDelta = {};                                // it stops at once when the stick is let go
}

// False at the end of the way: nothing else counts then.
bool CameraController::HandleGamepad(GamePadDevice& pad)
{
    static constexpr float kScrollFactorX = 1.5f;
    static constexpr float kScrollFactorZoom = 0.05f;
    static constexpr float kAtTheEnd = 0.02f;

    const float sideways = pad.GetAxis(GamePadAxis::kAxisRightAnalogX);
    if (std::abs(sideways) > kStickIdle)
    {
        // Speed in the other direction is dropped first, so a reversed stick turns the view
        // without having to brake it.
        if (Sign(sideways) != Sign(mMoveDelta.x))
            mMoveDelta.x = 0;
        mMoveDelta.x += sideways * defaultMoveAccelerationX * Time::DeltaTime() * kScrollFactorX;
        mScrolledByGamePad = true;
    }
    RememberMovement(mMoveDelta);

    const float zoom = pad.GetAxis(GamePadAxis::kAxisRightAnalogY);
    if (std::abs(zoom) > kStickIdle)
    {
        // Pulling back heads for minZ, pushing forwards for maxZ; close to that end a zoom would
        // have nowhere to go.
        const float end = zoom < 0 ? minZ : maxZ;
        if (std::abs(transform()->position().z - end) < kAtTheEnd)
            return false;
        mMoveDelta += ZoomWithCenter(zoom * Time::DeltaTime() * defaultMoveAccelerationY * kScrollFactorZoom, pad.GetCursorScreenPosition(false));
        mScrolledByGamePad = true;
    }
    mGamepadAxisMoved |= pad.GetAnyAxisMoved();
    return true;
}

// Tilting the device moves the view as if a finger did it.
void CameraController::UpdateAccelerometer()
{
    static constexpr float kPixelsPerTilt = 0.5f * 2500;
    static constexpr float kAverageOver = 0.1f;         // seconds
    const float delta = Time::DeltaTime();
    if (delta <= 0)
        return;
    // Weighted by the frame time, so that long and short frames average correctly.
    mAccelerometerBuffer.push_back({ delta, { Input::Acceleration().x * kPixelsPerTilt * delta, 0, 0 } });

    float time = 0;
    Vector3 moved;
    // Walks back from the newest entry until a tenth of a second is covered; whatever is older is
    // erased.
    size_t oldest = mAccelerometerBuffer.size();
    while (oldest > 0 && time < kAverageOver)
    {
        --oldest;
        time += mAccelerometerBuffer[oldest].time;
        moved += mAccelerometerBuffer[oldest].movementDelta;
    }
    mAccelerometerBuffer.erase(mAccelerometerBuffer.begin(), mAccelerometerBuffer.begin() + static_cast<std::ptrdiff_t>(oldest));
    // The entry just added has a positive time, so this cannot divide by zero. A steady tilt of
    // 0.1 gives 0.1 * 1250 = 125 pixels, whatever the frame rate.
    const Vector2 tilt = moved / time;
    // The change of tilt counts, not the tilt itself: a device held still at an angle adds
    // nothing.
    mMoveDelta += GetTargetDelta(tilt, std::exchange(mLastTilt, tilt));
}

// ---------------------------------------------------------------- Each frame

void CameraController::Update()
{
    const StateHandler* state = GlobalGameObjects::StateHandler();
    if (!state || state->GetState() != StateHandler::State::Game)
        return;
    MouseWheelUpdate(InputMaster::MouseWheel());
    HandleGamepadInputs();
    HandleTouches();
    UpdateAccelerometer();
    HandleLastDeltas();

    const Vector3 position = transform()->position();
    // Dragging outwards gets heavier near the sides; EdgeFactor leaves the way back inwards
    // unbraked.
    mImmediateMoveDelta.x *= EdgeFactor(mImmediateMoveDelta.x);
    const Vector3 drag = CameraPositionInBounds(position + mImmediateMoveDelta) - position;
    // Emptied once it has been used, or the same drag would be applied again in the next frame.
    mImmediateMoveDelta = {};
    // While time stands still, an old speed must not wait and break loose later.
    if (Time::DeltaTime() <= 0)
        mMoveDelta = {};
    // The braking is reckoned for a fixed tick, so ChangeMoveDelta belongs in the step of the
    // ticker and not directly in the frame.
    mTicker.Run(Time::DeltaTime(), [this] { ChangeMoveDelta(); }, [this](float seconds) { Slide(seconds); });
    MoveCamera(drag);
}

void CameraController::ChangeMoveDelta()
{
    // The push back from the edges comes last, so it is not damped in the tick that adds it.
    LimitMoveDelta();
    DampMovement();
    SnapBackFromEdges();
}

// The camera gets slower towards the nearest and the farthest point that it may reach.
void CameraController::LimitMoveDelta()
{
    if (mMoveDelta.z != 0 && GetValidTouchCount() <= 1)
    {
        // Working with absolute values expects minZ and maxZ not to be above 0. With maxZ -5 and
        // the camera at -6, moving forwards leaves 6 - 5 = 1 of room.
        const float depth = std::abs(transform()->position().z);
        const float room = mMoveDelta.z > 0 ? depth - std::abs(maxZ) : std::abs(minZ) - depth;
        const float speed = std::abs(mMoveDelta.z);
        // With no room left the sideways speed ends as well. With less than two ticks of way left
        // the speed shrinks, but to no less than a tenth at once, so the camera still arrives.
        if (room <= 0)
            mMoveDelta = {};
        else if (room < speed * Ticker::kTick * 2)
            mMoveDelta = mMoveDelta * std::max(room / speed, 0.1f);
    }
    mMoveDelta.x *= EdgeFactor(mMoveDelta.x);
}

// 1 inside the inner bounds, 0 at the outer ones.
float CameraController::EdgeFactor(float movement) const
{
    const float x = transform()->position().x;
    const ObjectBounds inner = innerBounds();
    const ObjectBounds outer = bounds();
    // Stays 0 for movement back inwards. With the inner edge at 8, the outer at 10 and the camera
    // at 9, moving right gives 0.5, and (1 - 0.5) cubed leaves 0.125 of the movement.
    float beyond = 0;
    if (movement > 0 && x > inner.maxX)
        beyond = (x - inner.maxX) / (outer.maxX - inner.maxX);
    else if (movement < 0 && x < inner.minX)
        beyond = (x - inner.minX) / (outer.minX - inner.minX);
    return std::pow(1 - beyond, 3.f);
}

void CameraController::DampMovement()
{
    static constexpr float kPerSecond = 6.6666665f;
    // Taking off a share would never quite reach zero, so a very small speed is cut to nothing.
    if (mMoveDelta.magnitude() > kStandstill)
        mMoveDelta -= mMoveDelta * (Ticker::kTick * kPerSecond);
    else
        mMoveDelta = {};
}

void CameraController::SnapBackFromEdges()
{
    // The view is not pulled away from under a finger that still holds it.
    if (mInputHandler && mInputHandler->HasUserInput())
        return;
    const float x = transform()->position().x;
    const ObjectBounds inner = innerBounds();
    const ObjectBounds outer = bounds();
    float push = 0;
    // Grows from 0 at the inner edge to 1 at the outer: with edges at -8 and -10, a camera at -9
    // gets 0.5. The right side mirrors this with a negative sign.
    if (x < inner.minX)
        push = 1 - (outer.minX - x) / (outer.minX - inner.minX);
    else if (x > inner.maxX)
        push = -(1 - (outer.maxX - x) / (outer.maxX - inner.maxX));
    push *= defaultMoveAccelerationX / 5;
    // Very weak pushes are left out, so the camera comes to rest near the inner edge instead of
    // creeping on.
    if (push * push > 0.0001f)
        mMoveDelta.x += push * 0.1f;
}

// A finger that rested before it was lifted gives no swing.
void CameraController::HandleLastDeltas()
{
    static constexpr float kRest = 0.05f;               // seconds
    // Going from the newest entry to the oldest, this holds the time of the latest entry in the
    // present run of zero movements; a real movement ends the run.
    std::optional<float> restedUntil;
    for (size_t i = mLastMovementDeltas.size(); i-- > 0;)
    {
        const MovementDeltaAtTime& delta = mLastMovementDeltas[i];
        if (delta.movementDelta != Vector3::zero())
        {
            restedUntil.reset();
            continue;
        }
        if (!restedUntil)
            restedUntil = delta.time;
        // Zero entries from 1.06 back to 1.00 span 0.06 seconds, which is more than kRest. The
        // record is emptied, and Fling then finds an average of zero.
        if (*restedUntil - delta.time > kRest && i > 0)
            return mLastMovementDeltas.clear();
    }
}

void CameraController::Slide(float seconds)
{
    static constexpr float kNearlyBack = 0.06f;         // from there it settles onto its last place
    const Vector3 position = transform()->position();
    Vector3 slide = mMoveDelta * seconds;
    // Damping alone could leave the camera hanging just short of minZ. A small constant pull
    // brings it home, and the clamp below stops it there.
    if (slide.z <= 0 && position.z + slide.z < minZ + kNearlyBack)
        slide.z -= 0.01f * seconds / Ticker::kTick;
    slide = CameraPositionInBounds(position + slide) - position;
    // The distance covered is taken off the speed too, a further brake besides DampMovement: at
    // speed 10 a step of 0.2 leaves 9.8.
    mMoveDelta -= slide;
    // An axis that did not move, as when it is held at its bound, loses its speed, so none is
    // stored up against the edge.
    if (slide.x == 0)
        mMoveDelta.x = 0;
    if (slide.y == 0)
        mMoveDelta.y = 0;
    if (slide.z == 0)
        mMoveDelta.z = 0;
    MoveCamera(slide);
}
