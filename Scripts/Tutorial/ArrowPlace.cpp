/*
 * Finds a place for an arrow and its words by trying candidates in a fixed order. Answer sends a
 * thing beside the screen to AtEdge and a hidden one to BesideWhatHidesIt; otherwise it tries the
 * lesson's side, the present side and then the eight ways. Each candidate is built by At, which
 * also decides whether it is free, and Choose prefers one that hides no sheep. The caller hands in
 * the place of last time, so nothing is remembered here between calls.
 */
#include "Scripts/Tutorial/ArrowPlace.h"

#include <algorithm>
#include <cmath>
#include <limits>

static constexpr float kGap = 0.03f;
static constexpr float kNear = 0.04f;                   // to come back to its own side it wants that much more room

// The root of one half, so that the slanting ways have length 1 as well.
static constexpr float kHalf = 0.70710678f;
// The straight ways have to come before the slanting ones: BesideWhatHidesIt stops at the first
// slanting one if it has a free place by then.
static constexpr Vector2 kWays[] = { { 0, 1 }, { 0, -1 }, { 1, 0 }, { -1, 0 }, { kHalf, kHalf }, { -kHalf, kHalf }, { kHalf, -kHalf }, { -kHalf, -kHalf } };
static constexpr float kStep = 0.05f;

// Rectangles that only touch don't overlap, and empty ones overlap nothing, so absent words need
// no case of their own.
static bool Overlap(const Rect& a, const Rect& b) { return a.width > 0 && b.width > 0 && a.x < b.xMax() && b.x < a.xMax() && a.y < b.yMax() && b.y < a.yMax(); }
static Rect Around(Vector2 middle, Vector2 size) { return { middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y }; }
static Rect Grown(const Rect& one, float by) { return { one.x - by, one.y - by, one.width + 2 * by, one.height + 2 * by }; }
// How far it is from a point inside to the border, along the way. From the middle of a rectangle 2
// wide and 1 high, slanting, it's 1 / 0.707 = 1.41 to the side and 0.5 / 0.707 = 0.71 to the top,
// so 0.71. A point already past the border gives a negative number.
static float WayOut(const Rect& of, Vector2 from, Vector2 way)
{
    const float aside = way.x == 0 ? std::numeric_limits<float>::max() : ((way.x < 0 ? of.x : of.xMax()) - from.x) / way.x;
    const float upright = way.y == 0 ? std::numeric_limits<float>::max() : ((way.y < 0 ? of.y : of.yMax()) - from.y) / way.y;
    return std::min(aside, upright);
}
// Unlike std::clamp it allows low above high, and then low wins: that happens with words wider
// than the screen.
static float Within(float value, float low, float high) { return std::max(std::min(value, high), low); }

bool ArrowQuestion::IsCovered() const
{
    return std::ranges::any_of(taken, [&](const Rect& one) { return one.Contains(thing.center()); });
}

// The margin counts towards the border of the screen too, not just towards the other rectangles.
bool ArrowQuestion::IsFree(Rect place, float margin) const
{
    place = Grown(place, margin);
    return place.x >= screen.x && place.y >= screen.y && place.xMax() <= screen.xMax() && place.yMax() <= screen.yMax()
        && std::ranges::none_of(taken, [&](const Rect& one) { return Overlap(one, place); });
}

bool ArrowQuestion::HidesSheep(const ArrowPlace& place) const
{
    return std::ranges::any_of(sheep, [&](const Rect& one) { return Overlap(one, place.arrow) || Overlap(one, place.words); });
}

// Keeps the first free one, until there's one that hides no sheep. True: it's that.
bool ArrowQuestion::Choose(const ArrowPlace& other, ArrowPlace& best) const
{
    const bool isBeside = other.isFree && !HidesSheep(other);
    if (isBeside || (other.isFree && !best.isFree))
        best = other;
    return isBeside;
}

