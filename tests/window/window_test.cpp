// Tests a real window, on a virtual display that keeps its pixels in a file.

#include "platform/window.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "engine/content/content.h"
#include "engine/drawing/rasteriser.h"
#include "engine/interface/build.h"
#include "engine/interface/button.h"
#include "engine/interface/screens.h"
#include "engine/interface/scroll_view.h"
#include "engine/interface/text_input.h"
#include "engine/objects/scenes.h"
#include "engine/screen.h"
#include "platform/application.h"
#include "platform/device.h"
#include "platform/files.h"
#include "play_on.h"
#include "scenes/window_loop.h"
#include "x11_click.h"

// The display's drivers never free some of their memory.
extern "C" const char* __asan_default_options() { return "detect_leaks=0"; }

namespace {

constexpr int displayWidth = 900, displayHeight = 640, pictureWidth = 360, barWidth = 270;

struct WindowTest : testing::Test {
    const std::string folder = testing::TempDir() + "window_test";
    std::FILE* display = nullptr;
    int displayProcess = 0;

    void SetUp() override {
        std::filesystem::create_directories(folder);
        setenv("PICTURES", folder.c_str(), 1);  // not part of the command: a path may contain quotes
        display =
            popen("echo $$; exec Xvfb -displayfd 1 -noreset -screen 0 900x640x24 -fbdir \"$PICTURES\"", "r");
        int number = 0;
        ASSERT_EQ(std::fscanf(display, "%d %d", &displayProcess, &number), 2);
        setenv("DISPLAY", (":" + std::to_string(number)).c_str(), 1);
        setenv("SDL_VIDEODRIVER", "x11", 1);
        LoadContent("content");
        SetScreenSize({1080, 1920});
    }
    void TearDown() override {
        UnloadEverything();
        if (displayProcess > 0) kill(displayProcess, SIGTERM);
        pclose(display);
    }

    static SDL_Window* FindOwnWindow() {
        for (Uint32 id = 1; id < 100; ++id) {
            if (SDL_Window* own = SDL_GetWindowFromID(id)) return own;
        }
        return nullptr;
    }

    // Opens a window over the whole display, which is far too wide for the game.
    static std::unique_ptr<Window> OpenWide(Window::Drawing drawing) {
        std::unique_ptr<Window> window = Window::Open("Test", 1080, 1920, drawing);
        SDL_SetWindowPosition(FindOwnWindow(), 0, 0);
        SDL_SetWindowSize(FindOwnWindow(), displayWidth, displayHeight);
        window->TakeEvents();
        return window;
    }

    static void Tell(Window& window, SDL_Event news) {
        SDL_PushEvent(&news);
        PlayInWindow(window, [](float) { StepFrame(0.01f); }, 5);
    }

