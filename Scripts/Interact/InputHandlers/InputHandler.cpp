/*
 * Keeps the fingers, mouse buttons and pads that one handler holds and turns their state in each
 * frame into begin, update and end calls for the subclasses. A claim enters the number in a list
 * and asks InputMaster to feed the handler; UpdateInputs then walks these lists and lets go of
 * what was lifted or lost. Ends go through End, which uses mEnding to stop an end from being told
 * again inside itself. The rest works out the box around the colliders, the worth of a press, and
 * positions and camera scrolling for drags.
 */
#include "Scripts/Interact/InputHandlers/InputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Physics/BoxCollider.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputArea.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/PlaceableObjectData.h"
#include "Scripts/World/WorldConstraints.h"

#include <algorithm>
#include <cmath>

const ComponentClass<InputHandler> InputHandler::registered =
    ComponentClass<InputHandler>("InputHandler").Interface<IPoolable>().Field("detectMouseStates", &InputHandler::mDetectMouseStates);

namespace
{
template <class T> bool Contains(const std::vector<T>& list, const T& value) { return std::find(list.begin(), list.end(), value) != list.end(); }
// An end may lead to the end of others: only those count that are still held when their turn comes.
template <class Call> void ForEachHeld(const std::vector<int>& held, const Call& call)
{
    // Walks over a copy, because the calls take numbers out of the real list and would break a
    // loop over it. The check against the real list then skips a number that an earlier call has
    // already let go.
    for (int number : std::vector<int>(held))
        if (Contains(held, number))
            call(number);
}
int FirstOf(const std::vector<int>& held) { return held.empty() ? -1 : held.front(); }

// Whoever holds an input must be fed, or it would hold it for ever.
void Claim(InputHandler* handler)
{
    if (InputMaster* master = GlobalGameObjects::InputMaster())
        master->ClaimInputHandler(handler);
}

float ShopWidth()
{
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    return shop ? shop->GetCurrentWidth() : 0;
}
}

// While one lives, its press counts as ended: an end that leads to another end of the same press stops there.
class InputHandler::Ending
{
public:
    Ending(std::vector<Press>& list, Press press) : mList(list), mPress(press) { mList.push_back(press); }
    // The same press can be in the list twice, when ReleaseAllInputs runs inside that pad's own
    // end. Equal entries are interchangeable, so taking out the first match still leaves one for
    // the outer Ending.
    ~Ending() { mList.erase(std::find(mList.begin(), mList.end(), mPress)); }

private:
    std::vector<Press>& mList;
    Press mPress;
};

// ---------------------------------------------------------------- Coming and going

void InputHandler::Start()
{
    if (InputMaster* master = GlobalGameObjects::InputMaster())
        master->RegisterInputHandler(this);
    mCameraController = GlobalGameObjects::CameraController();
    // UpdateInputs does nothing until this is set, so a press claimed before Start gets its begin
    // but no updates yet.
    initialized = true;
    CalculateColliderBounds();
}

void InputHandler::Destroyed()
{
    if (Engine::IsQuitting() || Scenes::IsLoading())
        return;
    // A pad that another handler has claimed in the meantime keeps that claim. The pads go without
    // GamePadEnd here.
    for (int number : mClaimedControllerInput)
        if (GamePadDevice* pad = GamePadController::GetGamePad(number); pad && pad->IsClaimedBy(this))
            pad->SetIsClaimed(false, nullptr);
    mClaimedControllerInput.clear();
}

void InputHandler::AppPaused(bool paused)
{
    if (!paused)
        return;
    // Each end is told while the number is still in the list, so the lists are emptied afterwards.
    // Held pads are not touched by a pause.
    ForEachHeld(mClaimedTouches, [&](int finger) { EndTouch(LastKnown(finger)); });
    mClaimedTouches.clear();
    mLastTickTouches.clear();
    ForEachHeld(mClaimedMouseInputs, [&](int button) { EndMouse(button); });
    mClaimedMouseInputs.clear();
}

// ---------------------------------------------------------------- Taking and letting go

bool InputHandler::HasUserInput() const { return !mClaimedTouches.empty() || !mClaimedMouseInputs.empty() || !mClaimedControllerInput.empty(); }
int InputHandler::GetClaimedTouchIndex() const { return FirstOf(mClaimedTouches); }
int InputHandler::GetClaimedMouseIndex() const { return FirstOf(mClaimedMouseInputs); }
int InputHandler::GetClaimedGamepadIndex() const { return FirstOf(mClaimedControllerInput); }

