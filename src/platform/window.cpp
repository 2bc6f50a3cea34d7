#include "platform/window.h"

#include <SDL.h>
#include <fmt/core.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <optional>
#include <string_view>
#include <utility>

#include "platform/device.h"
#include "platform/log.h"

namespace {

constexpr int leastHeight = 480;      // points; in a lower window, nothing can be read
constexpr float partOfScreen = 0.9f;  // leaves room for the system's bars
constexpr float narrowestPicture = 9 / 21.0f, widestPicture = 3 / 4.0f;  // scenes fill any shape in between

// Called before any driver is loaded: on a machine without a card, the driver that imitates one takes longer
// to start than the whole game.
bool MayHaveGraphicsCard() {
#if defined(__linux__) && !defined(__ANDROID__)
    constexpr const char* devices[] = {"/dev/dri", "/dev/nvidia0", "/dev/dxg"};
    return std::ranges::any_of(devices, [](const char* device) { return std::filesystem::exists(device); });
#else
    return true;
#endif
}

// Some drivers only imitate a graphics card, and are slower than our own rasteriser.
bool DrawsWithProcessor(SDL_Renderer* renderer) {
    SDL_RendererInfo info = {};
    SDL_GetRendererInfo(renderer, &info);
    if ((info.flags & SDL_RENDERER_ACCELERATED) == 0) return true;
    if (!std::string_view(info.name).starts_with("opengl")) return false;
    constexpr unsigned rendererName = 0x1F01;
    using GetString = const char* (*)(unsigned);
    const auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    const char* driver = getString ? getString(rendererName) : nullptr;
    if (!driver) return false;
    constexpr std::string_view slowDrivers[] = {"llvmpipe", "softpipe", "swrast", "SwiftShader", "Software"};
    return std::ranges::any_of(slowDrivers, [driver](std::string_view slow) {
        return std::string_view(driver).find(slow) != std::string_view::npos;
    });
}

bool IsOnWayland() { return std::string_view(SDL_GetCurrentVideoDriver()) == "wayland"; }

SDL_Renderer* OpenCard(SDL_Window* window, Window::Drawing drawing) {
    // On Wayland, only a graphics driver can draw into a window, so accept even a slow one.
    const bool mustDraw = IsOnWayland();
    const bool mustBeFaster = drawing == Window::Drawing::Fastest && !mustDraw;
    if (drawing == Window::Drawing::WithProcessor && !mustDraw) return nullptr;
    if (mustBeFaster && !MayHaveGraphicsCard()) return nullptr;
    SDL_Renderer* renderer =
        SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC);
    if (!renderer && !mustBeFaster)
        LogError(fmt::format("no graphics card can draw here: {}", SDL_GetError()));
    if (!renderer || !mustBeFaster || !DrawsWithProcessor(renderer)) return renderer;
    SDL_DestroyRenderer(renderer);
    return nullptr;
}

SDL_Surface* AsSurface(const std::uint32_t* pixels, int width, int height) {
    return SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint32_t*>(pixels), width, height, 32,
                                              width * 4, SDL_PIXELFORMAT_RGBA32);
}

using Kind = WindowEvent::Kind;

// Some keyboards have a key like a phone's back key, but for the browser. It must not end the game.
std::string NameKey(const SDL_KeyboardEvent& key) {
    const bool isBack = key.keysym.sym == SDLK_AC_BACK && TheDevice().isHandheld;
    return isBack ? "Back" : SDL_GetKeyName(key.keysym.sym);
}

std::optional<WindowEvent> TranslateChange(const SDL_WindowEvent& change) {
    switch (change.event) {
        case SDL_WINDOWEVENT_MINIMIZED:
            return WindowEvent{Kind::Paused};
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED:
            return WindowEvent{Kind::Resumed};
        case SDL_WINDOWEVENT_FOCUS_LOST:
            return WindowEvent{Kind::FocusLost};
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            return WindowEvent{Kind::FocusGained};
        default:
            return {};
    }
}

// Closing the terminal also closes the game, which ends as it always does. The shell may send the signal
// again in the middle of that, so further ones are ignored.
void EndWithTerminal(int) {
    std::signal(SIGHUP, SIG_IGN);
    std::raise(SIGTERM);
}

void (*sayFarewell)() = nullptr;

// Exits without running the destructors, because the sound is still being mixed.
int EndWithDisplay(void* /*display*/) {
    LogError("the display is gone");
    sayFarewell();
    std::_Exit(EXIT_FAILURE);
}

// A broken OpenGL driver causes these errors. SDL then notices that it cannot draw with it.
int BearRefusal(void* /*display*/, void* /*error*/) {
    LogWarning("the display refuses a request");
    return 0;
}

