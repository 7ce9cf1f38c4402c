// PictureGrid.h
// Finds places for rectangles on square layers of small cells. What is freed joins what is free around it.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

class PictureGrid
{
public:
    static constexpr int kCell = 16;            // pixels: places begin at multiples of this

    struct Spot
    {
        int layer;
        int x;                                  // pixels
        int y;
    };

    explicit PictureGrid(int size = 0) : mSide(size / kCell) {}     // pixels of a layer, both ways
    int layers() const { return static_cast<int>(mLayers.size()); }
    void AddLayer();

    std::optional<Spot> Find(int width, int height);        // none: there's no room
    void Free(Spot spot, int width, int height);

private:
    struct Area                                 // in cells
    {
        int x;
        int y;
        int width;
        int height;
    };
    using Layer = std::vector<uint8_t>;         // 1: taken

    int LastTaken(const Layer& layer, const Area& area) const;      // its column; -1: all are free
    void Mark(Layer& layer, const Area& area, uint8_t taken) const;

    int mSide;
    std::vector<Layer> mLayers;
};
