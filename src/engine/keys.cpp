#include "engine/keys.h"

#include <map>

#include "engine/clock.h"

namespace {

std::map<std::string, std::uint64_t, std::less<>> frameOfPress;

}  // namespace

void SendKey(const std::string& name) { frameOfPress[name] = Now().frame + 1; }

bool WasKeyPressed(std::string_view name) {
    const auto press = frameOfPress.find(name);
    return press != frameOfPress.end() && press->second == Now().frame;
}