// At each of these errors, the X server's own library would end the program without calling `sayFarewell`.
void OutliveXServer() {
    void* const library = SDL_LoadObject("libX11.so.6");
    const auto handle = [library](const char* setter, auto* handler) {
        using Setter = void* (*)(decltype(handler));
        if (void* const found = SDL_LoadFunction(library, setter)) reinterpret_cast<Setter>(found)(handler);
    };
    handle("XSetIOErrorHandler", EndWithDisplay);
    handle("XSetErrorHandler", BearRefusal);
}

class SystemWindow : public Window {
public:
    SystemWindow(SDL_Window* window, SDL_Renderer* renderer, float shape)
        : window(window),
          renderer(renderer),
          isImitated(renderer && DrawsWithProcessor(renderer)),
          shape(shape) {
        // The colours of both the picture and the background are already multiplied by alpha.
        blending = SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                              SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                              SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    }
    ~SystemWindow() override {
        for (const auto& [id, texture] : textures) SDL_DestroyTexture(texture);
        if (renderer) SDL_DestroyRenderer(renderer);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    std::vector<WindowEvent> TakeEvents() override {
        std::vector<WindowEvent> events;
        SDL_Event event;
        while (SDL_PollEvent(&event)) {
            const std::optional<WindowEvent> heard = Translate(event);
            if (!heard) continue;
            if (event.type == SDL_MOUSEBUTTONDOWN) button = Button::Down;
            if (event.type == SDL_MOUSEBUTTONUP && std::exchange(button, Button::Up) == Button::Missed)
                events.push_back({Kind::FingerDown, 0, heard->x, heard->y});
            events.push_back(*heard);
            if (heard->kind == Kind::FocusLost || heard->kind == Kind::Paused) LoseFingers(events);
        }
        if (button != Button::Up) FollowButton(events);
        return events;
    }
    int GetWidth() const override { return FindPicture().w; }
    int GetHeight() const override { return FindPicture().h; }
    int GetRefreshRate() const override {
        constexpr int lowest = 24, highest = 500, usual = 60;
        SDL_DisplayMode mode = {};
        SDL_GetCurrentDisplayMode(std::max(SDL_GetWindowDisplayIndex(window), 0), &mode);
        const bool isKnown = mode.refresh_rate >= lowest && mode.refresh_rate <= highest;
        return isKnown ? mode.refresh_rate : usual;
    }
    float GetShape() const override { return shape; }
    void SetIcon(const std::uint32_t* pixels, int width, int height) override {
        SDL_Surface* icon = AsSurface(pixels, width, height);
        SDL_SetWindowIcon(window, icon);
        SDL_FreeSurface(icon);
    }
    void ShowKeyboard(bool shown) override {
        if (shown == (SDL_IsTextInputActive() == SDL_TRUE)) return;
        shown ? SDL_StartTextInput() : SDL_StopTextInput();
    }
    void KeepScreenOn(bool kept) override { kept ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }
    void MoveToBack() override { SDL_MinimizeWindow(window); }

    bool HasGraphicsCard() const override { return renderer != nullptr; }
    bool IsCardImitated() const override { return isImitated; }

    void SendTexture(std::uint32_t id, int width, int height, const std::uint32_t* pixels, int first,
                     int last) override {
        SDL_Texture*& texture = textures[id];
        int oldWidth = 0, oldHeight = 0;
        if (texture) SDL_QueryTexture(texture, nullptr, nullptr, &oldWidth, &oldHeight);
        if (texture && (oldWidth != width || oldHeight != height)) {
            SDL_DestroyTexture(texture);
            texture = nullptr;
        }
        if (width == 0) {
            textures.erase(id);
            return;
        }
        if (!texture) {
            texture =
                SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
            SDL_SetTextureBlendMode(texture, blending);
            SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
            first = 0, last = height;
        }
        const SDL_Rect rows = {0, first, width, last - first};
        SDL_UpdateTexture(texture, &rows, pixels + static_cast<std::ptrdiff_t>(first) * width, width * 4);
    }

    void DrawTriangles(std::uint32_t texture, const std::vector<WindowVertex>& vertices,
                       const std::vector<int>& indices, PixelRect clip) override {
        const SDL_Rect area = {clip.x, clip.y, clip.width, clip.height};
        const SDL_Rect picture = FindPicture();
        SDL_RenderSetViewport(renderer, &picture);
        SDL_RenderSetClipRect(renderer, &area);
        constexpr int stride = sizeof(WindowVertex);
        SDL_RenderGeometryRaw(renderer, textures[texture], &vertices[0].x, stride,
                              reinterpret_cast<const SDL_Color*>(&vertices[0].r), stride, &vertices[0].u,
                              stride, static_cast<int>(vertices.size()), indices.data(),
                              static_cast<int>(indices.size()), sizeof(int));
    }

    void Present() override {
        SDL_RenderPresent(renderer);
        SDL_RenderSetClipRect(renderer, nullptr);
        SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
        SDL_RenderClear(renderer);
    }

    void ShowPixels(const std::uint32_t* pixels, int width, int height) override {
        SDL_Surface* picture = AsSurface(pixels, width, height);
        SDL_SetSurfaceBlendMode(picture, SDL_BLENDMODE_NONE);
        if (SDL_Surface* shown = SDL_GetWindowSurface(window)) {
            SDL_Rect place = FindPicture();
            const int right = place.x + place.w, bottom = place.y + place.h;
            const SDL_Rect bars[] = {{0, 0, place.x, shown->h},
                                     {right, 0, shown->w - right, shown->h},
                                     {0, 0, shown->w, place.y},
                                     {0, bottom, shown->w, shown->h - bottom}};
            SDL_FillRects(shown, bars, std::size(bars), SDL_MapRGB(shown->format, 0, 0, 0));
            SDL_BlitSurface(picture, nullptr, shown, &place);
            SDL_UpdateWindowSurface(window);
        }
        SDL_FreeSurface(picture);
    }

private:
    std::array<int, 2> GetSize() const {
        std::array<int, 2> size = {};
        if (renderer) {
            SDL_GetRendererOutputSize(renderer, &size[0], &size[1]);
        } else {
            SDL_GetWindowSizeInPixels(window, &size[0], &size[1]);
        }
        return size;
    }

    // Returns the picture's area in the window's pixels.
    SDL_Rect FindPicture() const {
        const auto [width, height] = GetSize();
        if (TheDevice().isHandheld) return {0, 0, width, height};
        const int wide = std::clamp<int>(std::lround(height * shape), 1, std::max(width, 1));
        const int high = std::clamp<int>(std::lround(width / shape), 1, std::max(height, 1));
        return {(width - wide) / 2, (height - high) / 2, wide, high};
    }

    // `x` and `y` go from 0 to 1 across the whole window.
    WindowEvent PlaceEvent(Kind kind, int finger, float x, float y) const {
        const auto [width, height] = GetSize();
        const SDL_Rect picture = FindPicture();
        return {kind, finger, (x * width - picture.x) / picture.w, (y * height - picture.y) / picture.h};
    }

    // Wayland does not reveal whether the button is really held. But while it is, the mouse leaves the window
    // only if the desktop takes it over, and then the release never comes.
    bool IsButtonHeld() const {
        if (IsOnWayland()) return button != Button::Missed && SDL_GetMouseFocus() == window;
        return SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK;
    }

    // If another window gets the release, it never arrives here, and SDL then also swallows the next press.
    // So this follows the real button.
    void FollowButton(std::vector<WindowEvent>& events) {
        const bool isHeld = IsButtonHeld();
        if (button == Button::Down && !isHeld) {
            button = Button::LetGo;
        } else if (button == Button::LetGo) {
            button = Button::Missed;
            events.push_back({Kind::FingerLost});
        } else if (button == Button::Missed && isHeld && SDL_GetMouseFocus() == window) {
            button = Button::Down;
            int x = 0, y = 0;
            SDL_GetMouseState(&x, &y);
            events.push_back(PlaceMouse(Kind::FingerDown, x, y));
        }
    }

    // When the window is hidden or loses the focus, all touches end.
    void LoseFingers(std::vector<WindowEvent>& events) {
        for (int finger = 0; finger <= std::ssize(fingers); ++finger)
            events.push_back({Kind::FingerLost, finger});
        fingers.clear();
    }

    // Touch screens number the fingers as they like. The game gets the smallest free number for each.
    int NameFinger(SDL_FingerID id, bool lifts) {
        auto place = std::ranges::find(fingers, id);
        if (place == fingers.end()) place = std::ranges::find(fingers, noFinger);
        if (place == fingers.end()) place = fingers.insert(fingers.end(), noFinger);
        *place = lifts ? noFinger : id;
        return static_cast<int>(place - fingers.begin()) + 1;
    }

    // `x` and `y` are in the window's points.
    WindowEvent PlaceMouse(Kind kind, int x, int y) const {
        int width = 1, height = 1;
        SDL_GetWindowSize(window, &width, &height);
        return PlaceEvent(kind, 0, static_cast<float>(x) / width, static_cast<float>(y) / height);
    }

    WindowEvent PlaceFinger(Kind kind, const SDL_TouchFingerEvent& touch) {
        return PlaceEvent(kind, NameFinger(touch.fingerId, kind == Kind::FingerUp), touch.x, touch.y);
    }

    // Returns nothing for events that the game does not use.
    std::optional<WindowEvent> Translate(const SDL_Event& event) {
        switch (event.type) {
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                if (event.button.button != SDL_BUTTON_LEFT) return {};
                return PlaceMouse(event.type == SDL_MOUSEBUTTONDOWN ? Kind::FingerDown : Kind::FingerUp,
                                  event.button.x, event.button.y);
            case SDL_MOUSEMOTION:
                if (!(event.motion.state & SDL_BUTTON_LMASK)) return {};
                return PlaceMouse(Kind::FingerMoved, event.motion.x, event.motion.y);
            case SDL_MOUSEWHEEL: {
                WindowEvent turn = PlaceMouse(Kind::Wheel, event.wheel.mouseX, event.wheel.mouseY);
                turn.notches = event.wheel.preciseX - event.wheel.preciseY;
                return turn;
            }
            case SDL_FINGERDOWN:
                return PlaceFinger(Kind::FingerDown, event.tfinger);
            case SDL_FINGERMOTION:
                return PlaceFinger(Kind::FingerMoved, event.tfinger);
            case SDL_FINGERUP:
                return PlaceFinger(Kind::FingerUp, event.tfinger);
            case SDL_KEYDOWN:
                return WindowEvent{.kind = Kind::KeyDown, .text = NameKey(event.key)};
            case SDL_KEYUP:
                return WindowEvent{.kind = Kind::KeyUp, .text = NameKey(event.key)};
            case SDL_TEXTINPUT:
                return WindowEvent{.kind = Kind::Typed, .text = event.text.text};
            case SDL_APP_WILLENTERBACKGROUND:
                return WindowEvent{Kind::Paused};
            case SDL_APP_DIDENTERFOREGROUND:
                return WindowEvent{Kind::Resumed};
            case SDL_WINDOWEVENT:
                return TranslateChange(event.window);
            case SDL_QUIT:
                return WindowEvent{Kind::Closed};
            default:
                return {};
        }
    }

    static constexpr SDL_FingerID noFinger = -1;

    SDL_Window* window;
    SDL_Renderer* renderer;  // null: our own rasteriser draws whole pictures
    const bool isImitated;
    const float shape;  // of the picture: width by height
    SDL_BlendMode blending;
    std::map<std::uint32_t, SDL_Texture*> textures;
    std::vector<SDL_FingerID> fingers;
    // The left mouse button. `LetGo`: it is up, but its release may still be on the way. `Missed`: the
    // release never comes.
    enum class Button { Up, Down, LetGo, Missed } button = Button::Up;
};

}  // namespace

