/*
 * Lets the player pick up a sheep, carry it and let it go, with a finger, the mouse or a pad. The
 * press methods lead to InputBegin, InputUpdate and InputEnd, and the sheep is only moved while
 * inputMode is kModeSheepMove. Each update turns the pointer into a point in the world, keeps it
 * above the ground and within the fences, and passes the motion to the mover and to mToss. At the
 * end the sheep is tossed, given to a prop, dropped or left to settle, in that order of
 * preference. HeightMode decides whether movement on the flat screen means height or depth.
 */
#include "Scripts/Interact/InputHandlers/InputModules/Sheep/SheepInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/ObjectHighlightHandler.h"
#include "Scripts/Interact/RegisterButtonCombination.h"
#include "Scripts/Items/SheepTargetProp.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/Flock/FlockInView.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/SheepEventController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/SheepSoundType.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Sheep/States/StateUserInputLook.h"
#include "Scripts/Sheep/States/StateUserInputMove.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

#include <algorithm>
#include <cmath>

const ComponentClass<SheepInputHandler> SheepInputHandler::registered = ComponentClass<SheepInputHandler>("SheepInputHandler")
    .Base<IInputModule>()
    .Interface<IHighlightRequester>()
    .Field("heightChangeMin", &SheepInputHandler::HEIGHT_CHANGE_MIN)
    .Field("depthChangeMax", &SheepInputHandler::DEPTH_CHANGE_MAX)
    .Field("minHeightOnDrag", &SheepInputHandler::minHeightOnDrag)
    .Field("fingerOffset", &SheepInputHandler::fingerOffset);
static const RegisterButtonCombination<SheepInputHandler> lifting(
    "T_GAMEPAD_HINT_SHEEP_TOGGLE_HEIGHT", 1, { GamePadButton::kButtonRightShoulderUpper, GamePadButton::kButtonPushAnalogLeft });

using InputMode = ModularInputHandler::InputMode;

static constexpr float kPickUpDuration = 0.2f;                  // seconds until it hangs at its height
static constexpr float kHigh = 0.75f;                           // above the ground: it hangs from the hand

void SheepInputHandler::Start()
{
    IInputModule::Start();
    mInputHandler = Get<ModularInputHandler>();
    if (mInputHandler)
        mInputHandler->SetPriority(InputHandler::PRIORITY_INGAME_SHEEP);
    mSheepMover = Get<SheepMover>();
    mStateMachine = Get<SheepStateMachine>();
    mSheepEventController = Get<SheepEventController>();
    mPlanController = Get<PlanController>();
}

void SheepInputHandler::Init()
{
    setPriority(kPrioritySheepInputHandler);
    if (auto* longPress = Get<LongPressable>())
        longPress->callbackSuccess.Add(this, &SheepInputHandler::OnLongPress);
}

// The press was taken away without an end: nobody would ever let the sheep go.
void SheepInputHandler::Update()
{
    // Ended like a real release and not as a clean-up, so a toss, a prop or a new plan can still
    // follow.
    if (mInputHandler && mInputHandler->inputMode == InputMode::kModeSheepMove && !mInputHandler->HasUserInput())
        InputEnd(false);
}

bool SheepInputHandler::WantsToClaim()
{
    // A sheep without a state has nothing to interrupt and can be claimed.
    const ISheepState* state = mStateMachine ? mStateMachine->GetCurrentState() : nullptr;
    return !state || state->CanBeAborted(ISheepState::AbortType::kAbortByInput);
}

// Missing parts count as dying. Methods that return on this can use mInputHandler and
// mStateMachine afterwards without testing them.
bool SheepInputHandler::IsDying() const { return !mInputHandler || !mStateMachine || mStateMachine->IsSheepDying(); }

Vector2 SheepInputHandler::ScreenPosition() const
{
    const Camera* camera = Camera::Game();
    return camera ? camera->WorldToScreen(transform()->position()) : Vector3();
}

HighlightProperties SheepInputHandler::GetHighlightProperties()
{
    return { object(), HighlightProperties::HIGHLIGHT_TOYS, transform()->position(), false };
}

// A long press shows the sheep's wish. The end of this press then doesn't try to guess and fulfil one.
void SheepInputHandler::OnLongPress(Vector2)
{
    if (auto* needs = Get<SheepNeedHandler>())
        needs->DisplayMostUrgentNeed();
    mGuessIntentionOnInputEnd = false;
}

// ---------------------------------------------------------------- A press begins

