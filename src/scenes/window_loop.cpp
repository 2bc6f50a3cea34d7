#include "scenes/window_loop.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <thread>
#include <utility>
#include <vector>

#include "engine/art_files.h"
#include "engine/drawing/svg.h"
#include "engine/frame.h"
#include "engine/interface/canvas.h"
#include "engine/interface/scroll_view.h"
#include "engine/interface/text_input.h"
#include "engine/interface/touch.h"
#include "engine/keys.h"
#include "engine/screen.h"
#include "platform/application.h"
#include "platform/device.h"
#include "platform/files.h"
#include "platform/window.h"

namespace {

using Clock = std::chrono::steady_clock;

constexpr float longestFrame = 0.1f;  // after a hiccup, the game continues without a jump
// Without a graphics card, more pictures a second would only keep the processor busy.
constexpr double mostWithoutCard = 100;
constexpr double spareRate = 1.03;  // factor for the display's rate, which is known only in whole numbers

bool isMinimised = false;  // the fight goes on, but nothing is drawn
bool hasFocus = true;

float SecondsBetween(Clock::time_point from, Clock::time_point to) {
    return std::chrono::duration<float>(to - from).count();
}

void GiveIcon(Window& window) {
    Vec2 corner;
    const Bitmap icon =
        SvgDrawing(ReadFile(FindArtFile("window_icon.svg")).text).Rasterize("icon", 1, corner);
    window.SetIcon(icon.pixels.data(), icon.width, icon.height);
}

void Hear(const WindowEvent& event) {
    const Vec2 place = {event.x * GetScreenSize().x, event.y * GetScreenSize().y};
    switch (event.kind) {
        using enum WindowEvent::Kind;
        case FingerDown:
            if (Rect{{0, 0}, GetScreenSize()}.Contains(place))
                SendTouch(event.finger, TouchPhase::Down, place);
            break;
        case FingerMoved:
            return SendTouch(event.finger, TouchPhase::Moved, place);
        case FingerUp:
            return SendTouch(event.finger, TouchPhase::Up, place);
        case FingerLost:
            return SendTouch(event.finger, TouchPhase::Lost, place);
        case Wheel:
            return SendWheel(place, event.notches);
        case KeyDown:
            HoldKey(event.text);
            if (event.text == "Backspace") SendTextKey(TextKey::Backspace);
            if (event.text == "Return") SendTextKey(TextKey::Enter);
            break;
        case KeyUp:
            return ReleaseKey(event.text);
        case Typed:
            return SendText(event.text);
        case FocusLost:
            hasFocus = false;
            return FocusApp(false);
        case FocusGained:
            hasFocus = true;
            return std::exchange(isMinimised, false) ? ReturnToApp() : FocusApp(true);
        case Paused:
            if (!std::exchange(isMinimised, true)) LeaveApp();
            break;
        case Resumed:
            if (std::exchange(isMinimised, false)) ReturnToApp();
            break;
        case Closed:
            TheApplication().quits = true;
    }
}

void GrantWishes(Window& window) {
    // A game that waits behind other windows must not keep a computer from locking its screen.
    window.KeepScreenOn(TheApplication().keepsScreenOn && hasFocus);
    window.ShowKeyboard(GetFocusedInput() != nullptr);
    if (std::exchange(TheApplication().movesToBack, false)) window.MoveToBack();
}

void Draw(DrawList& list, Window& window) {
    const Vec2 pixels = {static_cast<float>(window.GetWidth()), static_cast<float>(window.GetHeight())};
    if (TheDevice().isHandheld)
        SetScreenSize(FindScreenSize(pixels));  // on other devices, the picture keeps its shape
    list.Clear(GetScreenSize(), pixels.x / GetScreenSize().x);
    DrawScreen(list);
    ShowInWindow(list, window);
}

// Returns the time from one picture to the next.
Clock::duration FindPeriod(const Window& window) {
    const Drawer drawer = !window.HasGraphicsCard() || isMinimised ? Drawer::Processor
                          : window.IsCardImitated()                ? Drawer::ImitatedCard
                                                                   : Drawer::Card;
    const double rate = FindPictureRate(window.GetRefreshRate(), TheApplication().targetFrameRate, drawer);
    return std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(1 / rate));
}

void PrintTimes(std::vector<float> seconds) {
    std::ranges::sort(seconds);
    const auto at = [&](std::size_t percent) { return 1000 * seconds[(seconds.size() - 1) * percent / 100]; };
    fmt::print("{} frames: median {:.1f} ms, 99th percentile {:.1f} ms, longest {:.1f} ms\n", seconds.size(),
               at(50), at(99), at(100));
}

}  // namespace

double FindPictureRate(int shown, int wanted, Drawer drawer) {
    double rate = wanted > 0 ? wanted : shown;
    // Halve the rate, so that the display shows every picture for the same time.
    while (drawer != Drawer::Card && rate > mostWithoutCard) rate /= 2;
    // `Present` usually waits for the display. Waiting just as long here would make pictures late, so this
    // wait is shorter: it only slows down drivers that do not wait.
    return drawer == Drawer::Processor || rate < shown ? rate : shown * spareRate;
}

void PlayInWindow(Window& window, const std::function<void(float seconds)>& playFrame, int frames) {
    GiveIcon(window);
    SetScreenSize(FindScreenSize({window.GetShape(), 1}));
    std::vector<float> measured;
    DrawList list;
    Clock::time_point before = Clock::now(), due = before;
    while (frames <= 0 || std::ssize(measured) < frames) {
        for (const WindowEvent& event : window.TakeEvents()) Hear(event);
        if (TheApplication().quits) break;
        const Clock::time_point now = Clock::now();
        playFrame(std::min(SecondsBetween(std::exchange(before, now), now), longestFrame));
        GrantWishes(window);
        if (!isMinimised) Draw(list, window);
        if (frames > 0) measured.push_back(SecondsBetween(now, Clock::now()));
        due = std::max(due + FindPeriod(window), Clock::now());
        std::this_thread::sleep_until(due);
    }
    if (!measured.empty()) PrintTimes(std::move(measured));
}
