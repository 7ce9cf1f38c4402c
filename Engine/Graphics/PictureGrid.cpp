/*
 * Keeps a byte for every cell of every layer and takes the first gap that fits, layer by layer,
 * row by row, from the left. Find marks the cells it returns as taken, so each spot has to go back
 * through Free with the same width and height, or cells stay taken or a neighbour loses some.
 */
#include "Engine/Graphics/PictureGrid.h"

#include <algorithm>

// Rounds up: 16 pixels take one cell, 17 take two.
static int CellsFor(int pixels) { return (pixels + PictureGrid::kCell - 1) / PictureGrid::kCell; }

void PictureGrid::AddLayer() { mLayers.emplace_back(static_cast<size_t>(mSide) * static_cast<size_t>(mSide)); }

int PictureGrid::LastTaken(const Layer& layer, const Area& area) const
{
    // Each row is read from the right and only as far as the column already found, which leaves
    // the rightmost taken one of the whole area.
    int last = -1;
    for (int y = area.y; y < area.y + area.height; ++y)
        for (int x = area.x + area.width - 1; x >= area.x && x > last; --x)
            if (layer[static_cast<size_t>(y * mSide + x)])
                last = x;
    return last;
}

void PictureGrid::Mark(Layer& layer, const Area& area, uint8_t taken) const
{
    for (int y = area.y; y < area.y + area.height; ++y)
        std::fill_n(layer.begin() + y * mSide + area.x, area.width, taken);
}

std::optional<PictureGrid::Spot> PictureGrid::Find(int width, int height)
{
    Area area{ 0, 0, CellsFor(width), CellsFor(height) };
    for (Layer& layer : mLayers)
        for (area.y = 0; area.y + area.height <= mSide; ++area.y)
            for (area.x = 0; area.x + area.width <= mSide;)
            {
                const int taken = LastTaken(layer, area);
                if (taken < 0)
                {
                    Mark(layer, area, 1);
                    return Spot{ static_cast<int>(&layer - mLayers.data()), area.x * kCell, area.y * kCell };
                }
                // Any start up to that column would cover it again. With an area from column 2 and
                // column 5 taken, the next try is at 6.
                area.x = taken + 1;
            }
    return {};
}

void PictureGrid::Free(Spot spot, int width, int height)
{
    Mark(mLayers[static_cast<size_t>(spot.layer)], { spot.x / kCell, spot.y / kCell, CellsFor(width), CellsFor(height) }, 0);
}