void SheepInputHandler::InputBegin(Vector2 screenPos)
{
    if (IsDying())
        return;
    mGuessIntentionOnInputEnd = false;
    mIsDragged = false;
    mCarriedTime = 0;
    mDelta = {};
    mSheepEventController->OnSheepTapped();
    FlockInView::Touched(*object());
    mInputStart = screenPos;
    mInputStartWorld = transform()->position();
    // Keeps the sheep from jumping under the finger. With the sheep at (400, 300) and the finger
    // at (410, 290) this is (-10, 10); when the finger reaches (500, 290), the sheep is aimed at
    // (490, 300).
    mTouchOffset = ScreenPosition() - screenPos;
    if (const WorldConstraints* world = GlobalGameObjects::WorldConstraints())
    {
        // The world's limits are flat: their y is depth and becomes z here. Without a world the
        // limits of before are kept.
        mMin = { world->worldMin.x, 0, world->worldMin.y };
        mMax = { world->worldMax.x, 2000, world->worldMax.y };
    }
    mToss.Clear();
    mSheepMover->StopTurn();
    if (auto* sounds = Get<SheepSoundController>())
    {
        sounds->StopSound();
        sounds->PlaySound(SheepSoundController::SheepSoundType::kSelected);
    }
    // The tail has taken the press; a rolling sheep is grabbed.
    if (mInputHandler->inputMode == InputMode::kModeSheepRoll && !Get<StateRoll>())
        return;
    if (mInputHandler->inputMode == InputMode::kModeSheepToy)
        return;
    mInputHandler->inputMode = InputMode::kModeSheepMove;
    mStateMachine->Force<StateUserInputLook>();
    mMovedUp = false;
}

// ---------------------------------------------------------------- It is carried

void SheepInputHandler::InputUpdate(Vector2 delta, Vector2 screenPos, HeightMode heightMode)
{
    if (IsDying())
        return;
    // This is the net way and not its length: 30 pixels right and 30 back add up to nothing. What
    // it sets off stays set, though, even if the finger returns to where it began.
    mDelta += delta;
    if (mDelta.magnitude() > LongPressable::maxMovementDelta())
        mGuessIntentionOnInputEnd = true;
    mSheepEventController->OnSheepInputUpdate();
    if (mInputHandler->inputMode != InputMode::kModeSheepMove)
        return;
    ShowCarried();
    // A finger is never quite still: a sheep that is only touched or held stays where it stands.
    constexpr float stillness = 10;             // pixels
    mIsDragged |= mDelta.magnitude() >= stillness;
    if (mIsDragged)
        UpdateModeMove(screenPos, delta, heightMode);
    // mFirstUpdate is false until the first update that carries the sheep and true from then on,
    // so the requester is added once per press. InputEnd sets it back.
    if (std::exchange(mFirstUpdate, true))
        return;
    if (ObjectHighlightHandler* highlights = GlobalGameObjects::ObjectHighlightHandler())
        highlights->AddHighlightRequester(this);
}

void SheepInputHandler::ShowCarried()
{
    const bool isHigh = transform()->position().y - mSheepMover->groundHeight() > kHigh;
    // A state is forced on the first update of a press and whenever the sheep crosses kHigh, not
    // on every frame.
    if (mFirstUpdate && isHigh == mMovedUp)
        return;
    mMovedUp = isHigh;
    isHigh ? mStateMachine->Force<StateUserInputMove>() : mStateMachine->Force<StateUserInputLook>();
}

void SheepInputHandler::UpdateModeMove(Vector2 screenPos, Vector2 delta, HeightMode heightMode)
{
    mInputHandler->SetHeightMode(heightMode);
    const Vector3 position = transform()->position();
    WorldGenerator* world = GlobalGameObjects::WorldGenerator();
    mCarriedTime += Time::DeltaTime();
    const float ground = world ? world->GetGroundHeight(position) : 0;
    // The sheep is lifted gently to minHeightOnDrag: after 0.1 of the 0.2 seconds it hangs at half
    // of it. mCarriedTime only runs while the sheep is dragged, so holding it still first doesn't
    // use up the lift.
    const float minimum = ground + minHeightOnDrag * SmoothStep(0, 1, mCarriedTime / kPickUpDuration);

    Vector3 target = PointUnderFinger(screenPos, delta, heightMode);
    // At the ground it can't follow the finger further down, so it comes nearer to the viewer: to where the finger points.
    if (heightMode != HeightMode::kModeFixZ && target.y < ground)
    {
        const float depth = Helper::ProjectScreenToWorldPositionWithFixedY(screenPos + mTouchOffset, ground).z;
        // If the depth had to be held at mMin.z, the point is projected again at that depth, so it
        // still lies under the finger.
        target = Helper::ProjectScreenToWorldPositionWithFixedZ(screenPos + mTouchOffset, std::max(depth, mMin.z));
    }
    target.y = std::max(target.y, minimum);
    // Taken before HeightOf and the clamps change the point.
    touchPosition = target;
    target.y = HeightOf(target, minimum, heightMode);
    target = mInputHandler->ClampInScreenBounds(target, true, true);
    // The fences come after the screen's edges, so they win where the two disagree.
    target.x = std::min(std::max(target.x, mMin.x), mMax.x);
    // With a pad it doesn't creep sideways along the far and the near fence.
    const bool isUnderFinger = heightMode == HeightMode::kModeDynamic;
    const bool isAtFence = target.z <= mMin.z || std::abs(target.z - mMax.z) < 0.01f;
    if (!isUnderFinger && isAtFence && std::abs(delta.x) <= 0.01f)
        target.x = position.x;

    const Vector3 motion = target - position;
    mSheepMover->SetUserMovement(motion);
    // Being picked up from the ground is no throw.
    const float pickedUp = std::max(std::min(target.y, minimum) - position.y, 0.f);
    // Pushing against the ground is no swing either. From a ground of 0.4 down to 0.1 the motion
    // is -0.3, and the 0.3 added here cancels it.
    const float pressedDown = std::max(mSheepMover->groundHeight() - target.y, 0.f);
    mToss.Add(motion + Vector3::up() * (pressedDown - pickedUp), Time::DeltaTime(), isUnderFinger);
    mInputHandler->ApplyCameraScrolling(screenPos, mInputStart, true, false);
}

