#include "framework/string_formatter.h"

#include "framework/number_text.h"

std::string StringFormatter::StringifyAmount(double value) {
    if (value > 1000000) return WriteFixed(value / 1000000, 2) + "M";
    if (value > 1000) return WriteFixed(value / 1000, 2) + "K";
    return WriteFixed(value, 0);
}
