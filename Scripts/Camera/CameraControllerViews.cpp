// Where the camera goes by itself.

#include "Scripts/Camera/CameraController.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ScreenSizeController.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Tween/TweenComponent.h"
#include "Scripts/Tween/TweenValueMove.h"
#include "Scripts/World/WorldConstraints.h"

static constexpr Vector3 kMenuPosition = { -41, 13, -31 };
static constexpr float kMenuFieldOfView = 21.5f;
static constexpr float kMenuFarPlane = 120;
static constexpr float kGameFieldOfView = 25;
static constexpr float kGameFarPlane = 100;
static constexpr float kZoomedFieldOfView = 5;
static constexpr auto kEasing = Tween::TweenType::kTweenSineInOut;

// ---------------------------------------------------------------- Where it stands

void CameraController::SetPosition(Vector3 newPosition) { transform()->setPosition(newPosition); }
void CameraController::MoveCamera(Vector3 delta) { transform()->Translate(delta); }
void CameraController::UpdateGamePosition() { mGamePosition = transform()->position(); }

// Leaves mGamePosition alone, so the player's place in the game outlives the jump to the menu.
void CameraController::ShowMenuView()
{
    SetPosition(kMenuPosition);
    UpdateFieldOfView(kMenuFieldOfView);
    UpdateFarClipPlane(kMenuFarPlane);
}

// An interruption counts as the game if the state before it was the game; a pause reached from
// elsewhere doesn't. Without a handler CameraPosition falls back on the remembered place.
bool CameraController::IsInGame() const
{
    using State = StateHandler::State;
    const StateHandler* handler = GlobalGameObjects::StateHandler();
    if (!handler)
        return false;
    const State state = handler->GetState();
    const bool interrupted = state == State::Pause || state == State::EnvironmentChange || state == State::CloudSaveReload;
    return state == State::Game || (interrupted && handler->GetLastState() == State::Game);
}

// Outside the game the transform may stand at kMenuPosition, which must not end up in the
// savegame.
Vector3 CameraController::CameraPosition() const { return IsInGame() ? transform()->position() : mGamePosition; }

// Changes the remembered place, not the transform; MoveCamera(time, false) travels there. One NaN
// or infinite component is enough to drop the whole position for the default.
void CameraController::SetCameraPosition(Vector3 position)
{
    const bool isPlace = std::isfinite(position.x) && std::isfinite(position.y) && std::isfinite(position.z);
    mGamePosition = isPlace ? position : kDefaultGamePosition;
}

bool CameraController::PointIsCloseToScreenEdge(Vector2 screenPoint) const
{
    const auto isClose = [](float place, int size) {
        const float edge = SCREEN_RATIO_OF_SCROLLING * static_cast<float>(size);
        return place < edge || place > static_cast<float>(size) - edge;
    };
    return isClose(screenPoint.x, Screen::Width()) || isClose(screenPoint.y, Screen::Height());
}

// ---------------------------------------------------------------- Something is dragged to the edge

bool CameraController::ApplyCameraScrolling(Vector2 screenPosition, Vector2, bool scrollUpwards, bool zoomOutAtBottomEdge)
{
    if ((mInputHandler && mInputHandler->HasUserInput()) || mScrolledByGamePad)
        return false;
    ScrollSideways(screenPosition.x);
    ScrollUpAndDown(screenPosition, scrollUpwards, zoomOutAtBottomEdge);
    return true;
}

// The nearer to the edge, the faster.
void CameraController::ScrollSideways(float x)
{
    const float width = static_cast<float>(Screen::Width());
    const float edge = SCREEN_RATIO_OF_SCROLLING * width;
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    // The shop widens the left strip by its current width. Without it, on a screen 1000 wide, x =
    // 50 pushes with -0.75 and x = 900 with 0.5; from 200 to 800 nothing happens.
    const float leftEdge = edge + (shop ? shop->GetCurrentWidth() : 0);
    if (x >= leftEdge && x <= width - edge)
        return;
    const float place = transform()->position().x;
    const ObjectBounds inner = innerBounds();
    // With the camera at its left end, the left half gets into the lower branch. There the
    // quotient is above 1 and cut to 1, so the push is 0.
    if (x <= static_cast<float>(Screen::Width() / 2) && place > inner.minX)
    {
        // Going left moves the focused area to the right on the screen, so the push ends once its
        // right side reaches 95 % of the width. The other direction mirrors this with 5 %.
        if (!mHasFocus || mFocusScreenPositionMax < 0.95f * width)
            Push(-(1 - std::min(x / leftEdge, 1.f)));
    }
    else if (place < inner.maxX && (!mHasFocus || mFocusScreenPositionMin > 0.05f * width))
        Push(1 - std::min((width - x) / edge, 1.f));
}