    // Returns how many of the display's pixels clearly differ from this picture between black bars, divided
    // by the number of pixels in the picture.
    double FindDifference(const Bitmap& picture) const {
        const std::string file = ReadFile(folder + "/Xvfb_screen0").text;
        const std::size_t first = file.size() - 4 * displayWidth * displayHeight;
        int different = 0;
        for (int y = 0; y < displayHeight; ++y) {
            for (int x = 0; x < displayWidth; ++x) {
                const bool isBar = x < barWidth || x >= barWidth + pictureWidth;
                const std::uint32_t wanted = isBar ? 0 : picture.Row(y)[x - barWidth];
                const auto* blueFirst =
                    reinterpret_cast<const std::uint8_t*>(&file[first + 4 * (y * displayWidth + x)]);
                int most = 0;
                for (int channel = 0; channel < 3; ++channel) {
                    most = std::max(most, std::abs(blueFirst[2 - channel] -
                                                   static_cast<int>(wanted >> 8 * channel & 255)));
                }
                different += most > 24;
            }
        }
        return static_cast<double>(different) / (pictureWidth * displayHeight);
    }
};

TEST_F(WindowTest, CardAndProcessorShowTheSameUprightPicture) {
    LoadScene("Parade");
    PlayOn(1);
    CreateScreen("Settings");
    PlayOn(1);
    for (const auto drawing : {Window::Drawing::WithProcessor, Window::Drawing::WithCard}) {
        const std::unique_ptr<Window> window = OpenWide(drawing);
        ASSERT_EQ(window->HasGraphicsCard(), drawing == Window::Drawing::WithCard);
        ASSERT_EQ(window->GetWidth(), pictureWidth);
        DrawList list;
        double difference = 1;
        for (int frame = 0; frame < 2000 && difference > 0.01; ++frame) {  // the display may be slow
            window->TakeEvents();
            list.Clear(GetScreenSize(), pictureWidth / GetScreenSize().x);
            DrawScreen(list);
            ShowInWindow(list, *window);
            Bitmap wanted(pictureWidth, displayHeight);
            Rasterize(list, wanted);
            SDL_Delay(20);
            difference = FindDifference(wanted);
        }
        EXPECT_LE(difference, 0.01);
        EXPECT_GT(FindDifference(Bitmap(pictureWidth, displayHeight)), 0.3) << "there is nothing to see";
    }
}

TEST_F(WindowTest, WindowsOfAnyShapeHoldAnUprightPicture) {
    const std::pair<SDL_Point, float> cases[] = {
        {{1920, 1080}, 0.75f}, {{1080, 1080}, 0.75f}, {{1080, 1920}, 0.5625f}, {{400, 1920}, 9 / 21.0f}};
    for (const auto& [size, shape] : cases) {
        const auto window = Window::Open("Test", size.x, size.y, Window::Drawing::WithProcessor);
        EXPECT_EQ(window->GetShape(), shape);
        EXPECT_NEAR(static_cast<float>(window->GetWidth()) / window->GetHeight(), shape, 0.01f);
        PlayInWindow(*window, [](float) {}, 1);
        EXPECT_NEAR(GetScreenSize().x / GetScreenSize().y, shape, 0.001f) << "the game is not squeezed";
    }
}

TEST_F(WindowTest, ThePictureFillsTheWindowUntilItIsPulled) {
    for (const SDL_Point size : {SDL_Point{1080, 1920}, {1080, 2400}, {1440, 3120}, {1536, 2048}}) {
        const auto window = Window::Open("Test", size.x, size.y, Window::Drawing::WithProcessor);
        SDL_Point whole = {};
        SDL_GetWindowSize(FindOwnWindow(), &whole.x, &whole.y);
        EXPECT_EQ(window->GetWidth(), whole.x) << size.y;
        EXPECT_EQ(window->GetHeight(), whole.y) << size.y;
        SDL_SetWindowSize(FindOwnWindow(), displayWidth, displayHeight);
        window->TakeEvents();
        EXPECT_NEAR(window->GetWidth(), displayHeight * window->GetShape(), 1) << size.y;
        EXPECT_EQ(window->GetHeight(), displayHeight) << size.y;
    }
}

TEST_F(WindowTest, NoMorePicturesAreDrawnThanTheDisplayShows) {
    for (const auto drawing : {Window::Drawing::WithProcessor, Window::Drawing::WithCard}) {
        const std::unique_ptr<Window> window = OpenWide(drawing);
        EXPECT_EQ(window->GetRefreshRate(), 60) << "this display's is unknown";
        const Uint64 start = SDL_GetTicks64();
        PlayInWindow(*window, [](float) {}, 30);
        EXPECT_GE(SDL_GetTicks64() - start, 470u);
    }
}

TEST(PictureRate, FollowsTheDisplayAndWaitsOnlyWhereTheCardDoesNot) {
    using enum Drawer;
    const struct {
        int shown, wanted;
        Drawer drawer;
        double least, most;
    } cases[] = {
        {60, 0, Card, 61, 66},         {144, 0, Card, 146, 158},       {240, 0, Card, 244, 264},
        {60, 60, Card, 61, 66},        {60, 30, Card, 30, 30},         {120, 60, Card, 60, 60},
        {60, 0, ImitatedCard, 61, 66}, {144, 0, ImitatedCard, 72, 72}, {60, 0, Processor, 60, 60},
        {75, 0, Processor, 75, 75},    {144, 0, Processor, 72, 72},    {165, 0, Processor, 82.5, 82.5},
        {240, 0, Processor, 60, 60},   {120, 30, Processor, 30, 30}};
    for (const auto& [shown, wanted, drawer, least, most] : cases) {
        const double rate = FindPictureRate(shown, wanted, drawer);
        EXPECT_TRUE(rate >= least && rate <= most) << shown << " " << wanted << ": " << rate;
    }
}

TEST_F(WindowTest, TheGameIsAskedToEndWhenItsTerminalCloses) {
    const std::unique_ptr<Window> window = OpenWide(Window::Drawing::WithProcessor);
    for (int i = 0; i < 2; ++i) std::raise(SIGHUP);
    EXPECT_TRUE(std::ranges::count(window->TakeEvents(), WindowEvent::Kind::Closed, &WindowEvent::kind));
}

TEST_F(WindowTest, BrokenOpenGLLeavesAWindowToDrawIn) {
    setenv("LIBGL_ALWAYS_INDIRECT", "1", 1);
    EXPECT_TRUE(Window::Open("Test", 1080, 1920, Window::Drawing::WithCard));
    unsetenv("LIBGL_ALWAYS_INDIRECT");
}

TEST_F(WindowTest, WhenTheDisplayGoesTheGameSaysFarewellAndEnds) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto loseDisplay = [&] {
        std::signal(SIGPIPE, SIG_IGN);  // as the game does: a message to the display may still be on its way
        const std::unique_ptr<Window> window = Window::Open(
            "Test", 1080, 1920, Window::Drawing::WithProcessor, [] { std::fputs("farewell", stderr); });
        kill(displayProcess, SIGTERM);
        for (;;) window->TakeEvents();
    };
    EXPECT_EXIT(loseDisplay(), testing::ExitedWithCode(EXIT_FAILURE), "farewell");
}

