// CameraController.h
// The player's view of the pasture. A finger or the mouse drags it, and it slides on when it is let go; two fingers,
// the wheel and the pad zoom towards a point. It moves by itself, too: when something is dragged to the edge of the
// screen, when a lesson points at something, and between the menu and the game.
//
// What the player does is only collected; the camera moves in its own step, while the game is played.
#pragma once

#include "Engine/Core/Ticker.h"
#include "Scripts/Camera/ObjectBounds.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <unordered_map>

class Camera;
class ModularInputHandler;
class ScreenSizeController;
class TweenComponent;

class CameraController : public IInputModule, public ISavegameSerializeable
{
public:
    enum class CameraState
    {
        kDefault = 0,
        kBlockUserInputs = 1,
    };

    static constexpr float SCREEN_RATIO_OF_SCROLLING = 0.2f;        // of the screen's width, at each edge

    CameraState CurrentState() const { return mState; }
    void SetState(CameraState state) { mState = state; }

    // ---- where it is
    ObjectBounds GetBounds() const { return bounds(); }
    void SetPosition(Vector3 newPosition);
    void MoveCamera(Vector3 delta);
    Vector3 CameraPosition() const;                     // in the game, also while the menu is shown; saved
    void SetCameraPosition(Vector3 position);
    Vector3 GetGamePosition() const { return mGamePosition; }
    void UpdateGamePosition();                          // remembers where it stands now
    bool PointIsCloseToScreenEdge(Vector2 screenPoint) const;

    // ---- it moves by itself
    // Something is dragged: near the edge the view moves on. False when the camera itself is in the player's hand.
    bool ApplyCameraScrolling(Vector2 screenPosition, Vector2 startPosition, bool scrollUpwards, bool zoomOutAtBottomEdge) override;
    void FocusTarget(Vector3 position, Vector2 size);   // keeps an area in view, even outside the pasture
    void ResetFocus();
    // Until the point in the world shows there, the player moves the camera, or the pasture ends.
    void ScrollToPoint(Vector3 worldPos, Vector3 targetScreenPos, float speedFactor);
    void MoveCamera(float time, bool reverse);          // from the menu into the game; reversed: back
    void ZoomFieldOfView(float duration, bool zoomIn);
    void HideAdBanner(bool hide);

    // ---- the player's hand
    bool TouchBegin(int fingerId) override;
    bool TouchUpdate(int fingerId, Vector2 movement, const Touch& touch) override;
    bool TouchEnded(int fingerId, const Touch& touch, bool justCleanUp) override;
    bool MouseBegin(int button) override;
    bool MouseUpdate(int button, Vector2 movement) override;
    bool MouseEnded(int button, bool justCleanUp) override;
    bool MouseWheelUpdate(float wheel) override;

    void OnLoad(const AttributeKinds& kinds) override;

protected:
    void Start() override;
    void Update() override;

private:
    struct MovementDeltaAtTime
    {
        float time;                                     // when it is forgotten; in the tilt's buffer: how long it took
        Vector3 movementDelta;
    };
    static const ComponentClass<CameraController> registered;

    static constexpr Vector3 kDefaultGamePosition = { 0, 5.25f, -12.5f };
    static constexpr float kStandstill = 0.1f;          // units per second: what is slower stops

    bool isBlocked() const { return mState == CameraState::kBlockUserInputs; }

    // ---- how far it may go; between the inner bounds and the outer ones it is drawn back
    ObjectBounds bounds() const { return BoundsWithin(2); }
    ObjectBounds innerBounds() const { return BoundsWithin(3); }
    ObjectBounds BoundsWithin(float border) const;
    Vector2 GetYBoundsForDepth(float depth) const;      // lowest, highest
    Vector3 CameraPositionInBounds(Vector3 position) const;

    // ---- what fingers and sticks ask for
    Vector3 GetPositionOnPlane(Vector2 screenPos) const;
    Vector3 GetTargetDelta(Vector2 screenPos, Vector2 lastScreenPos) const;
    Vector3 ZoomWithCenter(float power, Vector2 target) const;
    Vector3 MoveAcceleration() const { return { defaultMoveAccelerationX, defaultMoveAccelerationY, defaultMoveAccelerationZ }; }
    int GetValidTouchCount() const;
    std::vector<Vector2> HeldTouches() const;
    Vector2 CalculateTouchCenter() const;
    Vector3 GetAverageFromLastDeltas() const;
    void RememberMovement(Vector3 movement);
    void Fling();
    void HandleGamepadInputs();
    bool HandleGamepad(GamePadDevice& pad);
    void HandleTouches();
    void HandleMultiTouch();
    void UpdateAccelerometer();

    // ---- the step
    void ChangeMoveDelta();
    void LimitMoveDelta();
    float EdgeFactor(float movement) const;
    void DampMovement();
    void SnapBackFromEdges();
    void HandleLastDeltas();
    void Slide(float seconds);

    // ---- CameraControllerViews.cpp
    bool IsInGame() const;
    void ShowMenuView();
    void ScrollSideways(float x);
    void Push(float strength);
    void ScrollUpAndDown(Vector2 screenPosition, bool scrollUpwards, bool zoomOutAtBottomEdge);
    Routine Focus(Vector3 position, Vector2 size);
    Routine Scroll(Vector3 worldPos, Vector3 targetScreenPos, float speedFactor);
    void UpdateFieldOfView(float degrees);
    void UpdateFarClipPlane(float distance);
    void UpdateViewport(float height);
    void RunTween(TweenComponent& runner, float menu, float game, float time, bool reverse, void (CameraController::*set)(float));

    // Set in the scene.
    float minZ = -12.5f;                                // farthest from the pasture
    float maxZ = -7;
    float inputPlaneZ = 3;                              // fingers drag the points at this depth
    float defaultMoveAccelerationX = 25;
    float defaultMoveAccelerationY = 25;
    float defaultMoveAccelerationZ = 25;

    CameraState mState = CameraState::kDefault;
    Ref<Camera> mCamera;
    Ref<ModularInputHandler> mInputHandler;
    Ref<ScreenSizeController> mScreenSizeController;
    Vector3 mInitialCameraPosition;
    float mInitialPitch = 0;                            // degrees downwards
    Vector3 mGamePosition = kDefaultGamePosition;

    Vector3 mMoveDelta;                                 // units per second; dies away by itself
    Ticker mTicker;                                     // of its changes
    Vector3 mImmediateMoveDelta;                        // of this frame
    Vector2 mLastPositionMouse;
    std::unordered_map<int, Vector2> mLastTouchInformation;         // where each finger was
    float mTouchLastDistance = 0;                       // of two fingers from their middle
    Vector2 mTouchCenter;
    std::vector<MovementDeltaAtTime> mLastMovementDeltas;           // for the slide when it's let go
    bool mScrolledByGamePad = false;
    bool mGamepadAxisMoved = false;
    Vector2 mLastTilt;
    std::vector<MovementDeltaAtTime> mAccelerometerBuffer;

    float mBorderOffsetLeft = 0;                        // more room while something out there is shown
    float mBorderOffsetRight = 0;
    float mFocusScreenPositionMin = 0;
    float mFocusScreenPositionMax = 0;
    bool mHasFocus = false;
    RoutineHandle mFocusAction;
    RoutineHandle mScrollToPointAction;

    Ref<TweenComponent> positionTween;
    Ref<TweenComponent> farTween;
    Ref<TweenComponent> fieldTween;
    Ref<TweenComponent> viewportTween;
};
