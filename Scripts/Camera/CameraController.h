// CameraController.h
// The player's view of the pasture.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class CameraController : public Behaviour
{
public:
    static constexpr float SCREEN_RATIO_OF_SCROLLING = 0.2f;        // of the screen's width, at each edge

    // Something is dragged: near the edge the view moves on. False when the camera itself is in the player's hand.
    bool ApplyCameraScrolling(Vector2, Vector2, bool, bool) { return false; }      // it doesn't move yet
    void HideAdBanner(bool hide);

private:
    static const ComponentClass<CameraController> registered;
};
