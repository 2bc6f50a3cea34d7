#pragma once

#include <algorithm>
#include <climits>
#include <cstdint>

// For counters: a sum that stops at the ends of its range instead of overflowing.
constexpr int AddSaturating(int left, int right) {
    return static_cast<int>(std::clamp<std::int64_t>(std::int64_t{left} + right, INT_MIN, INT_MAX));
}
