// PuddleMeshGenerator.h
// Draws a puddle onto the ground. It draws nothing yet.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"

class PuddleMeshGenerator : public Behaviour
{
public:
    void SetSize(float factor) { mIsBigPuddle = mIsBigPuddle || factor > 0.5f; }      // part of its full size
    bool isBigPuddle() const { return mIsBigPuddle; }                                  // it once was more than half full
    void SetPuddleColor(Color) {}                                                      // its light
    void Shrink() {}                                                                   // until it is gone

private:
    bool mIsBigPuddle = false;
};