Vector3 SheepInputHandler::PointUnderFinger(Vector2 screenPos, Vector2 delta, HeightMode heightMode) const
{
    const Vector3 position = transform()->position();
    // A pad at rest leaves the sheep exactly where it is, instead of placing it anew from the
    // screen on each frame.
    if (heightMode != HeightMode::kModeDynamic && delta == Vector2())
        return position;
    // The depth is settled first, because a point on the screen only becomes one in the world once
    // its depth is known.
    const float depth = std::min(std::max(position.z + DepthChange(delta, heightMode), mMin.z), mMax.z);
    return Helper::ProjectScreenToWorldPositionWithFixedZ(screenPos + mTouchOffset, depth);
}

float SheepInputHandler::DepthChange(Vector2 delta, HeightMode heightMode) const
{
    const Camera* camera = Camera::Game();
    if (!camera || Time::DeltaTime() <= 0 || heightMode == HeightMode::kModeFixZ)
        return 0;
    // Measured as if the screen were 720 pixels high, so the same gesture counts alike on all
    // screens: 20 pixels in 0.02 seconds at a height of 1440 give 500.
    const float speed = std::abs(delta.y) * 720 / static_cast<float>(Screen::Height()) / Time::DeltaTime();
    // Slow movement changes the depth and fast movement the height. Halfway between the two limits
    // this is 0.5, and half of the depth change remains. With kModeFixY it is 0, so the whole
    // movement goes into depth.
    const float lifted = heightMode == HeightMode::kModeFixY ? 0 : std::clamp((speed - HEIGHT_CHANGE_MIN) / (DEPTH_CHANGE_MAX - HEIGHT_CHANGE_MIN), 0.f, 1.f);
    if (lifted >= 1)
        return 0;
    const Vector3 position = transform()->position();
    const Vector2 below = camera->WorldToScreen({ position.x, 0, position.z });
    // Moves the screen image of the point below the sheep, at height 0, by delta and looks where
    // that lands on the same plane. The difference in z is the full change in depth.
    return (1 - lifted) * (Helper::ProjectScreenToWorldPositionWithFixedY(below + delta, 0).z - position.z);
}

float SheepInputHandler::HeightOf(Vector3 target, float minimum, HeightMode heightMode) const
{
    switch (heightMode)
    {
    case HeightMode::kModeDynamic:
        // The sheep hangs below the point by a third of its height above the minimum, but by no
        // more than fingerOffset. With a minimum of 0.5 and a point at 2, that is 0.5 lower, if
        // fingerOffset allows it. At the minimum nothing is taken off.
        return target.y - std::clamp((target.y - minimum) / 3, 0.f, fingerOffset);
    case HeightMode::kModeFixY:
        // Close to the ground it follows the ground up and down; higher up it keeps the height it
        // has.
        if (WorldGenerator* world = GlobalGameObjects::WorldGenerator(); world && mSheepMover->groundDistance() < 0.1f)
            return world->GetGroundHeight(target);
        return transform()->position().y;
    case HeightMode::kModeFixZ:
        break;
    }
    return target.y;
}

// ---------------------------------------------------------------- It is let go

