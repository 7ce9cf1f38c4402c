// ButtonCombination.h
// What buttons of the pad, pressed together, do with an object that the pad holds or points at.
#pragma once

#include "Scripts/Interact/GamePadDevice.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

class Behaviour;

struct ButtonCombination
{
    std::string CombiDescription;                       // text key
    int Order = 0;                                      // from the top
    std::vector<GamePadButton> ButtonCombis;

    bool operator==(const ButtonCombination&) const = default;

    // Of the handler and of its modules, as RegisterButtonCombination declares them, in their order.
    static std::vector<ButtonCombination> AllOf(const InputHandler& handler);

    // None when the behaviour is of another class, or doesn't allow it right now.
    using Declaration = std::function<std::optional<ButtonCombination>(const Behaviour&)>;
    static void Declare(Declaration declaration);
};
