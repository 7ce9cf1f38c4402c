/*
 * Keeps the latest movements in a ring of PAST_ENTRIES and tells from them whether a release is a
 * throw. Clear must come before a new drag, or moves and the view of the last one would count. Add
 * stores one frame, and GetSwing sums up from the newest entry backwards; ShouldToss and
 * GetTossForce judge such a way.
 */
#include "Scripts/Interact/InputHandlers/InputModules/Toss.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"

#include <algorithm>
#include <utility>

static Vector2 View()
{
    const Camera* camera = Camera::Game();
    return camera ? camera->transform()->position() : Vector3();
}

void Toss::Clear()
{
    mPastMoves = {};
    mPastIndex = 0;
    mView = View();
}

void Toss::Add(Vector3 movement, float seconds, bool isUnderFinger)
{
    const Vector2 scrolled = View() - std::exchange(mView, View());
    // A sheep at the fence doesn't go along, and isn't thrown back.
    const auto without = [](float way, float scroll) { return way - std::clamp(scroll, std::min(way, 0.f), std::max(way, 0.f)); };
    // Takes off no more than the way itself: a way of 3 with a scroll of 2 leaves 1, a way of 0
    // stays 0.
    if (isUnderFinger)
        movement = { without(movement.x, scrolled.x), without(movement.y, scrolled.y), movement.z };
    mPastIndex = (mPastIndex + 1) % PAST_ENTRIES;
    mPastMoves[mPastIndex] = { movement, seconds };
}

Toss::Swing Toss::GetSwing() const
{
    Swing swing;
    for (size_t i = 0; i < PAST_ENTRIES && swing.time < THROW_INPUT_TIME; ++i)
    {
        // Adding PAST_ENTRIES before the subtraction keeps the unsigned index from wrapping below
        // 0: from index 1, the step i = 2 reads entry 49.
        const MoveDelta& move = mPastMoves[(mPastIndex + PAST_ENTRIES - i) % PAST_ENTRIES];
        if (move.time <= 0)
            break;
        swing.way += move.vector;
        swing.time += move.time;
    }
    return swing;
}

bool Toss::ShouldToss(const Swing& swing, float groundHeight)
{
    // On the ground the factor is 0.1, so it takes a way of 2; from a height of 0.9 on the factor
    // is 1 and 0.2 is enough.
    return swing.time > 0 && swing.way.magnitude() * std::min(groundHeight + 0.1f, 1.f) >= 0.2f;
}

Vector2 Toss::GetTossForce(Vector2 way)
{
    // Up to a length of 25 the direction alone counts, with a force of 5. A level way of 50 gives
    // 10, times 1.3 is 13, which is cut to 8.
    const Vector2 force = way.normalized() * std::max(way.magnitude() / 25, 1.f) * 5;
    return { std::clamp(force.x * THROW_POWER_X, -MAX_THROW_FORCE_X, MAX_THROW_FORCE_X),
        std::clamp(force.y * THROW_POWER_Y, -MAX_THROW_FORCE_Y, MAX_THROW_FORCE_Y) };
}
