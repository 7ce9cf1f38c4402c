// DistanceField.h
// Turns the outline of a letter into a picture of the distances to it, which stays sharp at many
// times its size. The outline may cross itself: parts of it inside the letter don't count.
#pragma once

#include "Engine/Maths/Vector.h"

#include <cstdint>
#include <vector>

class DistanceField
{
public:
    // In pixels; the letter's plain picture, 0 to 255, tells what lies inside. Its first row is the lowest.
    DistanceField(std::vector<uint8_t> coverage, int width, int height);

    void BeginContour() { ++mContours; }    // some fonts draw the dot of a letter the other way round
    void AddLine(Vector2 from, Vector2 to);
    // 127.5 on the outline, 255 'kReach' pixels inside, 0 as far outside.
    std::vector<uint8_t> Distances() const;

    static constexpr int kReach = 8;

private:
    void AddPiece(Vector2 from, Vector2 to);
    float CoverageAt(Vector2 point) const;

    std::vector<uint8_t> mCoverage;
    int mWidth;
    int mHeight;
    struct Nearest
    {
        float squared = kReach * kReach;
        float side = 0;                     // 1 on the right of the line, -1 on the left, 0 beyond its ends
        size_t contour = 0;
    };
    size_t mContours = 0;
    std::vector<Nearest> mNearest;
};
