#include "platform/device.h"

#include <fmt/format.h>
#include <sys/utsname.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <random>

#include "platform/files.h"
#include "platform/log.h"

namespace {

constexpr std::size_t longestIdentifier = 100;

std::string DescribeSystem() {
    utsname system = {};
    return uname(&system) == 0 ? fmt::format("{} {}", system.sysname, system.release) : "unknown";
}

std::string MakeIdentifier() {
    std::random_device random;
    std::string identifier;
    for (int i = 0; i < 4; ++i) identifier += fmt::format("{:08x}", random());
    return identifier;
}

}  // namespace

Device& TheDevice() {
    static Device device = {.operatingSystem = DescribeSystem()};
    return device;
}

// The identifier is written into the server's rows and lists, so it must not contain their separators.
bool IsIdentifier(const std::string& text) {
    return !text.empty() && text.size() <= longestIdentifier && std::ranges::all_of(text, [](char c) {
        return c > ' ' && c < 127 && c != '~' && c != '|' && c != ',';
    });
}

void OpenDevice(const std::string& file, const std::string& identifierOfNewDevice) {
    Device& device = TheDevice();
    const FileContent content = ReadFile(file);
    auto json = nlohmann::json::parse(content.text, nullptr, false);
    if (!json.is_object()) {
        if (content.state != FileContent::State::Missing)
            LogWarning(file + ": damaged, so a new one is made");
        json = nlohmann::json::object();
    }
    const auto read = [&](const char* name, auto& field) {
        try {
            if (json.contains(name)) json[name].get_to(field);
        } catch (const nlohmann::json::exception&) {
            LogWarning(fmt::format("{}: \"{}\" has the wrong type", file, name));
        }
    };
    read("uniqueIdentifier", device.uniqueIdentifier);
    read("model", device.model);
    read("operatingSystem", device.operatingSystem);
    read("isHandheld", device.isHandheld);
    if (IsIdentifier(device.uniqueIdentifier)) return;

    if (!device.uniqueIdentifier.empty())
        LogWarning(file + ": \"uniqueIdentifier\" is not valid, so a new one is made");
    device.uniqueIdentifier = identifierOfNewDevice.empty() ? MakeIdentifier() : identifierOfNewDevice;
    json["uniqueIdentifier"] = device.uniqueIdentifier;
    WriteFile(file, json.dump(2) + "\n");
}
