// InputHandler.h
// The base of everything that the player can touch: sheep, clouds, props, buttons, dialogs, the camera, the pad's
// cursor. InputMaster gives it a press when it lies under the finger and wants it; from then on it holds that
// finger, mouse button or pad and hears of its begin, of every frame, and once of its end.
//
// Positions on the screen are pixels from the lower left; movements are those since the last update.
// While a prop is being placed its own handler rests, and another one on the same object takes its part.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Engine/Platform/Input.h"
#include "Scripts/ObjectPool/IPoolable.h"

#include <unordered_map>

class Camera;
class CameraController;
class GamePadDevice;
class InputArea;

class InputHandler : public Behaviour, public IPoolable
{
public:
    // Who gets a press when several lie under the finger: the value of the press there times these.
    static constexpr float PRIORITY_DEFAULT = 100;
    static constexpr float PRIORITY_INGAME_LIMITTER = 100;
    static constexpr float PRIORITY_INGAME_PROPS = 100;
    static constexpr float PRIORITY_INGAME_USABLES = 100;
    static constexpr float PRIORITY_INGAME_CLOUDS = 100;
    static constexpr float PRIORITY_INGAME_SHEEP = 1000;
    static constexpr float PRIORITY_INGAME_RESOURCES = 1000;
    static constexpr float PRIORITY_INGAME_HIGHLIGHT = 1000;
    static constexpr float PRIORITY_INGAME_UI = 5000;
    static constexpr float PRIORITY_HUD_DEFAULT = 10000;            // from here on it always wins over the world
    static constexpr float PRIORITY_HUD_SHOP = 11000;
    static constexpr float PRIORITY_HUD_POPUPS = 12000;
    static constexpr float PRIORITY_HUD_IMPORTANT_MESSAGE = 13000;
    static constexpr float PRIORITY_PAUSE = 1000000;

    // Which world coordinate a drag keeps.
    enum class InputHeightMode
    {
        kModeDynamic = 0,               // as the speed of the finger says
        kModeFixY = 1,
        kModeFixZ = 2,
    };

    // ---- whether it takes a press
    virtual bool WantsToClaim() = 0;
    virtual bool ContinueOnPause() { return false; }                // can be touched while the game is paused
    virtual float GetInputValue(Vector2 screenPosition);            // 0..1: nearer things are worth more
    float GetPrioritizedInputValue(Vector2 screenPosition) { return GetInputValue(screenPosition) * mPriority; }
    float GetPriority() const { return mPriority; }
    void SetPriority(float priority) { mPriority = priority; }
    InputArea* GetInputArea();                                      // what narrows it right now, if anything

    // ---- what it holds
    virtual void ClaimTouch(const Touch& touch);
    virtual void ClaimMouseInput(int buttonNumber);
    virtual void ClaimControllerInput(int number);
    virtual void ReleaseTouchInput(int fingerId);                   // without an end
    virtual void ReleaseMouseInput(int mouseBtn);                   // without an end
    virtual void ReleaseControllerInput(int number);                // with its end
    void ReleaseAllInputs(bool callInputEndMethods);
    virtual void GiveInputsToHandler(InputHandler& target);         // ends the presses here; they go on there
    virtual bool HasUserInput() const;
    const std::vector<int>& GetClaimedTouches() const { return mClaimedTouches; }       // also one that is just ending
    int GetClaimedTouchIndex() const;                               // the first one; -1: none
    int GetClaimedMouseIndex() const;
    int GetClaimedGamepadIndex() const;
    virtual bool GamePadReleaseable(int) { return true; }

    // ---- a press touched it, but somebody else took it
    virtual void HitTouch(int) {}
    virtual void HitMouseInput(int) {}
    virtual void HitControllerInput(int) {}

    // InputMaster feeds it once a frame while it holds something; kinds that are blocked are left out.
    void UpdateInputs(bool updateTouches, bool updateMouse, bool updateGamepad);

    // ---- the box around its colliders, relative to the object's position and up to date with its scale
    Vector3 minColliderDimensions();
    Vector3 maxColliderDimensions();
    Vector3 averageColliderCenter();
    Vector3 colliderSize() { return maxColliderDimensions() - minColliderDimensions(); }
    virtual bool CalculateColliderBounds();                         // false when nothing there can be touched
    void RecalculateColliderSize();
    void UpdateBounds();
    bool ShouldRecalculateColliderBounds() const;