// The words stand behind its tail. Where something is in their way they move aside, but stay there; those of a level
// arrow may also stand above or below it.
ArrowPlace ArrowQuestion::At(Vector2 tip, Vector2 tail, float margin) const
{
    ArrowPlace place = { tip, tail };
    const Vector2 end = tip + tail * arrow.y;
    // Added to the extent from tip to end this gives the box around the arrow, also when it
    // slants.
    const Vector2 side = { std::abs(tail.y) * arrow.x, std::abs(tail.x) * arrow.x };
    place.arrow = Around((tip + end) / 2, Vector2(std::abs(end.x - tip.x), std::abs(end.y - tip.y)) + side);
    place.isFree = IsFree(place.arrow, margin);
    if (words.x <= 0)
        return place;
    // Doubled and cut to 1, a slanting 0.707 becomes a full 1, so the words meet the tail with
    // their corner; straight ways stay as they are.
    const Vector2 behind = { std::clamp(tail.x * 2, -1.f, 1.f), std::clamp(tail.y * 2, -1.f, 1.f) };
    const Vector2 middle = end + Vector2(behind.x * (words.x / 2 + kGap), behind.y * (words.y / 2 + kGap));
    const bool isUpright = std::abs(behind.y) > 0.99f;
    // Over or under the tail the words may move until their edge is flush with the arrow's: words
    // 0.5 wide and an arrow 0.1 wide give 0.2. Beside it they move by one arrow's width at most.
    // Slanting arrows count as upright.
    const float farthest = isUpright ? std::max(words.x - arrow.x, 0.f) / 2 : arrow.x;
    const auto fits = [&](Vector2 at) {
        Rect moved = Around(at, words);
        moved.x = Within(moved.x, screen.x, screen.xMax() - words.x);
        moved.y = Within(moved.y, screen.y, screen.yMax() - words.y);
        const bool isGood = IsFree(moved, 0) && !Overlap(moved, place.arrow);
        // The first try is kept even if it's bad, so that there is a rectangle for the words when
        // none fits.
        if (isGood || place.words.width <= 0)
            place.words = moved;
        return isGood;
    };
    for (const float aside : { 0.f, 0.25f, -0.25f, 0.5f, -0.5f, 0.75f, -0.75f, 1.f, -1.f })
        if (fits(middle + (isUpright ? Vector2(aside * farthest, 0) : Vector2(0, aside * farthest))))
            return place;
    // Above or below a level arrow, the words begin at its tip and reach back along it.
    const float over = (arrow.x + words.y) / 2 + kGap;
    if (tail.y == 0)
        for (const float aside : { over, -over })
            if (fits(tip + Vector2(tail.x * words.x / 2, aside)))
                return place;
    place.isFree = false;
    return place;
}

ArrowPlace ArrowQuestion::OnSide(Vector2 way, float margin) const
{
    // The middle of a side for a straight way, a corner for a slanting one.
    const Vector2 edge = { std::clamp(way.x * 2, -1.f, 1.f) * thing.width / 2, std::clamp(way.y * 2, -1.f, 1.f) * thing.height / 2 };
    return At(thing.center() + edge + way * kGap, way, margin);
}

ArrowPlace ArrowQuestion::Answer(const ArrowPlace& now) const
{
    if (IsBeside())
        return AtEdge(now);
    if (isHidden)
        return BesideWhatHidesIt(now);
    // No tail at all means that there was no arrow before; then its own side needs no extra room.
    const bool isOnOwnSide = now.tail == tail || now.tail == Vector2();
    const Rect middle = Around(thing.center(), Vector2(thing.width, thing.height) * 0.4f);
    ArrowPlace own = At(tip, tail, isOnOwnSide ? 0 : kNear);
    own.isFree = own.isFree && !Overlap(own.words, middle);
    // The middle of the thing has to stay visible: the words may not touch it, nor may the tip,
    // the middle or the end of the arrow lie in it.
    for (const float along : { 0.f, 0.5f, 1.f })
        own.isFree = own.isFree && !middle.Contains(tip + tail * (along * arrow.y));
    // An arrow that already stands here stays even if a sheep walks under it; one that would come
    // here doesn't take a place over a sheep.
    if (own.isFree && (now.tail == tail || !HidesSheep(own)))
        return own;

    if (!isOnOwnSide)
        if (ArrowPlace same = OnSide(now.tail, 0); same.isFree && !Overlap(same.words, thing))
            return same;
    // If its own side is free but over a sheep, that stays the answer unless one of these ways
    // hides none.
    for (const Vector2 way : kWays)
        if (const ArrowPlace other = OnSide(way, 0); !Overlap(other.words, thing) && Choose(other, own))
            return own;
    if (own.isFree || words.x <= 0)
        return own;
    ArrowQuestion silent = *this;                       // better without words than in the way
    silent.words = {};
    // This goes no deeper than once, since the copy has no words.
    return silent.Answer(now);
}

