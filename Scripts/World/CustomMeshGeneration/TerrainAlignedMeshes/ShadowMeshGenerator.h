// ShadowMeshGenerator.h
// The soft shadow that a thing casts on the ground below it. Nothing casts one yet.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class ShadowMeshGenerator : public Behaviour
{
public:
    Vector2 shadowSize{ 1, 1 };
    Vector2 shadowAnchor{ 0.5f, 0.5f };                 // the part of it that lies below the thing

    void SetFlipped(bool flip) { mFlipped = flip; }
    bool IsFlipped() const { return mFlipped; }
    void SetTurnAngle(float) {}                         // radians, about the vertical axis
    void SetDirty() {}                                  // the thing has moved
    void UpdatePosition() {}                            // the same, now
    float GetTurnAngle() const { return 0; }
    Vector2 GetDefaultSize() const { return { 1, 1 }; }
    void SetEnabled(bool) {}                            // shows or hides it
    void SetDefaultOpacity(float) {}
    void SetShadowLayer(int) {}

private:
    bool mFlipped = false;
};