bool SheepInputHandler::InputEnd(bool justCleanUp)
{
    ObjectHighlightHandler* highlights = GlobalGameObjects::ObjectHighlightHandler();
    // Asked before the requester is removed, since the answer belongs to that request.
    InputHandler* target = highlights ? highlights->GetHighlightedObject(this) : nullptr;
    if (highlights)
        highlights->RemoveHighlightRequester(this);
    // Reset before the early return, so the next press shows its state and asks for highlights
    // again however this one ends.
    mFirstUpdate = false;
    // In these modes the tail or a toy has the sheep, and letting go is not decided here.
    if (IsDying() || mInputHandler->inputMode == InputMode::kModeSheepRoll || mInputHandler->inputMode == InputMode::kModeSheepToy)
        return false;
    if (!InitiateToss(justCleanUp))
        LetGo(target, justCleanUp);
    mInputHandler->inputMode = InputMode::kModeNone;
    return true;
}

bool SheepInputHandler::InitiateToss(bool justCleanUp)
{
    const Toss::Swing swing = mToss.GetSwing();
    if (justCleanUp || !Toss::ShouldToss(swing, mSheepMover->groundDistance()))
        return false;
    mStateMachine->Force<StateFalling>([&](StateFalling& fall) {
        fall.force = Toss::GetTossForce(swing.way);
        fall.guessIntentionWhenLanded = false;
    });
    return true;
}

void SheepInputHandler::LetGo(InputHandler* target, bool justCleanUp)
{
    // A prop comes before falling, so a sheep held high over one that can be used isn't dropped. A
    // clean-up is no wish of the player and uses none.
    if (!justCleanUp && UseProp(target))
        return;
    // Held on top of a stove it seems to stand; but it can't stay there.
    const bool isHigh = mStateMachine->Is<StateUserInputMove>() || mSheepMover->groundDistance() > kHigh;
    // This happens on a clean-up too, as the sheep would otherwise be left hanging in the air or
    // standing in a ramp.
    if (isHigh || WillCollideWithObstacle())
        return mStateMachine->Force<StateFalling>([](StateFalling& fall) {
            fall.force = Vector3::down();
            fall.guessIntentionWhenLanded = true;
        });
    if (!justCleanUp)
        Settle();
}

bool SheepInputHandler::UseProp(InputHandler* target)
{
    auto* prop = target ? target->Get<SheepTargetProp>() : nullptr;
    if (!prop || !prop->CanBeUsed(transform()->position()))
        return false;
    mPlanController->StartNewPlanWithState(prop->UseAction(), TargetedItem<Item>(prop));
    return true;
}

void SheepInputHandler::Settle()
{
    constexpr float nearby = 0.15f;
    const ISheepState* state = mStateMachine->GetCurrentState();
    const bool isWhereItWas = (transform()->position() - mInputStartWorld).magnitude() < nearby;
    // Moved by less than 0.15, it was only touched: its present state ends without a new plan from
    // here. Carried further, it guesses what the player wanted if the pointer went beyond the
    // drift that a long press allows, and else decides for itself.
    if (isWhereItWas && state && state->CanBeAborted(ISheepState::AbortType::kAbortByInput))
        mStateMachine->EndState();
    else if (mGuessIntentionOnInputEnd)
        mPlanController->StartGuessIntention();
    else
        mPlanController->DecideNewPlan();
}

bool SheepInputHandler::WillCollideWithObstacle() const
{
    const Vector3 position = transform()->position();
    const std::vector<SceneObject*> ramps = ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kPropRamp);
    return std::any_of(ramps.begin(), ramps.end(), [&](const SceneObject* ramp) {
        auto* box = ramp->Get<InputHandler>();
        if (!box)
            return false;
        const Vector3 size = box->colliderSize();
        // The corner with the lowest values: a centre at 2.5 and a size of 1 give 2, and isWithin
        // then takes 2 up to but not including 3. Height plays no part in the test, so a sheep
        // above a ramp counts as well.
        const Vector3 corner = ramp->transform()->position() + box->averageColliderCenter() - size / 2;
        const auto isWithin = [](float value, float from, float length) { return from <= value && value < from + length; };
        return isWithin(position.x, corner.x, size.x) && isWithin(position.z, corner.z, size.z);
    });
}

// ---------------------------------------------------------------- A press

bool SheepInputHandler::PressBegin(const Press& press)
{
    inputIsGamePad = press.IsPad();
    InputBegin(press.IsPad() ? ScreenPosition() : press.position);
    return false;
}

bool SheepInputHandler::PressUpdate(const Press& press)
{
    // The sheep's own position plus the movement serves as a pointer, and mTouchOffset is zero
    // because InputBegin got that position too. Lifting keeps the depth and changes the height;
    // without it the height is kept and the depth changes.
    if (press.IsPad())
        InputUpdate(press.movement, ScreenPosition() + press.movement, press.Lifts() ? HeightMode::kModeFixZ : HeightMode::kModeFixY);
    else
        InputUpdate(press.movement, press.position, HeightMode::kModeDynamic);
    return false;
}

bool SheepInputHandler::PressEnded(const Press&, bool justCleanUp)
{
    inputIsGamePad = false;
    return InputEnd(justCleanUp);
}