std::unique_ptr<Window> Window::Open(const std::string& title, int wantedWidth, int wantedHeight,
                                     Drawing drawing, void (*farewell)()) {
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");        // otherwise, each touch would arrive twice
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the click that focuses the window also counts
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");  // shows whole pictures without a graphics driver
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "Portrait PortraitUpsideDown");
    // By default, some desktops switch their compositor off while the game runs, and pictures tear.
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    // Otherwise, the desktop's bars and its sound mixer would show the program's file name.
    SDL_setenv("SDL_VIDEO_X11_WMCLASS", title.c_str(), 0);
    SDL_setenv("SDL_VIDEO_WAYLAND_WMCLASS", title.c_str(), 0);
    SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        LogError(fmt::format("there is no display: {}", SDL_GetError()));
        return nullptr;
    }
    // A game that was started to outlive its terminal keeps running.
    if (std::signal(SIGHUP, EndWithTerminal) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    // Without a display, SDL falls back to one that nobody can see. Accept that only if the user chose the
    // driver.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if (!SDL_getenv("SDL_VIDEODRIVER") && (driver == "offscreen" || driver == "dummy" || driver == "evdev")) {
        LogError("there is no display; ./play --headless --script FILE --data FOLDER plays without one");
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        return nullptr;
    }
    sayFarewell = farewell;
    if (driver == "x11") OutliveXServer();
    SDL_Rect screen = {0, 0, wantedWidth, wantedHeight};
    SDL_GetDisplayUsableBounds(0, &screen);
    const float fit = std::min({1.0f, static_cast<float>(screen.h) * partOfScreen / wantedHeight,
                                static_cast<float>(screen.w) / wantedWidth});
    // Calculate the height from the rounded width. Otherwise, a black line would be left under the picture.
    const int width = static_cast<int>(wantedWidth * fit);
    const int height = static_cast<int>(std::lround(static_cast<double>(width) * wantedHeight / wantedWidth));
    SDL_Window* window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                          width, height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window) {
        LogError(fmt::format("the window cannot be opened: {}", SDL_GetError()));
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        return nullptr;
    }
    const float shape =
        std::clamp(static_cast<float>(wantedWidth) / wantedHeight, narrowestPicture, widestPicture);
    SDL_SetWindowMinimumSize(window, static_cast<int>(leastHeight * shape), leastHeight);
    return std::make_unique<SystemWindow>(window, OpenCard(window, drawing), shape);
}

void ShowFault(const std::string& text) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Rotvane", text.c_str(), nullptr);
}