void InputHandler::ClaimTouch(const Touch& touch)
{
    if (Contains(mClaimedTouches, touch.fingerId))
        return;
    Claim(this);
    // The finger is entered with its present state before TouchBegin runs, so that TouchBegin
    // already finds it held and the first movement is measured from here. A finger that is held
    // already gets no second begin.
    mClaimedTouches.push_back(touch.fingerId);
    mLastTickTouches[touch.fingerId] = touch;
    TouchBegin(touch.fingerId);
}

void InputHandler::ClaimMouseInput(int buttonNumber)
{
    Claim(this);
    mLastTicksMousePosition = Input::MousePosition();
    // The button is listed once, but unlike a finger it gets MouseBegin again with each claim,
    // even if it was already held.
    if (!Contains(mClaimedMouseInputs, buttonNumber))
        mClaimedMouseInputs.push_back(buttonNumber);
    MouseBegin(buttonNumber);
}

void InputHandler::ClaimControllerInput(int number)
{
    GamePadDevice* pad = GamePadController::GetGamePad(number);
    if (!pad || !WantsToClaim())
        return;
    // Comes before the check for a repeated claim: claiming a held pad again renews the mark on
    // the device without a second GamePadBegin.
    pad->SetIsClaimed(true, this);
    if (Contains(mClaimedControllerInput, number))
        return;
    Claim(this);
    mClaimedControllerInput.push_back(number);
    GamePadBegin(number);
}

void InputHandler::ReleaseTouchInput(int fingerId)
{
    std::erase(mClaimedTouches, fingerId);
    mLastTickTouches.erase(fingerId);
}

void InputHandler::ReleaseMouseInput(int mouseBtn)
{
    std::erase(mClaimedMouseInputs, mouseBtn);
}

void InputHandler::ReleaseControllerInput(int number)
{
    // The number leaves the list before the end is told. If GamePadEnd asks for the same release
    // again, it finds nothing to erase and returns here.
    if (std::erase(mClaimedControllerInput, number) == 0)
        return;
    if (GamePadDevice* pad = GamePadController::GetGamePad(number))
    {
        // Mark and cursor are taken back just where they still point to this handler; another one
        // may have them by now.
        if (pad->IsClaimedBy(this))
            pad->SetIsClaimed(false, nullptr);
        if (pad->GetCursorOver() == this)
            pad->SetCursorOver(nullptr);
    }
    EndPad(number);
}

void InputHandler::ReleaseAllInputs(bool callInputEndMethods)
{
    // Ends come before releases, so that the end methods still see the press as held. Mouse
    // buttons go first, then fingers, then pads.
    ForEachHeld(mClaimedMouseInputs, [&](int button) {
        if (callInputEndMethods)
            EndMouse(button);
        ReleaseMouseInput(button);
    });
    ForEachHeld(mClaimedTouches, [&](int finger) {
        if (callInputEndMethods)
            EndTouch(LastKnown(finger));
        ReleaseTouchInput(finger);
    });
    ForEachHeld(mClaimedControllerInput, [&](int number) {
        if (callInputEndMethods)
            EndPad(number);
        // ReleaseControllerInput tells the end by itself. With the press marked as ending it stays
        // silent, either because the end was told just above or because the caller wants none.
        const Ending isTold(mEnding, { Device::kPad, number });
        ReleaseControllerInput(number);
    });
}

void InputHandler::GiveInputsToHandler(InputHandler& target)
{
    // Read before the release, which empties the lists. The first press of each kind is handed on;
    // further ones just end here.
    const int button = GetClaimedMouseIndex();
    const int finger = GetClaimedTouchIndex();
    const int number = GetClaimedGamepadIndex();
    ReleaseAllInputs(true);
    if (button >= 0)
        target.ClaimMouseInput(button);
    // A finger that the device no longer reports cannot go on at the target.
    if (Touch touch; finger >= 0 && Helper::GetTouchByFingerId(finger, touch))
        target.ClaimTouch(touch);
    if (number < 0)
        return;
    // A target that doesn't want to claim still hears that the pad hit it.
    target.WantsToClaim() ? target.ClaimControllerInput(number) : target.HitControllerInput(number);
    if (GamePadDevice* pad = GamePadController::GetGamePad(number))
        pad->SetCursorOver(nullptr);
}

// ---------------------------------------------------------------- The end of a press, told once

