// ScreenOwner.h
// What the phone shows over the game. It has the screen, all input and the game's time for itself until it ends or the
// player leaves it, by its cross, the back key or a pad. Whatever becomes of its picture, it lets go of the game.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/TimeHold.h"
#include "Engine/Platform/InputTaker.h"

#include <functional>
#include <optional>

class ScreenOwner : public Behaviour
{
public:
    using Ended = std::function<void(bool isLeft)>;

protected:
    // Shows a copy of that template. Its camera comes with a child "Close".
    static SceneObject* Picture(const char* prefab);

    void Begin(Ended ended);
    virtual void Passing(float) {}                              // real seconds since the last frame
    void End(bool isLeft);
    float Side() const;                                         // half the width, where half the height is 1

    void Update() final;
    void Destroyed() override { End(true); }

    static constexpr float CORNER = 0.18f;                      // from the edges to the middle of what stands in a corner

private:
    bool IsOnClose(Vector2 press) const;

    Ended mEnded;
    std::optional<InputTaker> mInput;
    std::optional<TimeHold> mTime;
};
