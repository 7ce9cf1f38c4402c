/*
 * Joins controls into a graph and moves the pad's focus along it, one step for each call of
 * GamepadInput().
 */
#include "Scripts/OnScreen/OnScreenElement.h"

void OnScreenElement::Link(OnScreenElement& left, OnScreenElement& right)
{
    left.gamepadNeighbours[GamePadDirection::Right] = &right;
    right.gamepadNeighbours[GamePadDirection::Left] = &left;
}

void OnScreenElement::LinkBelow(OnScreenElement& upper, OnScreenElement& lower)
{
    upper.gamepadNeighbours[GamePadDirection::Down] = &lower;
    lower.gamepadNeighbours[GamePadDirection::Up] = &upper;
}

OnScreenElement* OnScreenElement::GamepadInput(GamePadDirection direction)
{
    OnScreenElement* next = customGamepadHandler ? customGamepadHandler(direction) : nullptr;
    if (const auto neighbour = gamepadNeighbours.find(direction); !next && neighbour != gamepadNeighbours.end())
        next = neighbour->second;
    // No way in that direction: the focus stays and nobody is notified.
    if (!next)
        return this;
    // The old one is told first, so a control that leads to itself ends up active.
    OnGamepadInactive();
    next->OnGamepadActive();
    return next;
}
