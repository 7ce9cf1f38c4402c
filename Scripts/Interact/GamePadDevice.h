// GamePadDevice.h
// A game pad in the game's own words: its buttons, which handler holds it, and the cursor that it moves.
#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Maths/Vector.h"

#include <memory>
#include <string>

class CursorInputHandler;
class InputHandler;
class Pad;

enum class GamePadButton
{
    kButtonA = 1,
    kButtonB = 2,
    kButtonX = 4,
    kButtonY = 8,
    kButtonLeftShoulderUpper = 16,
    kButtonRightShoulderUpper = 32,
    kButtonStart = 64,                      // no pad reports this one and the next
    kButtonSelect = 128,
    kButtonPushAnalogRight = 256,
    kButtonPushAnalogLeft = 512,
    kNone = 1024,
};

enum class GamePadAxis
{
    kAxisRightAnalogX = 2048,
    kAxisRightAnalogY = 4096,
    kAxisDPadX = 8192,
    kAxisDPadY = 16384,
    kAxisLeftAnalogX = 32768,
    kAxisLeftAnalogY = 65536,
    kAxisShoulderLeft = 131072,
    kAxisShoulderRight = 262144,
};

class GamePadDevice
{
public:
    explicit GamePadDevice(int index);

    // ---- buttons and sticks; whoever asks for one that is used keeps the pad awake
    bool GetButton(GamePadButton button);
    bool GetButtonDown(GamePadButton button);
    bool GetButtonUp(GamePadButton button);
    float GetAxis(GamePadAxis axis);
    bool GetAnyButtonPressed();
    bool GetAnyAxisMoved() const;

    // ---- awake or asleep
    void SetIsActive(bool active);
    bool IsActive() const { return mActive; }
    bool UpdateLastInputTime();             // whether it has lain idle for long
    Event<> becomeActiveCallback;
    Event<> becomeInactiveCallback;

    // ---- who holds it: its own cursor, or the handler that the player pressed A on
    void SetIsClaimed(bool claimed, InputHandler* handler);
    bool IsClaimed() const { return mClaimed; }
    bool IsClaimedBy(const InputHandler* handler) const { return GetClaimee() == handler; }
    InputHandler* GetClaimee() const;
    InputHandler* GetOwner() const;         // who should have it while the player holds nothing with it
    void GiveToOwner();                     // unless the player holds something
    void SetIsOccupied(bool value);
    bool IsOccupied() const { return mIsOccupied; }         // the cursor carries an item

    // ---- the cursor
    CursorInputHandler* GetCursorInputHandler() const { return mCursorHandler; }
    Vector2 GetCursorScreenPosition(bool onlyCursorPosition);       // else the highlighted item while the shop is open
    void SetCursorScreenPosition(Vector2 point, bool instant);
    void ShowCursorIfActive(bool instant);
    void SetCursorBlocked(bool blocked);    // it looks for no target then
    bool IsCursorBlocked() const { return mBlockCursorPosition; }
    void SetCursorOver(InputHandler* handler);
    InputHandler* GetCursorOver() const { return mCursorOver; }

    // ---- the device
    int GetIndex() const { return mIndex; }
    std::string GetName() const;
    const std::shared_ptr<Pad>& GetInputDevice() const { return mAttachedDevice; }
    void AttachDevice(const std::shared_ptr<Pad>& device) { mAttachedDevice = device; }
    void DetachDevice() { mAttachedDevice = nullptr; }
    bool HasDeviceAttached() const { return mAttachedDevice != nullptr; }

    void UpdateGamePadHints();              // the buttons do something else now

private:
    bool StaysAwake(bool used);
    InputHandler* GetHintTarget() const;

    int mIndex = -1;
    std::shared_ptr<Pad> mAttachedDevice;
    bool mClaimed = false;
    bool mActive = false;
    bool mBlockCursorPosition = false;
    Ref<CursorInputHandler> mCursorHandler;
    Ref<InputHandler> mCursorOver;
    float mLastInputTime = 0;               // seconds since it was last used
    bool mIsOccupied = false;
};
