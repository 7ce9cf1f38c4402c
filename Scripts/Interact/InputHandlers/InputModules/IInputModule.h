// IInputModule.h
// One thing that the player can do with an object: tap it, hold it, drag it, pull its tail, press it like a button.
// An object carries one ModularInputHandler and any number of these; the handler passes every press on to them,
// the highest priority first.
//
// What a begin, an update or an end answers is whether the module used it up.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Engine/Platform/Input.h"

#include <functional>
#include <vector>

class GamePadDevice;
class IInputModule;

// A handler that passes its input on.
class IInputModuleDispatcher
{
public:
    virtual ~IInputModuleDispatcher() = default;

    virtual void AddInputModule(IInputModule* module) = 0;
    virtual void RemoveInputModule(IInputModule* module) = 0;
    virtual const std::vector<Ref<IInputModule>>& GetModules() const = 0;      // the lowest priority first
    virtual void SortModules() = 0;
};

class IInputModule : public Behaviour
{
public:
    enum InputPriorities
    {
        kPriorityCheat = 900,
        kPriorityToyModule = 800,
        kPriorityLongpressable = 700,
        kPrioritySelectedShopItemHandler = 600,
        kPriorityPlacingProp = 550,
        kPriorityTutorialElement = 500,
        kPrioritySheepChallengeHandler = 400,
        kPriorityPopup = 300,
        kPriorityShopHud = 200,
        kPriorityPullTail = 100,
        kPriorityDefault = 0,
        kPrioritySheepInputHandler = -100,
    };

    int priority() const { return _prio; }
    void setPriority(int priority);

    // The nearest handler on the object or above it; without one the module gets nothing.
    void AddToInputHandler();
    virtual void RemoveFromInputHandler();              // looks on the own object only

    // ---- whether the object takes a press
    virtual bool WantsToClaim() { return false; }
    virtual float GetInputValue(Vector2) { return 0; }
    virtual bool ContinueOnPause() { return false; }

    // ---- the press; after an end that an earlier module used up, 'justCleanUp' asks only to tidy up
    virtual bool TouchBegin(int) { return false; }
    virtual bool TouchUpdate(int, Vector2, const Touch&) { return false; }
    virtual bool TouchEnded(int, const Touch&, bool) { return false; }
    virtual bool MouseBegin(int) { return false; }
    virtual bool MouseUpdate(int, Vector2) { return false; }
    virtual bool MouseWheelUpdate(float) { return false; }
    virtual bool MouseEnded(int, bool) { return false; }
    virtual bool GamePadBegin(int) { return false; }
    virtual bool GamePadUpdate(GamePadDevice&, Vector2) { return false; }
    virtual bool GamePadEnd(int, bool) { return false; }

    // ---- a press touched the object, but somebody else took it
    virtual void HitTouch(int) {}
    virtual void HitMouseInput(int) {}
    virtual void HitControllerInput(int) {}

    // ---- the handler lets go of an input
    virtual void ReleaseTouchInput(int) {}
    virtual void ReleaseMouseInput(int) {}
    virtual void ReleaseControllerInput(int) {}

    virtual void OnBackButtonPressed() {}
    virtual bool AllowResourceShopToBeOpened() { return false; }
    virtual bool AllowShopHudToBeOpened() { return false; }
    virtual bool ApplyCameraScrolling(Vector2, Vector2, bool, bool) { return false; }
    bool ShouldReleaseGamePadInputWhenButtonAIsReleased() const { return releaseGamepadOnAButtonRelease; }

    // Where and how large the frame around the object is; none: as large as its collider.
    virtual std::function<Vector3()> GetHighlightPositionMethodPointer() { return {}; }
    virtual std::function<Vector3()> GetHighlightSizeMethodPointer() { return {}; }

protected:
    void Start() override;                              // priority 0, Init, then the handler gets it
    virtual void Init() {}                              // sets the priority

    bool releaseGamepadOnAButtonRelease = true;

private:
    static const ComponentClass<IInputModule> registered;

    int _prio = 0;
};