TEST_F(WindowTest, AReleaseThatNeverCameBuysNothingMore) {
    Object& screen = CreateCanvas("screen", 0);
    Button& upgrade = AddButton(screen, "Upgrade", Fill(), theme::buy);
    int taps = 0;
    upgrade.OnClick.Add(screen, [&taps] { ++taps; });
    PlayOn(0.1);

    const std::unique_ptr<Window> window = OpenWide(Window::Drawing::WithProcessor);
    const auto tell = [&](const SDL_Event& news) { Tell(*window, news); };
    const auto turnMouse = [&](Uint32 type) {
        tell({.button = {.type = type, .button = SDL_BUTTON_LEFT, .x = barWidth + 20, .y = 100}});
    };
    turnMouse(SDL_MOUSEBUTTONDOWN);
    EXPECT_FALSE(upgrade.IsHeld()) << "the display's own mouse is up";
    EXPECT_EQ(taps, 0);
    turnMouse(SDL_MOUSEBUTTONUP);  // SDL reports only this half of the next click
    EXPECT_EQ(taps, 1);

    for (const Uint8 change : {SDL_WINDOWEVENT_FOCUS_LOST, SDL_WINDOWEVENT_MINIMIZED}) {
        tell({.tfinger = {.type = SDL_FINGERDOWN, .fingerId = 7, .x = 0.5f, .y = 0.5f}});
        EXPECT_TRUE(upgrade.IsHeld());
        tell({.window = {.type = SDL_WINDOWEVENT, .event = change}});
        EXPECT_FALSE(upgrade.IsHeld());
    }
    tell({.tfinger = {.type = SDL_FINGERDOWN, .fingerId = 7, .x = 0.1f, .y = 0.5f}});
    EXPECT_FALSE(upgrade.IsHeld()) << "the finger is beside the picture";
    EXPECT_EQ(taps, 1);
    tell({.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_RESTORED}});
}

