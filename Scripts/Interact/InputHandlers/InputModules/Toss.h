// Toss.h
// The last moments of a drag, and whether they make a throw when the player lets go.
#pragma once

#include "Engine/Maths/Vector.h"

#include <array>

class Toss
{
public:
    static constexpr size_t PAST_ENTRIES = 50;
    static constexpr float THROW_INPUT_TIME = 0.15f;            // the last seconds before the release count
    static constexpr float THROW_POWER_X = 1.3f;
    static constexpr float THROW_POWER_Y = 1.3f;
    static constexpr float MAX_THROW_FORCE_X = 8;
    static constexpr float MAX_THROW_FORCE_Y = 10;

    void Clear();
    // Of one frame. What hangs under a finger goes along when the view scrolls, too: that's no swing.
    void Add(Vector3 movement, float seconds, bool isUnderFinger);

    // What counts now. Less time than that: the press was shorter.
    struct Swing
    {
        Vector2 way;
        float time = 0;
    };
    Swing GetSwing() const;

    // Near the ground it takes more to throw something.
    static bool ShouldToss(const Swing& swing, float groundHeight);
    static Vector2 GetTossForce(Vector2 way);

private:
    struct MoveDelta
    {
        Vector3 vector;
        float time = 0;                                         // 0: an empty entry
    };
    std::array<MoveDelta, PAST_ENTRIES> mPastMoves;
    size_t mPastIndex = 0;                                      // the latest
    Vector2 mView;                                              // where the camera was then
};
