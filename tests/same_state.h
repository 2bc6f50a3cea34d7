#pragma once

#include <string_view>

#include "records/save_text.h"

// Returns whether two saves hold the same state, apart from the time when they were written.
inline bool HoldTheSameState(std::string_view one, std::string_view other) {
    SaveGroups first(one), second(other);
    first.texts[static_cast<int>(SaveGroup::DatetimeUTCnow)] = {};
    second.texts[static_cast<int>(SaveGroup::DatetimeUTCnow)] = {};
    return first.texts == second.texts;
}
