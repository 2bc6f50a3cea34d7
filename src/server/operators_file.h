#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

// Reads the text of a file that operators edit, which must be one JSON object. Otherwise, returns null and
// adds the fault to `faults`.
nlohmann::ordered_json ReadOperatorsFile(const std::string& text, std::vector<std::string>& faults);
