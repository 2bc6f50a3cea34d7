#pragma once

#include <cstdint>

enum class Period { Daily, Weekly, Monthly, Yearly };

// Counts days, weeks from Monday, months or years. `time` in milliseconds since 1970, UTC.
std::int64_t CountPeriods(Period period, std::int64_t time);