template <class Call> void InputHandler::End(Press press, const Call& call)
{
    // An end method may release its own press and so come back here; the second call returns
    // without effect.
    if (Contains(mEnding, press))
        return;
    const Ending now(mEnding, press);
    call();
}

void InputHandler::EndTouch(const Touch& touch)
{
    End({ Device::kTouch, touch.fingerId }, [&] { TouchEnded(touch.fingerId, touch); });
}

void InputHandler::EndMouse(int button)
{
    End({ Device::kMouse, button }, [&] { MouseEnded(button); });
}

void InputHandler::EndPad(int number)
{
    End({ Device::kPad, number }, [&] { GamePadEnd(number); });
}

// As it is now, or as it was before the device dropped it.
Touch InputHandler::LastKnown(int finger) const
{
    if (Touch touch; Helper::GetTouchByFingerId(finger, touch))
        return touch;
    const auto found = mLastTickTouches.find(finger);
    // A finger that is neither on the device nor remembered gives a cancelled touch with just its
    // number, so an end can still be told.
    return found == mLastTickTouches.end() ? Touch{ finger, {}, TouchPhase::kCanceled } : found->second;
}

// ---------------------------------------------------------------- Each frame

void InputHandler::UpdateInputs(bool updateTouches, bool updateMouse, bool updateGamepad)
{
    if (!initialized)
        return;
    if (updateTouches)
        UpdateTouches();
    if (updateMouse)
        UpdateMouse();
    if (updateGamepad)
        UpdateGamePads();
}

void InputHandler::UpdateTouches()
{
    const std::vector<Touch>& touches = Input::Touches();
    for (size_t i = touches.size(); i-- > 0;)
        if (Contains(mClaimedTouches, touches[i].fingerId))
            UpdateTouch(touches[i]);
    EndLostTouches();
}

void InputHandler::UpdateTouch(const Touch& touch)
{
    const int finger = touch.fingerId;
    if (touch.phase != TouchPhase::kEnded && touch.phase != TouchPhase::kCanceled)
    {
        TouchUpdate(finger, GetTouchDelta(touch), touch);
        // Stored after TouchUpdate, so the movement is against the previous frame: from x 100 to
        // 130 gives 30. It is looked up anew because TouchUpdate may have released the finger,
        // which must not be entered again.
        if (const auto last = mLastTickTouches.find(finger); last != mLastTickTouches.end())
            last->second = touch;
        return;
    }
    EndTouch(touch);
    std::erase(mClaimedTouches, finger);
    mLastTickTouches.erase(finger);
}

// Devices drop fingers without a word, and a finger may be lifted while touches are blocked.
void InputHandler::EndLostTouches()
{
    ForEachHeld(mClaimedTouches, [&](int finger) {
        Touch touch;
        if (Helper::GetTouchByFingerId(finger, touch))
            return;
        LogInfo("Removed leaked touch in InputHandler: " + name());
        EndTouch(LastKnown(finger));
        ReleaseTouchInput(finger);
    });
}

void InputHandler::UpdateMouse()
{
    const float wheel = InputMaster::MouseWheel();
    // The wheel belongs to no button: it is passed on even when none is held. Values up to 0.001
    // count as no turn.
    if (std::abs(wheel) > 0.001f)
        MouseWheelUpdate(wheel);
    ForEachHeld(mClaimedMouseInputs, [&](int button) {
        if (Input::Button(button))
            return MouseUpdate(button, GetMouseDelta());
        EndMouse(button);
        ReleaseMouseInput(button);
    });
    // Moved on after all buttons have been served, so that each of them gets the same movement.
    mLastTicksMousePosition = Input::MousePosition();
}

void InputHandler::UpdateGamePads()
{
    ForEachHeld(mClaimedControllerInput, [&](int number) {
        GamePadDevice* pad = GamePadController::GetGamePad(number);
        if (pad && pad->IsActive())
            GamePadUpdate(*pad, GetCursorDelta(*pad));
        else
            ReleaseControllerInput(number);
    });
}

Vector2 InputHandler::GetMouseDelta() const { return Input::MousePosition() - mLastTicksMousePosition; }

Vector2 InputHandler::GetTouchDelta(const Touch& touch) const
{
    const auto last = mLastTickTouches.find(touch.fingerId);
    return last == mLastTickTouches.end() ? Vector2() : touch.position - last->second.position;
}

