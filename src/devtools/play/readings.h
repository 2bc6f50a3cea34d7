#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>

// What a play script can ask the running game: `expect gold > 1000`, `until wave 3 max 60`.
using Reading = std::variant<double, std::string>;

// `words` is a name and, for some, what it is about: {"level", "Attack"}. None: nothing of the kind is there.
std::optional<Reading> ReadGame(const std::vector<std::string>& words);

std::string DescribeReadings();
