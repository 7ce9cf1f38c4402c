/*
 * Converts between ticks, calendar parts, Unix seconds and text. The tick count is all a Date
 * holds, so year, hour and the rest are worked out anew at each call, through CivilDay or
 * PartOfDay. The system's time zone comes in only in FromUnix, which Now() uses too, and in
 * ToUnix. The one shared state is the fixed clock of SetNow, which Now() looks at first.
 */
#include "Engine/Core/Date.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <ctime>
#include <stdexcept>

static constexpr int64_t kTicksPerDay = 86'400 * Date::kTicksPerSecond;
// Days from 0001-01-01 to 1970-01-01, where std::chrono::sys_days starts counting. Tick 0 thus
// becomes day -719162.
static constexpr int kDaysBefore1970 = 719'162;

// Min() stands for "not fixed", so the clock can't be fixed at the earliest date itself.
static Date sFixedNow;

static std::chrono::year_month_day CivilDay(int64_t ticks)
{
    return std::chrono::sys_days(std::chrono::days(ticks / kTicksPerDay - kDaysBefore1970));
}

// Counts whole units since the start, then wraps them. For the minute of 13:45:30, 49530 seconds /
// 60 gives 825, and 825 % 60 gives 45; the days before add multiples of 1440 and change nothing.
static int PartOfDay(int64_t ticks, int64_t seconds, int64_t count)
{
    return static_cast<int>(ticks / (seconds * Date::kTicksPerSecond) % count);
}

Date::Date(int year, int month, int day, int hour, int minute, int second)
{
    const std::chrono::year_month_day civil{ std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                                             std::chrono::day(static_cast<unsigned>(day)) };
    // The plain ranges are tested too because the chrono types hold only small numbers, and a
    // value far outside could turn into a valid one. civil.ok() adds the lengths of months: 29
    // February passes in 2024 and fails in 2023.
    const bool isDay = year >= 1 && year <= 9999 && month >= 1 && month <= 12 && day >= 1 && day <= 31 && civil.ok();
    if (!isDay || hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59)
        throw std::out_of_range("There is no such date");
    const int64_t days = std::chrono::sys_days(civil).time_since_epoch().count() + kDaysBefore1970;
    mTicks = days * kTicksPerDay + (hour * 3600 + minute * 60 + second) * kTicksPerSecond;
}

Date Date::Now()
{
    if (sFixedNow != Min())
        return sFixedNow;
    timespec now{};
    clock_gettime(CLOCK_REALTIME, &now);
    return Date(FromUnix(now.tv_sec).mTicks + now.tv_nsec / 100);
}

Date Date::FromUnix(int64_t seconds)
{
    const time_t time = seconds;
    tm local{};
    if (!localtime_r(&time, &local) || local.tm_year + 1900 > 9999)
        return seconds < 0 ? Min() : Max();
    if (local.tm_year + 1900 < 1)
        return Min();
    // A leap second comes as 60, which the constructor would refuse with an exception.
    return Date(local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min, std::min(local.tm_sec, 59));
}

// Fractions of a second are dropped.
int64_t Date::ToUnix() const
{
    tm local{};
    local.tm_year = year() - 1900;
    local.tm_mon = month() - 1;
    local.tm_mday = day();
    local.tm_hour = hour();
    local.tm_min = minute();
    local.tm_sec = second();
    local.tm_isdst = -1;                // whatever holds on that day
    return mktime(&local);
}

int Date::year() const
{
    return static_cast<int>(CivilDay(mTicks).year());
}

int Date::month() const
{
    return static_cast<int>(static_cast<unsigned>(CivilDay(mTicks).month()));
}

int Date::day() const
{
    return static_cast<int>(static_cast<unsigned>(CivilDay(mTicks).day()));
}

int Date::hour() const
{
    return PartOfDay(mTicks, 3600, 24);
}

int Date::minute() const
{
    return PartOfDay(mTicks, 60, 60);
}

int Date::second() const
{
    return PartOfDay(mTicks, 1, 60);
}

Date Date::date() const
{
    return Date(mTicks - mTicks % kTicksPerDay);
}

Date Date::AddSeconds(double seconds) const
{
    // More than the 3.2e11 seconds between Min() and Max(), so the clamp changes no result. It
    // keeps the sum within 64 bits: at most about 3.2e18 + 4e18 ticks.
    static constexpr double kWholeRange = 4e11;
    if (std::isnan(seconds))
        return *this;
    // Whole seconds apart: as ticks, long spans are more than a double holds exactly.
    const double whole = std::trunc(std::clamp(seconds, -kWholeRange, kWholeRange));
    // For an infinite argument the rest is infinite as well; the clamp makes it 1 or -1 before it
    // is rounded to ticks.
    const double rest = std::clamp(seconds - whole, -1., 1.);
    const int64_t ticks = mTicks + static_cast<int64_t>(whole) * kTicksPerSecond + std::llround(rest * kTicksPerSecond);
    return Date(std::clamp(ticks, Min().mTicks, Max().mTicks));
}

double Date::SecondsSince(Date earlier) const
{
    return static_cast<double>(mTicks - earlier.mTicks) / kTicksPerSecond;
}

std::string Date::Format(const std::string& pattern) const
{
    const struct
    {
        const char* name;
        int value;
    } parts[] = { { "yyyy", year() }, { "MM", month() },  { "dd", day() }, { "HH", hour() },
                  { "mm", minute() }, { "ss", second() }, { "fff", static_cast<int>(mTicks / 10'000 % 1000) } };

    std::string result;
    for (size_t at = 0; at < pattern.size();)
    {
        const std::string_view rest = std::string_view(pattern).substr(at);
        const auto part = std::find_if(std::begin(parts), std::end(parts), [rest](auto& p) { return rest.starts_with(p.name); });
        if (part == std::end(parts))
        {
            result += pattern[at++];
            continue;
        }
        const std::string digits = std::to_string(part->value);
        const size_t width = std::string_view(part->name).size();
        // Pads with zeros to the length of the name: 7 milliseconds under "fff" give "007".
        // Between Min() and Max() no value has more digits than its name, so the width can't go
        // below zero.
        result += std::string(width - digits.size(), '0') + digits;
        at += width;
    }
    return result;
}

void Date::SetNow(Date now)
{
    sFixedNow = now;
}