TEST_F(WindowTest, AGameBehindOtherWindowsLetsTheScreenLock) {
    const std::unique_ptr<Window> window = OpenWide(Window::Drawing::WithProcessor);
    TheApplication().keepsScreenOn = true;
    Tell(*window, {.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_GAINED}});
    EXPECT_FALSE(SDL_IsScreenSaverEnabled());
    Tell(*window, {.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_LOST}});
    EXPECT_TRUE(SDL_IsScreenSaverEnabled());
}

TEST_F(WindowTest, TheBrowsersBackKeyIsNotAPhonesBackKey) {
    const std::unique_ptr<Window> window = OpenWide(Window::Drawing::WithProcessor);
    for (const bool isPhone : {true, false}) {
        TheDevice().isHandheld = isPhone;
        SDL_Event press = {.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_AC_BACK}}};
        SDL_PushEvent(&press);
        EXPECT_EQ(std::ranges::count(window->TakeEvents(), std::string("Back"), &WindowEvent::text), isPhone);
    }
}

TEST_F(WindowTest, WhatIsTypedCanBeTakenBackAndEntered) {
    Object& screen = CreateCanvas("screen", 0);
    TextInput& name = AddBox(screen, Fill()).GetObject().Add<TextInput>();
    name.Focus();
    const std::unique_ptr<Window> window = OpenWide(Window::Drawing::WithProcessor);
    Tell(*window, {.text = {.type = SDL_TEXTINPUT, .text = "Adam"}});
    Tell(*window, {.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_BACKSPACE}}});
    EXPECT_EQ(name.text, "Ada");
    Tell(*window, {.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_RETURN}}});
    EXPECT_FALSE(name.HasFocus());
}

TEST_F(WindowTest, TheClickThatBringsTheWindowToTheFrontCounts) {
    const std::unique_ptr<Window> window = OpenWide(Window::Drawing::WithProcessor);
    ClickFromAnotherWindow(*SDL_GetWindowFromID(1), barWidth + 20, 100);
    bool isHeard = false;
    for (int look = 0; look < 200 && !isHeard; ++look) {
        SDL_Delay(10);
        isHeard =
            std::ranges::count(window->TakeEvents(), WindowEvent::Kind::FingerDown, &WindowEvent::kind) > 0;
    }
    EXPECT_TRUE(isHeard);
}

TEST_F(WindowTest, TheWheelScrollsTheListUnderTheMouseToItsEndAndNoFurther) {
    Object& screen = CreateCanvas("screen", 0);
    const ScrollParts list = AddScrollList(screen, At(0, 0, 500, 1000), 0);
    AddBox(list.content, {Stretch(), Top(0, 1400)});
    PlayOn(0.1);

    const std::unique_ptr<Window> window = OpenWide(Window::Drawing::WithProcessor);
    const auto turnAt = [&](int x, float notches) {
        SDL_Event turn = {
            .wheel = {.type = SDL_MOUSEWHEEL, .preciseY = -notches, .mouseX = x, .mouseY = 100}};
        SDL_PushEvent(&turn);
        for (const WindowEvent& event : window->TakeEvents()) {
            if (event.kind == WindowEvent::Kind::Wheel)
                SendWheel({event.x * 1080, event.y * 1920}, event.notches);
        }
        PlayOn(1);
        return list.view.offset.y;
    };
    EXPECT_EQ(turnAt(barWidth - 20, 1), 0);
    EXPECT_NEAR(turnAt(barWidth + 20, 1), 150, 1);
    EXPECT_NEAR(turnAt(barWidth + 20, 9), 400, 1);
}

}  // namespace
