#pragma once

#include <string>

// Short texts for amounts: 999, 1.50K, 2.50M. Big numbers have their own letters, see idle_number.h.
struct StringFormatter {
    static std::string StringifyAmount(double value);
};