Vector2 InputHandler::GetCursorDelta(GamePadDevice& gamePad)
{
    // Pixels for this frame, scaled by the screen's width for both directions: at 1280 the factor
    // is 1, at 2560 it is 2, so the cursor takes equally long to cross either screen.
    const float speed = Time::DeltaTime() * GamePadController::CURSOR_SPEED * static_cast<float>(Screen::Width()) / 1280;
    const auto along = [&](GamePadAxis stick, GamePadAxis dPad) {
        // Stick and cross add up, but not beyond full tilt: 0.8 and 1 give 1. A sum within 0.01 of
        // the middle counts as no movement.
        const float tilt = std::clamp(gamePad.GetAxis(stick) + gamePad.GetAxis(dPad), -1.f, 1.f);
        return std::abs(tilt) > 0.01f ? tilt * speed : 0;
    };
    return { along(GamePadAxis::kAxisLeftAnalogX, GamePadAxis::kAxisDPadX), along(GamePadAxis::kAxisLeftAnalogY, GamePadAxis::kAxisDPadY) };
}

void InputHandler::AfterUpdate()
{
    if (!mDetectMouseStates)
        return;
    const Collider* collider = Get<Collider>();
    if (!collider)
        return;
    // Compared with the last frame's answer: entering gives HoverBegan, each further frame
    // HoverStays, and leaving HoverEnded.
    const bool hovering = Helper::CheckIfScreenpositionIsOnCollider(*collider, Input::MousePosition());
    if (hovering)
        lastTickHovering ? HoverStays() : HoverBegan();
    else if (lastTickHovering)
        HoverEnded();
    lastTickHovering = hovering;
}

// ---------------------------------------------------------------- The box around its colliders

bool InputHandler::CalculateColliderBounds()
{
    if (!Helper::CalculateCombinedBoundsForColliders(object()->AllInChildren<Collider>(), transform()->position(), _minColliderDimensions,
            _maxColliderDimensions, _averageColliderCenter))
        return false;
    // Remembered just on success. After a failure the old scale stays, so as long as it differs
    // from the present one the getters try again.
    mScaleWhenCalculatedColliderBounds = transform()->localScale();
    return true;
}

// The box is kept as it would be without the mirroring.
void InputHandler::RecalculateColliderSize()
{
    if (!CalculateColliderBounds() || transform()->localScale().x >= 0)
        return;
    // Mirroring swaps the two sides and their signs: -1 to 3 becomes -3 to 1, with the width still
    // 4. The exchange hands out the old maximum while it sets the new one.
    _minColliderDimensions.x = -std::exchange(_maxColliderDimensions.x, -_minColliderDimensions.x);
    _averageColliderCenter.x = -_averageColliderCenter.x;
}

bool InputHandler::ShouldRecalculateColliderBounds() const { return transform()->localScale() != mScaleWhenCalculatedColliderBounds; }

void InputHandler::UpdateBounds()
{
    if (ShouldRecalculateColliderBounds())
        RecalculateColliderSize();
}

Vector3 InputHandler::minColliderDimensions()
{
    UpdateBounds();
    return _minColliderDimensions;
}

Vector3 InputHandler::maxColliderDimensions()
{
    UpdateBounds();
    return _maxColliderDimensions;
}

Vector3 InputHandler::averageColliderCenter()
{
    UpdateBounds();
    // Undoes the flip of the stored centre, so the caller gets it on the side where the mirrored
    // object really has it. The minimum and maximum are handed out unmirrored.
    const float mirrored = transform()->localScale().x < 0 ? -1.f : 1.f;
    return { mirrored * _averageColliderCenter.x, _averageColliderCenter.y, _averageColliderCenter.z };
}

// ---------------------------------------------------------------- Where it is

float InputHandler::GetInputValue(Vector2)
{
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    if (!world)
        return 1;
    const float near = world->worldMin.y;
    // The y of the world's limits is compared with z here. With limits 0 and 10, an object at z
    // 2.5 has depth 0.25 and is worth 0.75. In front of the near limit it is worth 1; far behind,
    // the cap leaves 0.001, so the value stays above zero.
    const float depth = (transform()->position().z - near) / (world->worldMax.y - near);
    return depth < 0 ? 1 : 1 - std::min(depth, 0.999f);
}