    // ---- for drags
    InputHeightMode GetHeightMode() const { return mHeightMode; }
    // The point moved into the free part of the screen, at its depth.
    virtual Vector3 ClampInScreenBounds(Vector3 target, bool clampHorizontal, bool clampVertical);
    // Moves the camera while something is dragged to the edge of the screen, but not right from a start at the edge.
    virtual void ApplyCameraScrolling(Vector2 screenPosition, Vector2 startPosition, bool scrollUpwards, bool zoomOutAtBottomEdge);

    // ---- how it is seen
    virtual Camera* GetReferenceCamera();                           // through which the player sees it
    virtual Camera* GetCameraForCursorHighlights() { return GetReferenceCamera(); }
    virtual Vector3 GetHighlightedSize();
    virtual Vector3 GetHighlightedPosition();
    virtual Vector3 GetPositionForDecayBar();                       // on the interface

    // ---- which shortcuts the pad has while it holds this
    virtual bool AllowShopHudToBeOpened() { return false; }
    virtual bool AllowResourceShopToBeOpened() { return false; }
    virtual bool AllowScreenshot() { return true; }
    void OpenResourceShop();

    // ---- the pool
    void OnActivated() override { RecalculateColliderSize(); }
    void OnDeactivated() override { ReleaseAllInputs(false); }

    bool offerToGamepad = true;                                     // the pad's way through dialogs passes over it otherwise

protected:
    void Start() override;
    void AfterUpdate() override;
    void Destroyed() override;
    void AppPaused(bool paused) override;

    // ---- the presses that it holds
    virtual void TouchBegin(int) {}
    virtual void TouchUpdate(int, Vector2, const Touch&) {}
    virtual void TouchEnded(int, const Touch&) {}
    virtual void MouseBegin(int) {}
    virtual void MouseUpdate(int, Vector2) {}
    virtual void MouseWheelUpdate(float) {}
    virtual void MouseEnded(int) {}
    virtual void GamePadBegin(int) {}
    virtual void GamePadUpdate(GamePadDevice& gamePad, Vector2 movement);      // the base opens shops and takes photos
    virtual void GamePadEnd(int) {}

    virtual void UpdateTouches();
    virtual void UpdateMouse();
    virtual void UpdateGamePads();
    Vector2 GetMouseDelta() const;
    Vector2 GetTouchDelta(const Touch& touch) const;
    static Vector2 GetCursorDelta(GamePadDevice& gamePad);

    // Only where mDetectMouseStates is set.
    virtual void HoverBegan() {}
    virtual void HoverStays() {}
    virtual void HoverEnded() {}

    std::vector<int> mClaimedTouches;                               // fingers
    std::vector<int> mClaimedMouseInputs;                           // buttons
    std::vector<int> mClaimedControllerInput;                       // pads
    InputHeightMode mHeightMode = InputHeightMode::kModeDynamic;
    float mPriority = PRIORITY_DEFAULT;
    Ref<CameraController> mCameraController;
    bool initialized = false;

private:
    enum class Device { kTouch, kMouse, kPad };
    struct Press
    {
        Device device;
        int number;
        bool operator==(const Press&) const = default;
    };
    class Ending;
    static const ComponentClass<InputHandler> registered;

    template <class Call> void End(Press press, const Call& call);
    void EndTouch(const Touch& touch);
    void EndMouse(int button);
    void EndPad(int number);
    void UpdateTouch(const Touch& touch);
    void EndLostTouches();
    Touch LastKnown(int finger) const;
    void OpenShop(int number);

    std::vector<Press> mEnding;                                     // whose end is being told right now
    Vector2 mLastTicksMousePosition;
    std::unordered_map<int, Touch> mLastTickTouches;                // the held fingers as they were at the last update

    bool mDetectMouseStates = false;                                // set in the template
    bool lastTickHovering = false;

    // The scrolling at the edge in this drag.
    Vector2 mLastScrollingInputStartPosition;
    Vector2 mLastScrollingInputPosition;
    float mScrollingInputDeltaX = 0;
    bool mAllowScrollingAtScreenBorder = false;

    std::vector<Ref<InputArea>> mInputAreas;
    Ref<InputArea> mLastInputArea;
    bool mInputAreasFound = false;

    Vector3 _minColliderDimensions;
    Vector3 _maxColliderDimensions;
    Vector3 _averageColliderCenter;
    Vector3 mScaleWhenCalculatedColliderBounds;                     // zero: never
};
