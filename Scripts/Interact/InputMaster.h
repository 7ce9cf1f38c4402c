// InputMaster.h
// Reads fingers, mouse, pad and the back key once a frame. Each new press goes to the best handler under it, or to
// the camera when there is none; the handler then gets its input until it holds nothing any more.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Geometry.h"

#include <functional>

class Camera;
class Collider;
class GamePadDevice;
class IBackButtonReceiver;
class InputHandler;
class ModularInputHandler;
struct Hit;

class InputMaster : public Behaviour
{
public:
    using InputAction = std::function<void(InputHandler&)>;

    // ---- the handlers that can be touched
    void RegisterInputHandler(InputHandler* handler);
    void RemoveInputHandler(InputHandler* handler);             // it can't be highlighted until it registers again
    const std::vector<Ref<InputHandler>>& CurrentlyActiveInputHandlers() const { return _currentlyActiveInputHandlers; }

    // ---- the handlers that hold an input
    void ClaimInputHandler(InputHandler* handler);              // from now on it gets its input every frame, until it holds nothing
    void ReleaseAllInputs(bool callInputEndMethods);            // a dialog opens
    bool HasActiveInputs() const;                               // the player is touching, dragging or holding something
    ModularInputHandler* GetFallbackInputHandler();             // the camera's: takes what nobody else wants

    // While one is set, nothing else in the world can be touched; the interface can.
    void SetExclusiveHandler(InputHandler* handler);
    bool HasExclusiveHandler() const;

    // ---- blocks: each is one request, and ends with its own unblock
    void BlockTouchInput(bool block);
    void BlockMouseInput(bool block);
    void BlockGamePadInput(bool block);
    void BlockAllInputs(bool block);
    bool IsTouchInputBlocked() const { return mBlockTouchInputCount > 0; }
    bool IsMouseInputBlocked() const { return mBlockMouseInputCount > 0; }
    bool IsGamePadInputBlocked() const { return mBlockGamePadInputCount > 0; }

    // ---- the back key
    void AddBackButtonReceiver(IBackButtonReceiver* receiver);
    void RemoveBackButtonReceiver(IBackButtonReceiver* receiver);
    void OnBackKeyFallback();                                   // nobody wants it: the settings open

    // ---- what lies under a point of the screen
    // The handler that takes a press there. One that only wants to hear of presses gets 'hit' instead. A finger also
    // finds what is smaller than itself beside it, unless something else lies right under it.
    InputHandler* HitTargets(Vector2 screenpos, const InputAction& hit, bool onlyHit, bool onlyHud, bool isFinger = false);
    void FindTargets(const Ray& ray, Vector2 screenpos, InputHandler*& bestInput, InputHandler*& hitInput) const;
    static InputHandler* GetHandlerFromInputCollider(const Collider& collider);

    static float MouseWheel();                                  // 0.1 a notch; none over a developer window, which scrolls by it

protected:
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<InputMaster> registered;

    void UpdateTouches();
    void UpdateMouse();
    void UpdatePads();
    void PressPad(GamePadDevice& pad);
    void PressPadInShop(GamePadDevice& pad);
    bool BeginPress(Vector2 position, bool isFinger, const InputAction& claim, const InputAction& hit);
    static InputHandler* FindSmallTarget(const Camera& camera, Vector2 finger, float priority);
    void FeedClaimedHandlers();
    static bool HandleCheatKey();
    void UpdateBackKey();
    InputHandler* HitExclusiveHandler(const Ray& ray) const;
    void GivePadsBack();
    static void DeactivateGamePads();

    Ref<ModularInputHandler> mFallbackInputHandler;
    Ref<SceneObject> fallbackInputHandler;                      // the object that carries it; set in the scene
    std::vector<Ref<InputHandler>> _currentlyActiveInputHandlers;
    std::vector<Ref<InputHandler>> mClaimedHandler;
    Ref<InputHandler> mExclusiveHandler;
    std::vector<Ref<IBackButtonReceiver>> mBackButtonReceiver;
    int mBlockTouchInputCount = 0;
    int mBlockMouseInputCount = 0;
    int mBlockGamePadInputCount = 0;
};