InputArea* InputHandler::GetInputArea()
{
    // The last answer is kept while that area is active, even if another one has become active
    // too.
    if (mLastInputArea && mLastInputArea->isActiveAndEnabled())
        return mLastInputArea;
    // The children are searched once. Inactive ones are included, so an area that is switched on
    // later is found; one added later is not.
    if (!std::exchange(mInputAreasFound, true))
        for (InputArea* area : object()->AllInChildren<InputArea>(Inactive::Include))
            mInputAreas.push_back(area);
    const auto active = std::find_if(mInputAreas.begin(), mInputAreas.end(), [](const Ref<InputArea>& area) { return area && area->isActiveAndEnabled(); });
    mLastInputArea = active == mInputAreas.end() ? nullptr : active->get();
    return mLastInputArea;
}

Camera* InputHandler::GetReferenceCamera() { return object()->layer() == LayerID::UI ? GlobalGameObjects::UICamera() : Camera::Game(); }

Vector3 InputHandler::GetHighlightedSize()
{
    const BoxCollider* box = InChildren<BoxCollider>();
    return box ? box->bounds().extents * 2 : Vector3();
}

Vector3 InputHandler::GetHighlightedPosition()
{
    const BoxCollider* box = InChildren<BoxCollider>();
    return box ? box->bounds().center : transform()->position();
}

Vector3 InputHandler::GetPositionForDecayBar()
{
    const Camera* game = Camera::Game();
    const Camera* interface = GlobalGameObjects::UICamera();
    if (!game || !interface)
        return transform()->position();
    constexpr float depth = 2;
    // At least 0.5 above the object's position, also for flat or empty boxes. The point goes
    // through the game camera to the screen and from there through the interface camera to a depth
    // of 2; buttonOffset is then added on the interface.
    const Vector3 top = transform()->position() + Vector3::up() * std::max(maxColliderDimensions().y, 0.5f);
    const auto* data = Get<PlaceableObjectData>();
    return interface->ScreenToWorld({ Vector2(game->WorldToScreen(top)), depth }) + Vector3::up() * (data ? data->buttonOffset : 0);
}

Vector3 InputHandler::ClampInScreenBounds(Vector3 target, bool clampHorizontal, bool clampVertical)
{
    const Camera* camera = GetReferenceCamera();
    if (!camera)
        return target;
    const Vector3 seen = camera->WorldToScreen(target);
    Vector3 free = seen;
    if (clampHorizontal)
        free.x = std::max(std::min(seen.x, static_cast<float>(Screen::Width())), ShopWidth());
    if (clampVertical)
        free.y = std::max(std::min(seen.y, static_cast<float>(Screen::Height()) - Config::GetAdHeight(true)), 0.f);
    // A point that needed no clamping is returned as it came, without the rounding of a way to the
    // screen and back. Otherwise the depth from WorldToScreen is kept.
    return free.x == seen.x && free.y == seen.y ? target : camera->ScreenToWorld(free);
}

void InputHandler::ApplyCameraScrolling(Vector2 screenPosition, Vector2 startPosition, bool scrollUpwards, bool zoomOutAtBottomEdge)
{
    const auto width = static_cast<float>(Screen::Width());
    const float edge = CameraController::SCREEN_RATIO_OF_SCROLLING * width;
    const float shop = ShopWidth();
    // A drag is told apart by its start position; a new one has to earn the scrolling again.
    if (startPosition != mLastScrollingInputStartPosition)
    {
        mLastScrollingInputStartPosition = startPosition;
        mLastScrollingInputPosition = screenPosition;
        mScrollingInputDeltaX = 0;
        mAllowScrollingAtScreenBorder = false;
    }
    if (!mAllowScrollingAtScreenBorder)
    {
        constexpr float kLeast = 0.01f;                 // of the screen's width
        const bool isLeft = screenPosition.x < shop + edge;
        const bool isRight = screenPosition.x > width - edge;
        const float moved = screenPosition.x - mLastScrollingInputPosition.x;
        const float room = std::abs(screenPosition.x - (isLeft ? shop : width));       // also beyond it: an item comes out of the shop
        // Adds up movement towards the edge. Movement away takes from it, but not below zero, so
        // turning back to the edge counts at once.
        mScrollingInputDeltaX = std::max(mScrollingInputDeltaX + (isLeft ? -moved : moved), 0.f);
        mLastScrollingInputPosition = screenPosition;
        // What is taken near the edge may just be put down there. Who pushes it most of the way to the edge wants to go on.
        mAllowScrollingAtScreenBorder = (!isLeft && !isRight) || mScrollingInputDeltaX > std::max(room, kLeast * width);
    }
    if (mAllowScrollingAtScreenBorder && mCameraController)
        mCameraController->ApplyCameraScrolling(screenPosition, startPosition, scrollUpwards, zoomOutAtBottomEdge);
}
