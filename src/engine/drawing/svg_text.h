#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/drawing/outlines.h"
#include "engine/geometry.h"

// For svg.cpp: reads the text of drawings. Unknown colours, transforms and path commands are logged.
namespace svg {

// The drawing and group that this thread is reading, for the log.
inline thread_local std::string readNow;

struct Tag {
    std::string_view name;
    bool opens = false, closes = false;  // both are true for a tag like <rect/>
    std::size_t begin = 0, end = 0;      // the tag's place in the text
    std::vector<std::pair<std::string_view, std::string_view>> attributes;

    std::string_view Get(std::string_view wanted) const {
        const auto found =
            std::ranges::find(attributes, wanted, [](const auto& entry) { return entry.first; });
        return found == attributes.end() ? std::string_view() : found->second;
    }
};

// Reads the next tag from `at` on, and moves `at` past it. Skips comments and notes to other programs.
// Returns false if there are no more tags.
bool ReadTag(std::string_view text, std::size_t& at, Tag& tag);

// Reads numbers as drawings write them: "10-.5,3e2".
struct Numbers {
    std::string_view text;

    void SkipSpace();
    bool IsNext();
    float Next();
    Vec2 NextPoint();
    bool NextFlag();  // one digit; the next number may follow without a space
};

float ReadNumber(std::string_view text, float otherwise = 0);
Color FindColor(std::string_view text);
Affine ReadTransform(std::string_view text);
void ReadPath(std::string_view text, Pen& pen);

}  // namespace svg
