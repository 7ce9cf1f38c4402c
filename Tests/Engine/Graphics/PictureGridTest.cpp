/*
 * Fills a grid of two layers with rectangles of random size, frees some whenever there is no room,
 * and finally frees them all. A map with one character per pixel is kept beside the grid and shows
 * whether a place was given out twice. The seed is fixed, so each run asks for the same sizes.
 */
#include "Engine/Graphics/PictureGrid.h"

#include <gtest/gtest.h>

#include <random>
#include <string>
#include <vector>

using Spot = PictureGrid::Spot;

TEST(PictureGrid, GiveNoPlaceTwiceAndAllOfItBack)
{
    constexpr int kSize = 512;
    struct Picture
    {
        Spot spot;
        int width;
        int height;
    };
    PictureGrid grid(kSize);
    EXPECT_FALSE(grid.Find(1, 1));
    grid.AddLayer();
    grid.AddLayer();

    std::mt19937 random(7);
    std::vector<Picture> pictures;
    std::vector<std::string> taken(2, std::string(kSize * kSize, ' '));
    // Writes the sign over the rectangle and tells whether no pixel had it before. False after a
    // Find means an overlap.
    const auto mark = [&taken](const Picture& picture, char sign) {
        bool wasOther = true;
        for (int y = picture.spot.y; y < picture.spot.y + picture.height; ++y)
            for (int x = picture.spot.x; x < picture.spot.x + picture.width; ++x)
                wasOther &= std::exchange(taken[static_cast<size_t>(picture.spot.layer)].at(static_cast<size_t>(y * kSize + x)), sign) != sign;
        return wasOther;
    };
    // The map and the grid are told first, because both need the entry that is erased last.
    const auto free = [&](size_t number) {
        mark(pictures[number], ' ');
        grid.Free(pictures[number].spot, pictures[number].width, pictures[number].height);
        pictures.erase(pictures.begin() + static_cast<std::ptrdiff_t>(number));
    };
    for (int i = 0; i < 5000; ++i)
    {
        const int width = 4 + static_cast<int>(random() % 120);
        const int height = 4 + static_cast<int>(random() % 120);
        if (const std::optional<Spot> spot = grid.Find(width, height))
        {
            ASSERT_LE(spot->x + width, kSize);
            ASSERT_LE(spot->y + height, kSize);
            pictures.push_back({ *spot, width, height });
            ASSERT_TRUE(mark(pictures.back(), 'x')) << i;
        }
        else
            free(random() % pictures.size());
    }
    EXPECT_GT(pictures.size(), 70u);            // of about 120 that would fill it without any loss
    // Taking from the middle frees neighbours in a different order from the one they were placed
    // in.
    while (!pictures.empty())
        free(pictures.size() / 2);
    // Each layer must have merged into one piece again: two finds of full size use up both, and
    // then not even 1 x 1 fits.
    for (int layer = 0; layer < 2; ++layer)
        EXPECT_TRUE(grid.Find(kSize, kSize)) << "whole again";
    EXPECT_FALSE(grid.Find(1, 1));
}
