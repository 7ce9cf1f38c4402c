// OnScreenInputModule.h
// While it is switched on, the pad works the developer windows instead of the game.
#pragma once

#include "Scripts/Interact/InputHandlers/GamepadUIBaseInputHandler.h"

#include <array>

class OnScreenInputModule : public GamepadUIBaseInputHandler
{
public:
    static constexpr float DEADZONE = 0.1f;                     // of the sticks

    enum class Direction
    {
        UP = 0,
        DOWN = 1,
        LEFT = 2,
        RIGHT = 3,
    };

protected:
    void Start() override;
    void Enabled() override;
    void Disabled() override;
    void GamePadUpdate(GamePadDevice& pad, Vector2 movement) override;

private:
    static const ComponentClass<OnScreenInputModule> registered;

    void TakePads();
    void MoveFocus(GamePadDevice& pad);

    bool mStarted = false;
    std::array<bool, 4> mDirectionLocks{};                      // a held stick counts once
};
