#pragma once

#include <cstdint>

enum class Period { Daily, Weekly, Monthly, Yearly };

// Returns the number of the day, week, month or year that `time` is in. Weeks begin on Monday. `time` is in
// milliseconds since 1970, UTC.
std::int64_t CountPeriods(Period period, std::int64_t time);
