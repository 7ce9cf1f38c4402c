/*
 * Checks the clocks, the calendar dates and the random numbers of the engine. Tests of Time and of
 * the date that is set run on a clock they move by hand, which the fixture installs before and
 * removes after each of them, because both are global state. Dates and random numbers otherwise
 * need no fixture; random tests that depend on certain numbers set the seed first.
 */
#include "Engine/Core/Date.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <numeric>

namespace
{
// Seconds. It lives outside the fixture so that the lambda given to Time can read it without a
// capture.
double sClock = 0;

class Clocks : public testing::Test
{
protected:
    void SetUp() override
    {
        sClock = 0;
        Time::SetSource([] { return sClock; });
        Time::Reset();
    }
    void TearDown() override
    {
        Time::SetSource(nullptr);
        Time::Reset();
        // Date::Min() stands for "not set" and makes Now() follow the real clock again.
        Date::SetNow(Date::Min());
    }
};
}

TEST_F(Clocks, ScaledTimeStandsStillInsideAFrame)
{
    EXPECT_EQ(Time::Now(), 0);
    sClock = 0.25;
    // A negative step means that the time passed is taken from the source; 0 or more would be the
    // step itself.
    Time::Advance(-1);
    // Moved after Advance: Now() stays at 0.25 until the next frame, while RealNow() follows at
    // once.
    sClock = 0.5;
    EXPECT_EQ(Time::Frame(), 1);
    EXPECT_EQ(Time::DeltaTime(), 0.25f);
    EXPECT_EQ(Time::Now(), 0.25f);
    EXPECT_EQ(Time::RealNow(), 0.5f);
}

TEST_F(Clocks, LongFramesAreCutAndScaled)
{
    Time::SetScale(2);
    sClock = 10;
    Time::Advance(-1);
    // The ten seconds are first cut to the longest step and then scaled, so the result can be
    // above that step.
    EXPECT_FLOAT_EQ(Time::DeltaTime(), Time::MaximumStep() * 2);
    Time::SetScale(0);
    sClock = 10.1;
    Time::Advance(-1);
    EXPECT_EQ(Time::DeltaTime(), 0);
    EXPECT_FLOAT_EQ(Time::Now(), Time::MaximumStep() * 2);
    sClock = 9;                                     // a clock that was set back
    Time::SetScale(99);
    Time::Advance(-1);
    // The scale of 99 is held to 15, and time that ran backwards counts as 0, never as a negative
    // step.
    EXPECT_EQ(Time::Scale(), 15);
    EXPECT_EQ(Time::DeltaTime(), 0);
}

TEST_F(Clocks, GivenStepsMoveRealTimeToo)
{
    for (int i = 0; i < 4; ++i)
        Time::Advance(0.25);
    EXPECT_EQ(Time::RealNow(), 1);
    EXPECT_EQ(Time::Now(), 1);
    Time::MarkSceneLoad();
    sClock = 0.25;                                  // the source has moved by itself: not counted twice
    Time::Advance(0.25);
    // 1 + 0.25 = 1.25. Adding the source's own 0.25 as well would give 1.5.
    EXPECT_EQ(Time::RealNow(), 1.25f);
    EXPECT_EQ(Time::SinceSceneLoad(), 0.25f);
}

TEST(Dates, KnowTheCalendar)
{
    const Date leapDay(2016, 2, 29, 14, 5, 9);
    EXPECT_EQ(leapDay.Format("yyyy-MM-dd HH:mm:ss.fff"), "2016-02-29 14:05:09.000");
    EXPECT_EQ(leapDay.Format("dd.MM.yyyy"), "29.02.2016");
    EXPECT_EQ(leapDay.date(), Date(2016, 2, 29));
    // A tick is a ten-millionth of a second, counted from the first day of year 1.
    EXPECT_EQ(leapDay.ticks(), 635923515090000000);

    EXPECT_EQ(Date::Min(), Date(1, 1, 1));
    EXPECT_EQ(Date::Max().Format("yyyy-MM-dd HH:mm:ss.fff"), "9999-12-31 23:59:59.999");
}

TEST(Dates, RefuseWhatCannotExist)
{
    // Values left out are 0. The day 257 would pass as 1 if it were cut to eight bits before the
    // check.
    const int impossible[][6] = { { 2015, 2, 29 }, { 2016, 13, 1 }, { 2016, 0, 1 }, { 2016, 1, 257 }, { 0, 1, 1 }, { 10000, 1, 1 }, { 2016, 1, 1, 24 }, { 2016, 1, 1, 0, 60 }, { 2016, 1, 1, 0, 0, -1 } };
    for (auto& d : impossible)
        EXPECT_THROW(Date(d[0], d[1], d[2], d[3], d[4], d[5]), std::out_of_range) << d[0] << "-" << d[1] << "-" << d[2];
}

