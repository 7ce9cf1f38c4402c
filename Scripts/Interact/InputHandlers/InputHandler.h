// InputHandler.h
// The base of everything that the player can touch. It knows the box around its colliders; nobody hands it
// touches, mouse buttons or pads yet.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class Camera;

class InputHandler : public Behaviour
{
public:
    static constexpr float PRIORITY_PAUSE = 1000000;

    // Relative to the object's position, and up to date with its scale.
    Vector3 minColliderDimensions();
    Vector3 maxColliderDimensions();
    Vector3 averageColliderCenter();
    Vector3 colliderSize() { return maxColliderDimensions() - minColliderDimensions(); }
    virtual bool CalculateColliderBounds();             // false when nothing there can be touched
    void RecalculateColliderSize();

    virtual Camera* GetReferenceCamera();               // through which the player sees it
    virtual Camera* GetCameraForCursorHighlights() { return GetReferenceCamera(); }

    void ReleaseAllInputs(bool) {}

private:
    static const ComponentClass<InputHandler> registered;
    void UpdateBounds();

    Vector3 _minColliderDimensions;
    Vector3 _maxColliderDimensions;
    Vector3 _averageColliderCenter;
    Vector3 mScaleWhenCalculatedColliderBounds;         // zero: never
};
