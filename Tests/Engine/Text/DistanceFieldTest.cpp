/*
 * Draws two equal squares side by side, one contour running each way round, and checks that their
 * distance fields match. Both get the same coverage, so a difference could come only from the
 * direction or place of the lines.
 */
#include "Engine/Text/DistanceField.h"

#include <gtest/gtest.h>

// Two equal squares, like a stroke and its dot.
TEST(DistanceFieldTest, APartOfALetterMayBeDrawnTheOtherWayRound)
{
    constexpr int kWidth = 60;
    constexpr int kHeight = 30;
    constexpr int kApart = 30;
    std::vector<uint8_t> coverage(kWidth * kHeight);
    for (int y = 10; y < 20; ++y)
        for (int x = 10; x < 20; ++x)
            coverage[static_cast<size_t>(y * kWidth + x)] = coverage[static_cast<size_t>(y * kWidth + x + kApart)] = 255;
    DistanceField field(coverage, kWidth, kHeight);
    const Vector2 corners[] = { { 10, 10 }, { 20, 10 }, { 20, 20 }, { 10, 20 } };
    field.BeginContour();
    for (size_t i = 0; i < 4; ++i)
        field.AddLine(corners[i], corners[(i + 1) % 4]);
    field.BeginContour();
    // Walks the corners backwards: the first line goes from corner 0 to corner 3, not to corner 1.
    for (size_t i = 4; i > 0; --i)
        field.AddLine(corners[i % 4] + Vector2(kApart, 0), corners[i - 1] + Vector2(kApart, 0));

    const std::vector<uint8_t> distances = field.Distances();
    for (int y = 0; y < kHeight; ++y)
        for (int x = 3; x < 27; ++x)
            ASSERT_EQ(distances[static_cast<size_t>(y * kWidth + x)], distances[static_cast<size_t>(y * kWidth + x + kApart)]) << x << " " << y;
}
