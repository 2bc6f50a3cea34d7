#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A day and time in whole seconds, from 01/01/0001 to 12/31/9999. A fresh one is the first of all: it means
// "never" or "not known yet". Arithmetic stops at both ends.
//
//     const DateTime now = TarselDateTimeParser::DateTimeUtcNow();
//     const DateTime tomorrow = now.GetDay() + DateTime::secondsPerDay;
//     if (now >= lastGift + 8 * 3600) ...
//     const std::int64_t secondsLeft = tomorrow - now;
struct DateTime {
    static constexpr std::int64_t secondsPerDay = 24 * 60 * 60;

    std::int64_t seconds = 0;  // since the first one

    // Parts of no real day, like 30 February, give none.
    struct Parts {
        int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0;
    };
    static std::optional<DateTime> From(Parts parts);
    Parts GetParts() const;
    static DateTime FromUnixMilliseconds(std::int64_t milliseconds);
    std::int64_t ToUnixMilliseconds() const;

    bool IsKnown() const { return seconds != 0; }
    DateTime GetDay() const { return {seconds - seconds % secondsPerDay}; }                   // its midnight
    int GetDayOfWeek() const { return static_cast<int>((seconds / secondsPerDay + 1) % 7); }  // 0: Sunday

    DateTime operator+(std::int64_t added) const;
    DateTime operator-(std::int64_t taken) const;
    std::int64_t operator-(DateTime earlier) const { return seconds - earlier.seconds; }
    auto operator<=>(const DateTime&) const = default;

    // For content files.
    bool ReadText(std::string_view text);
    std::string WriteText() const;
};

// The one text form of dates in saves, on the server and in content: "12/31/2025 23:59:59".
struct TarselDateTimeParser {
    static std::string CreateStringFromDateTime(DateTime value);
    // None for any other text. Whoever waits for a date that is none must take it as not due.
    static std::optional<DateTime> CreateDateTimeFromString(std::string_view text);

    // The game's only "now": the server's clock, which players cannot turn.
    static DateTime DateTimeUtcNow();
};
