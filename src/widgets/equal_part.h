#pragma once

#include "engine/interface/box.h"

// Returns one of `count` equal columns or rows of the parent, with half of `gap` free on either side.
constexpr Span EqualPart(int index, int count, float gap = 0) {
    const float part = 1 / static_cast<float>(count), begin = part * static_cast<float>(index);
    return {begin, gap / 2, begin + part, -gap / 2};
}
