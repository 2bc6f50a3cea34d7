#include "engine/art_files.h"

#include <fmt/format.h>

#include <filesystem>
#include <map>

#include "platform/application.h"
#include "platform/log.h"

namespace {

namespace fs = std::filesystem;
using PathsByName = std::map<std::string, std::string, std::less<>>;

PathsByName SearchArt() {
    PathsByName paths;
    std::error_code failure;
    for (const auto& room : fs::directory_iterator(FindGameFile("art"), failure)) {
        for (const auto& file : fs::recursive_directory_iterator(room, failure)) {
            if (!file.is_regular_file()) continue;
            const std::string path = file.path().string();
            const auto [known, isNew] = paths.emplace(file.path().lexically_relative(room).string(), path);
            if (!isNew) LogError(fmt::format("{} has the same name as {}", path, known->second));
        }
    }
    return paths;
}

const PathsByName& GetPaths() {
    static const auto& paths = *new PathsByName(SearchArt());
    return paths;
}

}  // namespace

std::string FindArtFile(std::string_view name) {
    const auto found = GetPaths().find(name);
    return found != GetPaths().end() ? found->second : fmt::format("art/{}", name);
}

bool HasArt() { return !GetPaths().empty(); }

std::vector<std::string> ListArtFiles(std::string_view ending) {
    std::vector<std::string> names;
    for (const auto& [name, path] : GetPaths()) {
        if (name.ends_with(ending)) names.push_back(name.substr(0, name.size() - ending.size()));
    }
    return names;
}
