// OnScreenElement.h
// A control of a developer window. The pad goes from one to its neighbours.
#pragma once

#include "Scripts/OnScreen/GamePadDirection.h"

#include <functional>
#include <map>
#include <vector>

class OnScreenElement
{
public:
    OnScreenElement() = default;
    OnScreenElement(const OnScreenElement&) = delete;           // others lead to it
    virtual ~OnScreenElement() = default;

    std::map<GamePadDirection, OnScreenElement*> gamepadNeighbours;                 // of the same window
    std::function<OnScreenElement*(GamePadDirection)> customGamepadHandler;         // asked first; none: the neighbours count

    static void Link(OnScreenElement& left, OnScreenElement& right);                // both ways
    static void LinkBelow(OnScreenElement& upper, OnScreenElement& lower);
    template <class List> static void LinkRow(List& row)
    {
        for (size_t i = 1; i < row.size(); ++i)
            Link(row[i - 1], row[i]);
    }

    bool gamepadActive() const { return mGamepadActive; }       // it has the pad's focus

    virtual OnScreenElement* GamepadInput(GamePadDirection direction);              // who has the focus then
    virtual void OnGamepadClick() {}
    virtual void OnGamepadActive() { mGamepadActive = true; }
    virtual void OnGamepadInactive() { mGamepadActive = false; }
    virtual void Draw() = 0;

private:
    bool mGamepadActive = false;
};
