// GamePadController.h
// The one game pad that can play: it comes and goes, wakes up when it is used and falls asleep when the player
// leaves it alone.
#pragma once

#include "Scripts/Interact/GamePadDevice.h"

#include <memory>
#include <vector>

class CollectableInputHandler;

class GamePadController
{
public:
    static constexpr float CURSOR_SPEED = 750;              // pixels per second on a screen 1280 pixels wide
    static constexpr float TIME_TO_INACTIVITY = 5;          // seconds
    static constexpr int MAX_CONTROLLERS = 1;

    static void Init();
    static void Reset();                                    // before the game scene is loaded anew
    static void UpdateGamePads();                           // once a frame, before anybody asks for buttons

    static GamePadDevice* GetGamePad(int index);
    static const std::vector<GamePadDevice*>& GetActiveGamePads() { return sActiveGamePads; }      // copy it before you change anything
    static void AddActiveGamePad(GamePadDevice* pad);
    static void RemoveActiveGamePad(GamePadDevice* pad);
    static int GetPressedButtons() { return mCurrentlyPressedButtons; }     // bits of GamePadButton

    static void AddCollectable(CollectableInputHandler* collectable);       // the cursor picks it up when it comes near
    static void RemoveCollectable(CollectableInputHandler* collectable);

    static void CheckForActiveGamepads(const std::shared_ptr<Pad>& device);         // none: all of them
    static void OnDeviceConnected(const std::shared_ptr<Pad>& device) { CheckForActiveGamepads(device); }
    static void OnDeviceDisconnected(const std::shared_ptr<Pad>& device);

private:
    static void AttractPickups(GamePadDevice& pad);

    static std::vector<Ref<CollectableInputHandler>> mCollectableObjects;
    static std::vector<std::unique_ptr<GamePadDevice>> sGamePads;
    static std::vector<GamePadDevice*> sActiveGamePads;
    static bool sIsInitialized;
    static int mCurrentlyPressedButtons;
};
