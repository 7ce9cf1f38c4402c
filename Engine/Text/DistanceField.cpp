/*
 * Finds for each pixel the nearest piece of a letter's outline and writes the distance to it as a
 * byte. The caller begins a contour, adds its lines, goes on with the next contour and asks for
 * the distances at the end. AddLine cuts lines into pieces, and AddPiece keeps in mNearest
 * whatever comes closer than the pieces before.
 */
#include "Engine/Text/DistanceField.h"

#include "Engine/Maths/Maths.h"

#include <algorithm>

static float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }

DistanceField::DistanceField(std::vector<uint8_t> coverage, int width, int height)
    : mCoverage(std::move(coverage)), mWidth(width), mHeight(height), mNearest(mCoverage.size())
{
}

float DistanceField::CoverageAt(Vector2 point) const
{
    const int x = Clamp(FloorToInt(point.x), 0, mWidth - 1);
    const int y = Clamp(FloorToInt(point.y), 0, mHeight - 1);
    return static_cast<float>(mCoverage[static_cast<size_t>(y * mWidth + x)]) / 255;
}

// In short pieces, because a line may run into another stroke.
void DistanceField::AddLine(Vector2 from, Vector2 to)
{
    // A line of 5 pixels gives 3 pieces; one without length still gives 1, which AddPiece drops.
    const int pieces = std::max(1, CeilToInt(Distance(from, to) / 2));
    for (int i = 0; i < pieces; ++i)
        AddPiece(Lerp(from, to, static_cast<float>(i) / static_cast<float>(pieces)), Lerp(from, to, static_cast<float>(i + 1) / static_cast<float>(pieces)));
}

void DistanceField::AddPiece(Vector2 from, Vector2 to)
{
    const Vector2 along = to - from;
    const float squaredLength = along.sqrMagnitude();
    if (squaredLength < 1e-8f)
        return;
    const float inverse = 1 / squaredLength;
    const Vector2 across = Vector2(along.y, -along.x) * std::sqrt(inverse);
    const Vector2 middle = (from + to) / 2;
    // Ink on both sides of the middle means that the piece runs within the letter and is no edge
    // of it.
    const bool isInside = std::min(CoverageAt(middle + across * 0.9f), CoverageAt(middle - across * 0.9f)) > 0.7f;
    if (isInside)
        return;

    const int left = std::max(0, FloorToInt(std::min(from.x, to.x)) - kReach);
    const int right = std::min(mWidth - 1, CeilToInt(std::max(from.x, to.x)) + kReach);
    const int bottom = std::max(0, FloorToInt(std::min(from.y, to.y)) - kReach);
    const int top = std::min(mHeight - 1, CeilToInt(std::max(from.y, to.y)) + kReach);
    for (int y = bottom; y <= top; ++y)
        for (int x = left; x <= right; ++x)
        {
            const Vector2 way = Vector2(static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f) - from;
            const float part = Dot(way, along) * inverse;
            const float squared = (way - along * Clamp01(part)).sqrMagnitude();
            Nearest& nearest = mNearest[static_cast<size_t>(y * mWidth + x)];
            // Beyond the ends the side would depend on which of two pieces at a corner came first,
            // so it counts as unknown.
            if (squared < nearest.squared)
                nearest = { squared, part < 0 || part > 1 ? 0 : -Sign(Cross(along, way)), mContours };
        }
}

std::vector<uint8_t> DistanceField::Distances() const
{
    // Which side of a contour a font fills is its own affair: what is wholly covered tells.
    std::vector<float> filledSides(mContours + 1);
    // Each pixel votes: full ones on the right and blank ones on the left speak for a filled right
    // side, which makes the sum positive.
    for (size_t i = 0; i < mNearest.size(); ++i)
        filledSides[mNearest[i].contour] += mNearest[i].side * (mCoverage[i] == 255 ? 1.f : mCoverage[i] == 0 ? -1.f : 0.f);

    std::vector<uint8_t> distances(mNearest.size());
    for (size_t i = 0; i < mNearest.size(); ++i)
    {
        // The picture is sure of a pixel that the outline doesn't touch, the line of one that it does.
        const Nearest& nearest = mNearest[i];
        // The root of 0.5 is 0.71 pixels, half the diagonal of a pixel: farther off, a line can't
        // cross it.
        const bool isTouched = nearest.squared < 0.5f && nearest.side != 0;
        const float inside = isTouched ? nearest.side * Sign(filledSides[nearest.contour]) : mCoverage[i] > 127 ? 1.f : -1.f;
        // Two pixels inside give 127.5 + 2 * 127.5 / 8, cut to 159; two outside give 95.
        distances[i] = static_cast<uint8_t>(std::clamp(127.5f + inside * std::sqrt(nearest.squared) * 127.5f / kReach, 0.f, 255.f));
    }
    return distances;
}
