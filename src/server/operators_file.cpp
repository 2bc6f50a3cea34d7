#include "server/operators_file.h"

#include <nlohmann/json.hpp>

nlohmann::ordered_json ReadOperatorsFile(const std::string& text, std::vector<std::string>& faults) {
    std::string fault = "must be fields in {}";
    try {
        auto values = nlohmann::ordered_json::parse(text);
        if (values.is_object()) return values;
    } catch (const nlohmann::json::exception& error) {
        // Keep only the line and column: the rest of this message could quote the operators' key.
        fault = error.what();
        fault = fault.substr(0, fault.find(": ")).substr(fault.find("] ") + 2);
    }
    if (text.empty()) fault = "cannot be read, or is empty";
    faults.push_back(fault);
    return nullptr;
}
