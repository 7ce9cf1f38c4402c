// ScreenHelper.h
// The screen's size and corners in the units of the interface camera, for whatever anchors itself to an edge.
//
// Inner corners are those of the normal view, outer ones those of the wider television view. In the
// television layout the outer corners are the screen's, and the inner ones keep a border free.
#pragma once

#include "Engine/Maths/Vector.h"

class ScreenHelper
{
public:
    static void Initialize();
    static void Recalculate();                  // after the banner, the layout or the window changed

    static float GetScreenWorldWidth() { return mScreenWorldWidth; }
    // With the check a hidden banner counts as none.
    static float GetScreenWorldHeight(bool checkAdVisibility);
    static Vector3 GetScreenLowerLeftCorner(bool useInnerScreenBounds);
    static Vector3 GetScreenUpperRightCorner(bool useInnerScreenBounds, bool checkAdVisibility);
    static void GetUpperRightScreenCorner(Vector3& innerBounds, Vector3& outerBounds);
    static Vector3 GetScreenUpperRightCornerWithoutAds(bool useInnerScreenBounds);

private:
    static bool IgnoresAds(bool checkAdVisibility);

    static float mScreenWorldWidth;
    static float mScreenWorldHeightWithoutAds;
    static float mScreenWorldHeightWithAds;
    static Vector3 mLowerLeftScreenCornerOuter;
    static Vector3 mLowerLeftScreenCornerInner;
    static Vector3 mUpperRightScreenCornerOuter;
    static Vector3 mUpperRightScreenCornerInner;
    static Vector3 mUpperRightScreenCornerOuterWithoutAds;
    static Vector3 mUpperRightScreenCornerInnerWithoutAds;
};
