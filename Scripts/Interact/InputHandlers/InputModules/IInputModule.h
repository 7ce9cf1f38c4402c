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
#include "Scripts/Interact/InputHandlers/InputModules/Press.h"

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

    // ---- a press, whichever device it comes from; after an end that an earlier module used up, 'justCleanUp' asks
    // only to tidy up
    virtual bool PressBegin(const Press&) { return false; }
    virtual bool PressUpdate(const Press&) { return false; }        // in each frame
    virtual bool PressEnded(const Press&, bool) { return false; }
    virtual void HitPress(const Press&) {}              // it touched the object, but somebody else took it
    virtual void ReleasePress(const Press&) {}          // the handler lets go of it, with an end or without; only 'device' and 'number'
    virtual bool MouseWheelUpdate(float) { return false; }

    // ---- what the handler calls: each leads to one of those above. Only for modules that treat a device in its own way
    virtual bool TouchBegin(int fingerId);
    virtual bool TouchUpdate(int fingerId, Vector2 movement, const Touch& touch);
    virtual bool TouchEnded(int fingerId, const Touch& touch, bool justCleanUp);
    virtual bool MouseBegin(int mouseBtn);
    virtual bool MouseUpdate(int btnId, Vector2 movement);
    virtual bool MouseEnded(int mouseBtn, bool justCleanUp);
    virtual bool GamePadBegin(int index);
    virtual bool GamePadUpdate(GamePadDevice& gamePad, Vector2 movement);
    virtual bool GamePadEnd(int index, bool justCleanUp);
    virtual void HitTouch(int fingerId);
    virtual void HitMouseInput(int buttonNumber);
    virtual void HitControllerInput(int number);
    virtual void ReleaseTouchInput(int fingerId);
    virtual void ReleaseMouseInput(int mouseBtn);
    virtual void ReleaseControllerInput(int number);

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