// Sideways; a strong push first ends a movement the other way.
void CameraController::Push(float strength)
{
    StopRoutine(mScrollToPointAction);                  // it would hold the view back
    const float limited = Clamp(strength, -1.f, 1.f);
    if (std::abs(limited) > 0.7f && mMoveDelta.x * limited < 0)
        mMoveDelta.x = 0;
    mMoveDelta.x += limited * defaultMoveAccelerationX * Time::DeltaTime();
}

void CameraController::ScrollUpAndDown(Vector2 screenPosition, bool scrollUpwards, bool zoomOutAtBottomEdge)
{
    static constexpr float kSpeed = 0.8f;
    static constexpr float kAtTheEnd = 0.1f;
    const float height = static_cast<float>(Screen::Height());
    const float edge = SCREEN_RATIO_OF_SCROLLING * height;
    const Vector3 position = transform()->position();
    const Vector2 limits = GetYBoundsForDepth(position.z);
    const float step = kSpeed * defaultMoveAccelerationY * Time::DeltaTime();
    // Screen y counts from the bottom. Going up needs scrollUpwards, going down doesn't. Both need
    // more than 0.1 to the limit at this depth: at 5.25 with a lowest height of 5.2 it stays.
    if (screenPosition.y < edge)
    {
        if (zoomOutAtBottomEdge)
            mMoveDelta += ZoomWithCenter(-Time::DeltaTime(), screenPosition);
        else if (std::abs(position.y) - std::abs(limits.x) > kAtTheEnd)
            mMoveDelta.y -= step;
    }
    else if (screenPosition.y > height - edge && scrollUpwards && std::abs(limits.y) - std::abs(position.y) > kAtTheEnd)
        mMoveDelta.y += step;
}

// ---------------------------------------------------------------- Something is shown

void CameraController::FocusTarget(Vector3 position, Vector2 size)
{
    mHasFocus = true;
    if (const WorldConstraints* world = GlobalGameObjects::WorldConstraints())
    {
        // How far the area sticks out: negative on the left, positive on the right, 0 if it
        // doesn't. With worldMax.x at 20, an area from 18 with a width of 5 gives 3.
        mBorderOffsetLeft = std::min(position.x - world->worldMin.x, 0.f);
        mBorderOffsetRight = std::max(position.x + size.x - world->worldMax.x, 0.f);
    }
    StopRoutine(mFocusAction);
    mFocusAction = StartRoutine(Focus(position, size));
}

// Doesn't stop the routine: Focus sees the flag when it goes on, leaves its first loop and takes
// the extra room back.
void CameraController::ResetFocus()
{
    mHasFocus = false;
    mFocusScreenPositionMin = 0;
    mFocusScreenPositionMax = 0;
}

Routine CameraController::Focus(Vector3 position, Vector2 size)
{
    static constexpr float kShrinkPerSecond = 7.5f;     // of the room outside the pasture, once it isn't needed any more
    while (mHasFocus)
    {
        const Vector2 screen(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()));
        mFocusScreenPositionMin = mCamera->WorldToScreen(position).x;
        mFocusScreenPositionMax = mCamera->WorldToScreen(position + size).x;
        // Plays a dragged pointer: an end of the screen pushes with full strength, the middle
        // doesn't unless the shop's strip reaches it. The right side goes first; for an area too
        // wide for the screen, ScrollSideways refuses to go left while that side is at 95 % or
        // beyond.
        float x = screen.x / 2;
        if (mFocusScreenPositionMax > 0.97f * screen.x)
            x = screen.x;
        else if (mFocusScreenPositionMin < 0.03f * screen.x)
            x = 0;
        ApplyCameraScrolling({ x, screen.y / 2 }, {}, false, false);
        co_await NextFrame();
    }
    // The room shrinks bit by bit, so that the bounds don't jump: 3 units take 0.4 seconds. The
    // loop ends at exactly 0, so the steps have to land on it.
    while (mBorderOffsetLeft != 0 || mBorderOffsetRight != 0)
    {
        mBorderOffsetLeft = MoveTowards(mBorderOffsetLeft, 0, kShrinkPerSecond * Time::DeltaTime());
        mBorderOffsetRight = MoveTowards(mBorderOffsetRight, 0, kShrinkPerSecond * Time::DeltaTime());
        co_await NextFrame();
    }
}

