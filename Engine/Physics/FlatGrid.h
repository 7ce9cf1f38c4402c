// FlatGrid.h
// Finds numbered things by where they lie over the ground: cells along x and z, of any height. The cells repeat
// after a while, so callers compare boxes themselves; a thing may be named more than once.
#pragma once

#include "Engine/Maths/Geometry.h"

#include <algorithm>
#include <cmath>
#include <vector>

class FlatGrid
{
public:
    // Which cells a box covers.
    struct Area
    {
        int x0 = 0, x1 = -1, z0 = 0, z1 = -1;
        bool operator==(const Area&) const = default;
    };

    FlatGrid(float cellSize, int cellsPerSide) : mCellSize(cellSize), mSide(cellsPerSide), mCells(static_cast<size_t>(cellsPerSide) * cellsPerSide) {}

    Area AreaOf(const Bounds& bounds) const
    {
        const Vector3 low = bounds.min();
        const Vector3 high = bounds.max();
        return { Cell(low.x - kMargin), Cell(high.x + kMargin), Cell(low.z - kMargin), Cell(high.z + kMargin) };
    }

    void Add(int thing, const Area& area)
    {
        if (IsWide(area))
            mWide.push_back(thing);
        else
            EachCell(*this, area, [&](std::vector<int>& cell) { cell.push_back(thing); });
    }
    void Remove(int thing, const Area& area)
    {
        if (IsWide(area))
            RemoveFrom(mWide, thing);
        else
            EachCell(*this, area, [&](std::vector<int>& cell) { RemoveFrom(cell, thing); });
    }

    template <class Call> void Near(const Area& area, Call call) const
    {
        for (int thing : mWide)
            call(thing);
        EachCell(*this, area, [&](const std::vector<int>& cell) { std::for_each(cell.begin(), cell.end(), call); });
    }

    template <class Call> void Along(const Ray& ray, float length, Call call) const
    {
        const float end = std::min(length, kFarthest);
        const Area whole = AreaOf(Bounds::MinMax(Min(ray.origin, ray.GetPoint(end)), Max(ray.origin, ray.GetPoint(end))));
        if (whole.x1 - whole.x0 >= mSide)
            return Near(whole, call);

        for (int thing : mWide)
            call(thing);
        for (int x = whole.x0; x <= whole.x1; ++x)
        {
            // The stretch of the ray over this column of cells.
            float from = 0;
            float to = end;
            if (std::abs(ray.direction.x) > 1e-6f)
            {
                const float low = (static_cast<float>(x) * mCellSize - kMargin - ray.origin.x) / ray.direction.x;
                const float high = (static_cast<float>(x + 1) * mCellSize + kMargin - ray.origin.x) / ray.direction.x;
                from = std::max(from, std::min(low, high));
                to = std::min(to, std::max(low, high));
            }
            const float z0 = ray.origin.z + ray.direction.z * from;
            const float z1 = ray.origin.z + ray.direction.z * to;
            const Area column = { x, x, Cell(std::min(z0, z1) - kMargin), Cell(std::max(z0, z1) + kMargin) };
            EachCell(*this, column, [&](const std::vector<int>& cell) { std::for_each(cell.begin(), cell.end(), call); });
        }
    }

private:
    static constexpr float kMargin = 0.001f;        // for what lies on the line between two cells
    static constexpr float kFarthest = 100'000;
    static constexpr int kWideCells = 64;

    int Cell(float along) const
    {
        // Also takes what isn't a number any more.
        return along > -kFarthest ? static_cast<int>(std::floor(std::min(along, kFarthest) / mCellSize)) : static_cast<int>(-kFarthest / mCellSize);
    }
    bool IsWide(const Area& area) const
    {
        const int width = area.x1 - area.x0 + 1;
        const int depth = area.z1 - area.z0 + 1;
        return width > kWideCells || depth > kWideCells || width * depth > kWideCells || width > mSide || depth > mSide;
    }
    size_t Index(int x, int z) const
    {
        const auto wrap = [this](int i) { return static_cast<size_t>(((i % mSide) + mSide) % mSide); };
        return wrap(x) + wrap(z) * static_cast<size_t>(mSide);
    }
    template <class Grid, class Call> static void EachCell(Grid& grid, const Area& area, Call call)
    {
        const int xEnd = std::min(area.x1, area.x0 + grid.mSide - 1);
        const int zEnd = std::min(area.z1, area.z0 + grid.mSide - 1);
        for (int z = area.z0; z <= zEnd; ++z)
            for (int x = area.x0; x <= xEnd; ++x)
                call(grid.mCells[grid.Index(x, z)]);
    }
    static void RemoveFrom(std::vector<int>& list, int thing)
    {
        const auto found = std::find(list.begin(), list.end(), thing);
        if (found == list.end())
            return;
        *found = list.back();
        list.pop_back();
    }

    float mCellSize;
    int mSide;
    std::vector<std::vector<int>> mCells;
    std::vector<int> mWide;
};
