#include "engine/keys.h"

#include <cstdint>
#include <limits>
#include <map>

#include "engine/clock.h"

namespace {

constexpr std::uint64_t never = std::numeric_limits<std::uint64_t>::max();

// The frames in which a key last went down and came up.
struct Stroke {
    std::uint64_t down = never, up = never;
};
std::map<std::string, Stroke, std::less<>> strokes;

Stroke FindStroke(std::string_view name) {
    const auto found = strokes.find(name);
    return found == strokes.end() ? Stroke() : found->second;
}

}  // namespace

void SendKey(const std::string& name) {
    HoldKey(name);
    ReleaseKey(name);
}

void HoldKey(const std::string& name) {
    Stroke& stroke = strokes[name];
    const bool isDown = stroke.down != never && stroke.up == never;  // the system repeats a key that is held
    if (!isDown) stroke = {.down = Now().frame + 1};
}
void ReleaseKey(const std::string& name) { strokes[name].up = Now().frame + 1; }

bool WasKeyPressed(std::string_view name) { return FindStroke(name).down == Now().frame; }

bool IsKeyHeld(std::string_view name) {
    const Stroke stroke = FindStroke(name);
    return stroke.down <= Now().frame && Now().frame < stroke.up;
}
