// Date.h
// A moment of local civil time, without a time zone: ticks of 100 ns since 0001-01-01.
#pragma once

#include <compare>
#include <cstdint>
#include <string>

class Date
{
public:
    static constexpr int64_t kTicksPerSecond = 10'000'000;

    constexpr Date() = default;                                 // the earliest date
    constexpr explicit Date(int64_t ticks) : mTicks(ticks) {}
    // Throws std::out_of_range for a date that can't exist.
    Date(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

    static Date Now();
    static constexpr Date Min() { return Date(); }
    static constexpr Date Max() { return Date(3155378975999999999); }
    static Date FromUnix(int64_t seconds);                      // seconds since 1970 in UTC -> local time
    int64_t ToUnix() const;

    int64_t ticks() const { return mTicks; }
    int year() const;
    int month() const;                                          // 1..12
    int day() const;                                            // 1..31
    int hour() const;
    int minute() const;
    int second() const;
    Date date() const;                                          // midnight of that day

    // The results stay between the earliest and the latest date.
    Date AddSeconds(double seconds) const;
    Date AddMinutes(double minutes) const { return AddSeconds(minutes * 60); }
    Date AddHours(double hours) const { return AddSeconds(hours * 3600); }
    Date AddDays(double days) const { return AddSeconds(days * 86400); }
    double SecondsSince(Date earlier) const;

    // "yyyy-MM-dd HH:mm:ss" patterns with yyyy, MM, dd, HH, mm, ss, fff; everything else as it stands.
    std::string Format(const std::string& pattern) const;

    constexpr auto operator<=>(const Date&) const = default;

    // Tests set the clock; it then stands still. Date::Min() gives back the system's.
    static void SetNow(Date now);

private:
    int64_t mTicks = 0;
};