void CameraController::ScrollToPoint(Vector3 worldPos, Vector3 targetScreenPos, float speedFactor)
{
    StopRoutine(mScrollToPointAction);
    mScrollToPointAction = StartRoutine(Scroll(worldPos, targetScreenPos, speedFactor));
}

// Only sideways: the player may zoom meanwhile, and the point stands higher or lower then.
Routine CameraController::Scroll(Vector3 worldPos, Vector3 targetScreenPos, float speedFactor)
{
    static constexpr float kSpeed = 10;
    while (true)
    {
        const Vector3 onScreen = mCamera->WorldToScreen(worldPos);
        // Both points are taken at depth 1, so the distance is in world units there, not in
        // pixels. Positive: the point is too far right, and the camera has to go right.
        const float off = mCamera->ScreenToWorld({ onScreen.x, onScreen.y, 1 }).x - mCamera->ScreenToWorld({ targetScreenPos.x, targetScreenPos.y, 1 }).x;
        const ObjectBounds inner = innerBounds();
        const float place = transform()->position().x;
        const bool isAtEnd = off > 0 ? place >= inner.maxX : place <= inner.minX;
        const bool playerMoves = (mInputHandler && mInputHandler->HasUserInput()) || mGamepadAxisMoved;
        // Full speed from a distance of 1, slower below: with a factor of 1, 0.5 gives 5 units per
        // second, and at about 0.01 kStandstill is reached and the routine ends.
        const float speed = speedFactor * Clamp(off, -1.f, 1.f) * kSpeed;
        if (std::abs(speed) <= kStandstill || isAtEnd || playerMoves)
            co_return;
        // Set anew in each frame, not added, so it replaces what others gave the sideways speed.
        mMoveDelta.x = speed;
        co_await NextFrame();
    }
}

// ---------------------------------------------------------------- Menu and game

void CameraController::UpdateFieldOfView(float degrees) { mCamera->setFieldOfView(degrees); }
void CameraController::UpdateFarClipPlane(float distance) { mCamera->setFarPlane(distance); }

void CameraController::UpdateViewport(float height)
{
    mCamera->setViewport({ 0, 0, 1, height });
    if (mScreenSizeController)
        mScreenSizeController->UpdateBannerCamera(1 - height);
}

void CameraController::RunTween(TweenComponent& runner, float menu, float game, float time, bool reverse, void (CameraController::*set)(float))
{
    runner.RunInternally({ std::make_shared<TweenValue>(reverse ? game : menu, reverse ? menu : game, time, kEasing, [this, set](float value) { (this->*set)(value); }) });
}

void CameraController::MoveCamera(float time, bool reverse)
{
    const float height = static_cast<float>(Screen::Height());
    // The share of the height left for the game: 1000 with a banner of 100 gives 0.9, and at the
    // end UpdateViewport hands the other 0.1 to the banner's camera.
    const float belowBanner = (height - Config::GetAdHeight(false)) / height;
    // The way back starts at the remembered place, not where the camera stands; without
    // UpdateGamePosition before it, the view sets out from an older place.
    const Vector3 from = reverse ? mGamePosition : kMenuPosition;
    const Vector3 to = reverse ? kMenuPosition : mGamePosition;
    positionTween->RunInternally({ std::make_shared<TweenValueMove>(transform(), from, to, time, kEasing) });
    RunTween(*farTween, kMenuFarPlane, kGameFarPlane, time, reverse, &CameraController::UpdateFarClipPlane);
    RunTween(*fieldTween, kMenuFieldOfView, kGameFieldOfView, time, reverse, &CameraController::UpdateFieldOfView);
    RunTween(*viewportTween, 1, belowBanner, time, reverse, &CameraController::UpdateViewport);
}

void CameraController::ZoomFieldOfView(float duration, bool zoomIn)
{
    // Comes before fieldOfView() is read, so that the new tween starts from the angle this leaves.
    fieldTween->Skip();
    RunTween(*fieldTween, mCamera->fieldOfView(), zoomIn ? kZoomedFieldOfView : kGameFieldOfView, duration, false, &CameraController::UpdateFieldOfView);
}

void CameraController::HideAdBanner(bool hide)
{
    Config::HideAds(hide);
    if (mScreenSizeController)
        mScreenSizeController->CheckForResize(false);
}
