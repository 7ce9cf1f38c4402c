// FlatGrid.h
// Finds numbered things by where they lie over the ground: cells along x and z, of any height. The cells repeat
// after a while, so callers compare boxes themselves; a thing may be named more than once.
#pragma once

#include "Engine/Maths/Geometry.h"

#include <algorithm>
#include <cmath>
#include <vector>

// Files numbered things in a square table of cells over the ground that repeats along x and z, so
// places far apart may share a cell. AreaOf turns a box into cell numbers, Add files the thing
// under them, and Remove needs the same area again, because the area decides where the thing was
// put. Things that cover too many cells go to one separate list, which Near and Along search as
// well. Their callbacks run inside loops over the stored lists and so must not add or remove.
class FlatGrid
{
public:
    // Which cells a box covers; its height is kept as well, so that what lies above or below is passed over quickly.
    struct Area
    {
        // Both ends count as covered. The starting values end before they begin, so a fresh area
        // covers no cell.
        int x0 = 0, x1 = -1, y0 = 0, y1 = -1, z0 = 0, z1 = -1;
        bool operator==(const Area&) const = default;
    };

    // The side must be above zero, since Index takes remainders by it.
    FlatGrid(float cellSize, int cellsPerSide) : mCellSize(cellSize), mSide(cellsPerSide), mCells(static_cast<size_t>(cellsPerSide) * cellsPerSide) {}

    Area AreaOf(const Bounds& bounds) const { return AreaOf(bounds.min(), bounds.max()); }

    void Add(int thing, const Area& area)
    {
        const Place place = { thing, area.y0, area.y1 };
        if (IsWide(area))
            mWide.push_back(place);
        else
            EachCell(*this, area, [&](Cell& cell) { cell.push_back(place); });
    }
    void Remove(int thing, const Area& area)
    {
        if (IsWide(area))
            RemoveFrom(mWide, thing);
        else
            EachCell(*this, area, [&](Cell& cell) { RemoveFrom(cell, thing); });
    }

    // A thing is looked at once in each cell the area covers, so one that lies over four of them
    // may be named four times.
    template <class Call> void Near(const Area& area, Call call) const
    {
        CallAtHeight(mWide, area, call);
        EachCell(*this, area, [&](const Cell& cell) { CallAtHeight(cell, area, call); });
    }

    template <class Call> void Along(const Ray& ray, float length, Call call) const
    {
        const Stretch whole = { 0, std::min(length, kFarthest) };
        const Area covered = AreaOf(ray, whole);
        // Beyond one round of the table the walk would come back to the same cells; Near visits a
        // cell once at most.
        if (covered.x1 - covered.x0 >= mSide || covered.z1 - covered.z0 >= mSide)
            return Near(covered, call);

        CallAtHeight(mWide, covered, call);
        for (int x = covered.x0; x <= covered.x1; ++x)
        {
            // The ray is cut down to this column and then to each cell in it, so that heights are
            // compared with the ray's own height there. A ray climbing from 0 to 10 over ten cells
            // is compared at about 0 to 1 in the first.
            const Stretch column = Over(x, ray.origin.x, ray.direction.x, whole);
            const Area cells = AreaOf(ray, column);
            for (int z = cells.z0; z <= cells.z1; ++z)
                if (const Cell& cell = mCells[Index(x, z)]; !cell.empty())
                    CallAtHeight(cell, AreaOf(ray, Over(z, ray.origin.z, ray.direction.z, column)), call);
        }
    }

private:
    struct Place
    {
        int thing;
        int y0;
        int y1;
    };
    using Cell = std::vector<Place>;
    struct Stretch                                  // of a ray
    {
        float from;
        float to;
    };

    static constexpr float kMargin = 0.001f;        // for what lies on the line between two cells
    static constexpr float kFarthest = 100'000;
    static constexpr int kWideCells = 64;

    int CellAt(float along) const
    {
        // Also takes what isn't a number any more.
        const float cells = (along > -kFarthest ? std::min(along, kFarthest) : -kFarthest) / mCellSize;
        // The cast goes towards zero, but cells need rounding down: -0.25 is cast to 0, which is
        // larger, so the cell is -1.
        const int cell = static_cast<int>(cells);
        return static_cast<float>(cell) > cells ? cell - 1 : cell;
    }
    Area AreaOf(Vector3 low, Vector3 high) const
    {
        return { CellAt(low.x - kMargin), CellAt(high.x + kMargin), CellAt(low.y - kMargin),
                 CellAt(high.y + kMargin), CellAt(low.z - kMargin), CellAt(high.z + kMargin) };
    }
    Area AreaOf(const Ray& ray, Stretch stretch) const
    {
        const Vector3 from = ray.GetPoint(stretch.from);
        const Vector3 to = ray.GetPoint(stretch.to);
        return AreaOf(Min(from, to), Max(from, to));
    }
    // The part of the stretch that lies over one row of cells.
    Stretch Over(int cell, float origin, float direction, Stretch stretch) const
    {
        // Nearly parallel to the row, the ray has no usable crossing points to divide for.
        if (std::abs(direction) < 1e-6f)
            return stretch;
        const float low = (static_cast<float>(cell) * mCellSize - kMargin - origin) / direction;
        const float high = (static_cast<float>(cell + 1) * mCellSize + kMargin - origin) / direction;
        return { std::max(stretch.from, std::min(low, high)), std::min(stretch.to, std::max(low, high)) };
    }
    bool IsWide(const Area& area) const
    {
        const int width = area.x1 - area.x0 + 1;
        const int depth = area.z1 - area.z0 + 1;
        // The sides are compared before the product, which therefore stays small. With 32 cells a
        // side, 8 by 8 make 64 and are filed by cell, while 9 by 8 make 72 and count as wide.
        return width > kWideCells || depth > kWideCells || width * depth > kWideCells || width > mSide || depth > mSide;
    }
    size_t Index(int x, int z) const
    {
        // A remainder keeps its sign in C++: with a side of 32, -1 stays -1 and becomes 31 once
        // the side is added.
        const auto wrap = [this](int i) { return static_cast<size_t>(((i % mSide) + mSide) % mSide); };
        return wrap(x) + wrap(z) * static_cast<size_t>(mSide);
    }
    template <class Grid, class Call> static void EachCell(Grid& grid, const Area& area, Call call)
    {
        // Cells past one full side would wrap onto the first ones, and the call would get those
        // twice.
        const int xEnd = std::min(area.x1, area.x0 + grid.mSide - 1);
        const int zEnd = std::min(area.z1, area.z0 + grid.mSide - 1);
        for (int z = area.z0; z <= zEnd; ++z)
            for (int x = area.x0; x <= xEnd; ++x)
                call(grid.mCells[grid.Index(x, z)]);
    }
    template <class Call> static void CallAtHeight(const Cell& cell, const Area& area, Call& call)
    {
        for (const Place& place : cell)
            if (place.y0 <= area.y1 && place.y1 >= area.y0)
                call(place.thing);
    }
    // The last place fills the hole, so the order within a cell isn't kept.
    static void RemoveFrom(Cell& cell, int thing)
    {
        const auto found = std::find_if(cell.begin(), cell.end(), [thing](const Place& place) { return place.thing == thing; });
        if (found == cell.end())
            return;
        *found = cell.back();
        cell.pop_back();
    }

    float mCellSize;
    int mSide;
    std::vector<Cell> mCells;
    Cell mWide;
};
