#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A date and time in whole seconds, from 01/01/0001 to 12/31/9999. The default is the first of them, and
// means "never" or "not known yet". Arithmetic stops at both ends.
//
//     const DateTime now = TarselDateTimeParser::DateTimeUtcNow();
//     const DateTime tomorrow = now.GetDay() + DateTime::secondsPerDay;
//     if (now >= lastGift + 8 * 3600) ...
//     const std::int64_t secondsLeft = tomorrow - now;
struct DateTime {
    static constexpr std::int64_t secondsPerDay = 24 * 60 * 60;

    std::int64_t seconds = 0;  // since 01/01/0001 00:00:00

    // `From` returns no value for a date that does not exist, such as 30 February.
    struct Parts {
        int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0;
    };
    static std::optional<DateTime> From(Parts parts);
    Parts GetParts() const;
    static DateTime FromUnixMilliseconds(std::int64_t milliseconds);
    std::int64_t ToUnixMilliseconds() const;

    bool IsKnown() const { return seconds != 0; }
    DateTime GetDay() const { return {seconds - seconds % secondsPerDay}; }  // the same date at 00:00
    int GetDayOfWeek() const { return static_cast<int>((seconds / secondsPerDay + 1) % 7); }  // 0: Sunday

    DateTime operator+(std::int64_t added) const;
    DateTime operator-(std::int64_t taken) const;
    std::int64_t operator-(DateTime earlier) const { return seconds - earlier.seconds; }
    auto operator<=>(const DateTime&) const = default;

    // For `FieldList`.
    bool ReadText(std::string_view text);
    std::string WriteText() const;
};

// Dates have the same text form in saves and on the server: "12/31/2025 23:59:59".
struct TarselDateTimeParser {
    static std::string CreateStringFromDateTime(DateTime value);
    // Returns no value if the text is not such a date.
    static std::optional<DateTime> CreateDateTimeFromString(std::string_view text);

    // The server's clock, or the device's if the server does not answer.
    static DateTime DateTimeUtcNow();
};