// As near to the thing's height as there is room.
ArrowPlace ArrowQuestion::AtEdge(const ArrowPlace& now) const
{
    const Vector2 middle = thing.center();
    const bool isAside = middle.x < screen.x || middle.x >= screen.xMax();
    // The tail points into the screen, so the tip points out at the thing. Beyond a corner, left
    // or right wins over up and down.
    const Vector2 way = isAside ? Vector2(middle.x < screen.x ? 1 : -1, 0) : Vector2(0, middle.y < screen.y ? 1 : -1);
    const Vector2 nearest = { Within(middle.x, screen.x + kGap, screen.xMax() - kGap), Within(middle.y, screen.y + kGap, screen.yMax() - kGap) };
    // It keeps its position along the edge while that is free, even if the thing moves on.
    if (now.isFree && now.tail == way)
        if (const ArrowPlace same = At(isAside ? Vector2(nearest.x, now.tip.y) : Vector2(now.tip.x, nearest.y), way, 0); same.isFree)
            return same;
    ArrowPlace best;
    const int steps = static_cast<int>((isAside ? screen.height : screen.width) / kStep);
    for (int i = 0; i < 2 * steps; ++i)
    {
        // Goes outwards to both sides in turn: 0, 0.05, -0.05, 0.1, -0.1 and so on.
        const float along = static_cast<float>((i + 1) / 2) * (i % 2 ? kStep : -kStep);
        if (Choose(At(nearest + (isAside ? Vector2(0, along) : Vector2(along, 0)), way, 0), best))
            return best;
    }
    return best.isFree ? best : Behind(nearest, way);
}

// Behind whatever lies on the way from there.
ArrowPlace ArrowQuestion::Behind(Vector2 from, Vector2 way) const
{
    ArrowPlace place = At(from + way * kGap, way, 0);
    while (!place.isFree && screen.Contains(from))
    {
        const auto other = std::ranges::find_if(taken, [&](const Rect& one) { return Overlap(one, place.arrow) || Overlap(one, place.words); });
        // Jumps past the first rectangle in the way. Without one, the border of the screen is what
        // hinders it. At least one step is made each time, so the loop ends once the point has
        // left the screen; the place is then returned as not free.
        from += way * std::max(other == taken.end() ? 0 : WayOut(*other, from, way), kStep);
        place = At(from + way * kGap, way, 0);
    }
    return place;
}

// On its nearest free side, rather than at a corner.
ArrowPlace ArrowQuestion::BesideWhatHidesIt(const ArrowPlace& now) const
{
    ArrowPlace best;
    float shortest = std::numeric_limits<float>::max();
    for (const Vector2 way : kWays)
    {
        if (best.isFree && way.x * way.y != 0)
            return best;
        const ArrowPlace place = Behind(thing.center(), way);
        // The present side counts as 0.04 nearer, so that the arrow doesn't jump between two that
        // are almost equal: at 0.50 it stays, though another has 0.48.
        const float far = Distance(place.tip, thing.center()) - (now.tail == way ? kNear : 0);
        if (place.isFree && far < shortest)
        {
            best = place;
            shortest = far;
        }
    }
    if (best.isFree || words.x <= 0)
        return best;
    ArrowQuestion silent = *this;
    silent.words = {};
    return silent.BesideWhatHidesIt(now);
}
