#include "platform/application.h"

#include <SDL.h>
#include <pwd.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

#include "platform/log.h"

namespace {

namespace fs = std::filesystem;

std::string lastOpenedUrl, lastCopiedText;

bool HasWindow() { return SDL_WasInit(SDL_INIT_VIDEO) != 0; }

// Returns the nearest folder above the program that holds the game. The path is empty if the game was started
// there, so that messages show short file names.
fs::path FindGameFolder() {
    std::error_code ignored;
    for (fs::path place = fs::read_symlink("/proc/self/exe", ignored); place.has_relative_path();
         place = place.parent_path()) {
        if (!fs::exists(place / "content", ignored) || !fs::exists(place / "art", ignored)) continue;
        return fs::equivalent(place, ".", ignored) ? "" : place;
    }
    return {};
}

// Services and bare shells start programs without HOME, but the user still has a home folder.
fs::path FindHome() {
    if (const char* home = std::getenv("HOME"); home && *home) return home;
    const passwd* user = getpwuid(getuid());
    return user ? user->pw_dir : "";
}

}  // namespace

std::string FindGameFile(const std::string& name) {
    static const auto& folder = *new fs::path(FindGameFolder());
    return folder / name;
}

std::string FindUsualDataFolder() {
    const std::string besideGame = FindGameFile("data");
    if (std::error_code ignored; fs::is_directory(besideGame, ignored)) return besideGame;
    if (const char* all = std::getenv("XDG_DATA_HOME"); all && *all == '/') return fs::path(all) / "rotvane";
    if (const fs::path home = FindHome(); !home.empty()) return home / ".local/share/rotvane";
    return besideGame;
}

Application& TheApplication() {
    static Application application;
    return application;
}

void OpenUrl(const std::string& url) {
    lastOpenedUrl = url;
    if (HasWindow() && SDL_OpenURL(url.c_str()) != 0) LogWarning(url + ": " + SDL_GetError());
}

const std::string& GetLastOpenedUrl() { return lastOpenedUrl; }

const std::string& GetLastCopiedText() { return lastCopiedText; }

void CopyToClipboard(const std::string& text) {
    lastCopiedText = text;
    if (HasWindow() && SDL_SetClipboardText(text.c_str()) != 0) LogWarning(SDL_GetError());
}
