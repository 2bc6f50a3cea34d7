#pragma once

#include <string_view>

#include "records/save_text.h"

// Whether two saves hold the same state; no two are of the same moment.
inline bool HoldTheSameState(std::string_view one, std::string_view other) {
    SaveGroups first(one), second(other);
    first.texts[static_cast<int>(SaveGroup::DatetimeUTCnow)] = {};
    second.texts[static_cast<int>(SaveGroup::DatetimeUTCnow)] = {};
    return first.texts == second.texts;
}
