// ArrowPlace.h
// Where an arrow and its words stand, so that the player sees what they are about. Its lesson names a side. That holds
// wherever nothing else of the interface is there and the thing stays free; else the arrow takes another side. Of a thing
// beside the screen it shows the way, at a free spot of the edge, and of one that's hidden from beside what hides it.
// One that's about a sheep begins on no other, if it can; it doesn't flee from those that come later.
//
// All in units of the interface, y upwards.
#pragma once

#include "Engine/Maths/Geometry.h"

#include <vector>

struct ArrowPlace
{
    Vector2 tip;
    Vector2 tail;                       // the way from there to its other end, of length 1
    Rect arrow;
    Rect words;                         // empty: there are none
    bool isFree = false;                // false: something lies over it, or over the thing
};

struct ArrowQuestion
{
    Rect screen;
    std::vector<Rect> taken;            // by the rest of the interface
    std::vector<Rect> sheep;            // the others, when it's about one
    bool isHidden = false;              // the thing, by some of that
    Rect thing;
    Vector2 tip;                        // as the lesson wants it
    Vector2 tail;
    Vector2 arrow;                      // its width and length
    Vector2 words;                      // their size; 0: none

    bool IsBeside() const { return !screen.Contains(thing.center()); }
    bool IsCovered() const;             // the middle of the thing
    // An arrow stays where it is as long as that is good, and doesn't hurry back to its own side.
    ArrowPlace Answer(const ArrowPlace& now) const;

private:
    ArrowPlace At(Vector2 tip, Vector2 tail, float margin) const;
    ArrowPlace OnSide(Vector2 tail, float margin) const;
    ArrowPlace AtEdge(const ArrowPlace& now) const;
    ArrowPlace Behind(Vector2 from, Vector2 way) const;
    ArrowPlace BesideWhatHidesIt(const ArrowPlace& now) const;
    bool IsFree(Rect place, float margin) const;
    bool HidesSheep(const ArrowPlace& place) const;
    bool Choose(const ArrowPlace& other, ArrowPlace& best) const;
};
