// CollectableInputHandler.h
// Something on the pasture that the player picks up with a tap. Left alone, it's picked up once it has lain still
// for a while.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"
#include "Scripts/ObjectPool/IPoolable.h"

class CollectableInputHandler : public IInputModule, public IActivatableOnTap, public IPoolable
{
public:
    bool autoCollect = true;                            // tutorials want a tap
    float autoCollectTimer = 5;                         // seconds of lying still; set in the template and by who drops it

    void UseObject(bool isInput);                       // by the player, or by itself: that works once

    // ---- the pad's cursor: what lies near comes to it, and is picked up there
    virtual bool CanBeAttracted() const { return !mWasTapped; }
    void MoveTowards(GamePadDevice& gamePad);
    virtual void CollectWithGamepad(GamePadDevice& gamePad);

    bool WantsToClaim() override { return true; }
    int GetPriority() const override { return 0; }
    bool OnTapBegan(Vector2, ActivatedByInputMethod) override { return false; }
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;
    bool ReceiveHitEvents() const override { return true; }

    void OnCreated() override { mDefaultCollectTimer = autoCollectTimer; }
    void OnActivated() override;
    int GetPoolPriority() const override { return 1; }

protected:
    void Start() override;
    void Update() override;
    virtual void OnHit(bool isInput) = 0;

    static bool WasTapped(GamePadDevice& gamePad);      // and not on something else
    bool mWasTapped = false;

private:
    static const ComponentClass<CollectableInputHandler> registered;

    Routine FollowCursor(int gamePad);

    RoutineHandle mAttracted;
    float mDefaultCollectTimer = 5;
    Vector3 mLastTickPosition;
};