TEST(Dates, AddExactlyAndStayInRange)
{
    const Date date(2016, 3, 26, 14, 5, 0);
    EXPECT_EQ(date.AddDays(1), Date(2016, 3, 27, 14, 5, 0));
    EXPECT_EQ(date.AddHours(-1.5), Date(2016, 3, 26, 12, 35, 0));
    EXPECT_EQ(date.AddSeconds(0.1).ticks() - date.ticks(), 1'000'000);
    // About 2.6e18 ticks are more than a double can hold exactly, so a sum made in floating point
    // would lose the added second.
    EXPECT_EQ(Date::Min().AddDays(3'000'000).AddSeconds(1).ticks(), 3'000'000 * 864'000'000'000 + 10'000'000);
    EXPECT_EQ(Date::Max().AddSeconds(1), Date::Max());
    EXPECT_EQ(Date::Min().AddDays(-1), Date::Min());
    EXPECT_EQ(date.AddDays(INFINITY), Date::Max());
    // Not a number moves nothing, while infinity above ends at the last date.
    EXPECT_EQ(date.AddDays(NAN), date);
    EXPECT_EQ(date.AddSeconds(90).SecondsSince(date), 90);
}

TEST(Dates, ConvertToUnixTimeAndBack)
{
    // Four billion is beyond a signed 32-bit number.
    for (const int64_t seconds : { int64_t(0), int64_t(1'450'000'000), int64_t(4'000'000'000) })
        EXPECT_EQ(Date::FromUnix(seconds).ToUnix(), seconds);
    EXPECT_EQ(Date::FromUnix(INT64_MAX), Date::Max());
    EXPECT_EQ(Date::FromUnix(-100'000'000'000), Date::Min());
}

TEST_F(Clocks, DatesCanBeSet)
{
    Date::SetNow(Date(2020, 12, 24, 18, 0, 0));
    EXPECT_EQ(Date::Now(), Date(2020, 12, 24, 18, 0, 0));
    Date::SetNow(Date::Min());
    EXPECT_GT(Date::Now(), Date(2024, 1, 1));
}

TEST(RandomNumbers, RepeatWithTheirSeed)
{
    Random::Seed(7);
    const int first = Random::Int(0, 1'000'000);
    const float second = Random::Value();
    Random::Seed(7);
    EXPECT_EQ(Random::Int(0, 1'000'000), first);
    EXPECT_EQ(Random::Value(), second);
}

TEST(RandomNumbers, ReachTheEndsThatBelongToThem)
{
    Random::Seed(1);
    // The very next float after 1, so the range holds just two values. Float may return the upper
    // one; HalfOpen must always return 1.
    const float next = std::nextafter(1.f, 2.f);
    bool reached = false;
    int counts[3] = {};
    for (int i = 0; i < 3000; ++i)
    {
        reached |= Random::Float(1, next) == next;
        EXPECT_EQ(Random::HalfOpen(1, next), 1);
        // The upper end is left out: -1, 0 and 1 become the places 0 to 2. A 2 would write past
        // the array.
        ++counts[Random::Int(-1, 2) + 1];
        EXPECT_LE(Random::InsideSphere(2).magnitude(), 2.0001f);
    }
    EXPECT_TRUE(reached);
    for (const int count : counts)
        EXPECT_NEAR(count, 1000, 150);
    EXPECT_EQ(Random::Int(5, 5), 5);
    // An empty or reversed range gives its lower bound.
    EXPECT_EQ(Random::Int(5, 2), 5);
    // The width of this range, 4294967295, doesn't fit a signed 32-bit number.
    EXPECT_GE(Random::Int(INT32_MIN, INT32_MAX), INT32_MIN);
}

TEST(RandomNumbers, ShuffleKeepsEveryElement)
{
    std::vector<int> list(50);
    std::iota(list.begin(), list.end(), 0);
    const std::vector<int> sorted = list;
    Random::Shuffle(list);
    // With 50 elements, a shuffle that changes nothing is too unlikely to matter.
    EXPECT_NE(list, sorted);
    std::sort(list.begin(), list.end());
    EXPECT_EQ(list, sorted);
}
