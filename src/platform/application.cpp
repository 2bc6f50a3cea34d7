#include "platform/application.h"

#include <SDL.h>

#include "platform/log.h"

namespace {

std::string lastOpenedUrl;

bool HasWindow() { return SDL_WasInit(SDL_INIT_VIDEO) != 0; }

}  // namespace

Application& TheApplication() {
    static Application application;
    return application;
}

void OpenUrl(const std::string& url) {
    lastOpenedUrl = url;
    if (HasWindow() && SDL_OpenURL(url.c_str()) != 0) LogWarning(url + ": " + SDL_GetError());
}

const std::string& GetLastOpenedUrl() { return lastOpenedUrl; }

void CopyToClipboard(const std::string& text) {
    if (HasWindow() && SDL_SetClipboardText(text.c_str()) != 0) LogWarning(SDL_GetError());
}
