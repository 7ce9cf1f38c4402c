// TrackDelta.h
// How far a finger, the mouse or a pad moved in one frame. Several are added up to a gesture.
#pragma once

#include "Engine/Maths/Vector.h"

struct TrackDelta
{
    TrackDelta() = default;
    TrackDelta(Vector2 screenDelta, float timeDelta, bool isUI);

    Vector3 relativeDelta;              // in heights of the screen
    float deltaTime = 0;
    Vector3 worldDelta;                 // what that is 10 units before the camera: the interface's, or the game's

    TrackDelta operator+(const TrackDelta& other) const;
};
