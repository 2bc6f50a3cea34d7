#include "framework/date_time.h"

#include <algorithm>
#include <chrono>

#include "framework/server_session.h"

namespace {

using std::chrono::days;
using std::chrono::sys_days;

constexpr sys_days firstDay = std::chrono::year(1) / 1 / 1;
constexpr sys_days endOfDays = std::chrono::year(10000) / 1 / 1;
constexpr std::int64_t lastSecond = (endOfDays - firstDay).count() * DateTime::secondsPerDay - 1;
constexpr std::int64_t unixSeconds = (sys_days() - firstDay).count() * DateTime::secondsPerDay;

constexpr std::string_view form = "00/00/0000 00:00:00";

DateTime Clamp(std::int64_t seconds) { return {std::clamp<std::int64_t>(seconds, 0, lastSecond)}; }

}  // namespace

std::optional<DateTime> DateTime::From(Parts parts) {
    const auto date = std::chrono::year(parts.year) / parts.month / parts.day;
    const bool isReal = parts.year >= 1 && parts.year <= 9999 && date.ok() && parts.hour >= 0 &&
                        parts.hour < 24 && parts.minute >= 0 && parts.minute < 60 && parts.second >= 0 &&
                        parts.second < 60;
    if (!isReal) return {};
    const std::int64_t day = (sys_days(date) - firstDay).count();
    return DateTime{day * secondsPerDay + parts.hour * 3600 + parts.minute * 60 + parts.second};
}

DateTime::Parts DateTime::GetParts() const {
    const std::chrono::year_month_day date = firstDay + days(seconds / secondsPerDay);
    const int time = static_cast<int>(seconds % secondsPerDay);
    return {
        int(date.year()), int(unsigned(date.month())), int(unsigned(date.day())), time / 3600, time / 60 % 60,
        time % 60};
}

DateTime DateTime::FromUnixMilliseconds(std::int64_t milliseconds) {
    return Clamp(unixSeconds + milliseconds / 1000);
}
std::int64_t DateTime::ToUnixMilliseconds() const { return (seconds - unixSeconds) * 1000; }

DateTime DateTime::operator+(std::int64_t added) const {
    // Clamped first, so that the sum cannot overflow.
    return Clamp(seconds + std::clamp(added, -lastSecond, lastSecond));
}
DateTime DateTime::operator-(std::int64_t taken) const {
    return Clamp(seconds - std::clamp(taken, -lastSecond, lastSecond));
}

bool DateTime::ReadText(std::string_view text) {
    const auto read = TarselDateTimeParser::CreateDateTimeFromString(text);
    *this = read.value_or(*this);
    return read.has_value();
}
std::string DateTime::WriteText() const { return TarselDateTimeParser::CreateStringFromDateTime(*this); }

std::string TarselDateTimeParser::CreateStringFromDateTime(DateTime value) {
    const DateTime::Parts parts = value.GetParts();
    std::string text(form);
    const auto write = [&](int number, std::size_t start, std::size_t length) {
        for (std::size_t i = start + length; i-- > start; number /= 10) text[i] = '0' + number % 10;
    };
    write(parts.month, 0, 2);
    write(parts.day, 3, 2);
    write(parts.year, 6, 4);
    write(parts.hour, 11, 2);
    write(parts.minute, 14, 2);
    write(parts.second, 17, 2);
    return text;
}

std::optional<DateTime> TarselDateTimeParser::CreateDateTimeFromString(std::string_view text) {
    if (text.size() != form.size()) return {};
    for (std::size_t i = 0; i < form.size(); ++i) {
        const bool isDigit = text[i] >= '0' && text[i] <= '9';
        if (form[i] == '0' ? !isDigit : text[i] != form[i]) return {};
    }
    const auto number = [&](std::size_t start, std::size_t length) {
        int value = 0;
        for (const char digit : text.substr(start, length)) value = value * 10 + (digit - '0');
        return value;
    };
    return DateTime::From({.year = number(6, 4),
                           .month = number(0, 2),
                           .day = number(3, 2),
                           .hour = number(11, 2),
                           .minute = number(14, 2),
                           .second = number(17, 2)});
}

DateTime TarselDateTimeParser::DateTimeUtcNow() { return GetServerSession().networkTime; }
