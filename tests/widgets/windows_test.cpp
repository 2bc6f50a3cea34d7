#include <gtest/gtest.h>

#include <algorithm>
#include <map>

#include "engine/interface/controls.h"
#include "engine/objects/scenes.h"
#include "platform/log.h"
#include "play_on.h"
#include "widgets/badges.h"
#include "widgets/simple_panel.h"
#include "widgets/unlock_information_display.h"

namespace {

Event<> somethingChanged;

template <Darkness dark, WindowLayer where = WindowLayer::Stack>
struct TestWindow : ISimplePanel {
    int refreshes = 0;
    Box* ground = nullptr;
    float measuredHeight = 0;

    void Build() override {
        ground = &AddBox(*this, Fill());
        MakeWindow("Test", {800, 800});
        darkness = dark;
        layer = where;
        Follow(somethingChanged);
    }
    void Opened() override { measuredHeight = ground->size.y; }
    void Refresh() override { ++refreshes; }
};
const RegisteredWindow<TestWindow<Darkness::Middle>> light("Light");
const RegisteredWindow<TestWindow<Darkness::Full>> dark("Dark");
const RegisteredWindow<TestWindow<Darkness::None>> bare("Bare");
const RegisteredWindow<TestWindow<Darkness::None, WindowLayer::Tab>> firstTab("First tab"),
    secondTab("Second tab");

class WindowsTest : public testing::Test {
protected:
    void SetUp() override {
        SetScreenSize({1080, 1920});
        CreateBlackCourtain();
    }
    void TearDown() override { UnloadEverything(); }

    // Lists the open windows from back to front, with the curtain's darkness in percent: "Light 80 Dark".
    static std::string DescribeStack() {
        std::map<int, std::string> layers;
        for (ISimplePanel* window : ListOpenWindows()) {
            layers[window->GetObject().Get<Canvas>()->sortOrder] = window->GetName();
        }
        const BlackCourtainManager& curtain = *Singleton<BlackCourtainManager>::get();
        if (curtain.opacityContainer->IsVisible()) {
            layers[curtain.canvas->sortOrder] =
                std::to_string(std::lround(curtain.fullBackground->color.a / 2.55));
        }
        std::string text;
        for (const auto& [order, name] : layers) text += (text.empty() ? "" : " ") + name;
        return text;
    }
};

TEST_F(WindowsTest, TheCurtainFollowsTheStackInWhateverOrderItOpensAndCloses) {
    const std::pair<std::string, const char*> steps[] = {
        {"+Light", "50 Light"},           {"+Dark", "Light 80 Dark"},    {"+Bare", "Light 80 Dark Bare"},
        {"+Light", "Dark Bare 50 Light"},  // the same copy, now on top
        {"-Dark", "Bare 50 Light"},       {"-Dark", "Bare 50 Light"},    {"-Light", "Bare"},
        {"+First tab", "First tab"},  // a tab closes all other windows
        {"+Dark", "First tab 80 Dark"},   {"+Second tab", "Second tab"},
    };
    for (const auto& [step, stack] : steps) {
        step[0] == '+' ? OpenScreen(step.substr(1)) : CloseScreen(step.substr(1));
        EXPECT_EQ(DescribeStack(), stack) << step;
        PlayOn(0.1f);  // less than an animation takes
    }
    OpenScreen("Light");
    CloseAllScreens();
    EXPECT_EQ(DescribeStack(), "");
    PlayOn(1);
    EXPECT_EQ(FindControl("Close"), nullptr);
}

TEST_F(WindowsTest, AWindowThatIsDestroyedWithItsSceneTakesItsCurtainAlong) {
    OpenScreen("Dark");
    Destroy(dark.Get().GetObject());
    PlayOn(0.1f);
    EXPECT_EQ(DescribeStack(), "");
    OpenScreen("Dark");
    EXPECT_EQ(DescribeStack(), "80 Dark");
}

TEST_F(WindowsTest, AWindowMayBeOpenedWhileItsSceneIsBuilt) {
    CreateTogether([] { OpenScreen("Light", "gems"); });
    EXPECT_EQ(DescribeStack(), "50 Light");
    EXPECT_EQ(light.Get().subject, "gems");
}

TEST_F(WindowsTest, AWindowFitsAPhoneThatWasFoldedWhileItWasClosed) {
    OpenScreen("Light");
    CloseScreen("Light");
    PlayOn(1);
    SetScreenSize({1080, 2400});
    OpenScreen("Light");
    EXPECT_EQ(light.Get().measuredHeight, 2400);
}

TEST_F(WindowsTest, LargeLettersOfANoticeAreWhollyOnTheScreen) {
    BuildNotices();
    OpenScreen("Light");
    ShowNotice("<color=yellow><size=80>??????");
    DrawList list;
    for (const float seconds : {0.1f, 1.0f}) {  // the first drawing only lays out the notice
        PlayOn(seconds);
        list.Clear(GetScreenSize());
        DrawInterface(list);
    }
    float top = GetScreenSize().y;
    for (const Quad& quad : list.quads) top = std::min(top, quad.corners[0].position.y);
    EXPECT_GE(top, 0);
}

TEST_F(WindowsTest, AnUnknownNameIsAnErrorInEveryFunction) {
    const int before = CountLoggedErrors();
    OpenScreen("Lihgt");
    CloseScreen("Drak");
    EXPECT_FALSE(IsScreenOpen("Bear"));
    EXPECT_EQ(CountLoggedErrors(), before + 3);
    EXPECT_FALSE(IsAnyWindowOpen());
}

TEST_F(WindowsTest, AWindowRefreshesOnceAFrameAndOnlyWhileOpen) {
    OpenScreen("Light");
    somethingChanged.Raise();
    somethingChanged.Raise();
    PlayOn(1);
    EXPECT_EQ(light.Get().refreshes, 2);

    EXPECT_EQ(PressControl("Light/Close"), "");
    PlayOn(1);
    somethingChanged.Raise();
    PlayOn(1);
    EXPECT_EQ(light.Get().refreshes, 2);
}

TEST_F(WindowsTest, OnlyTheLastCallbackRunsAndOnlyOnce) {
    std::string trace;
    ISimplePanel& panel = light.Get();
    panel.ShowPanel([&] { trace += "first "; });
    panel.ShowPanel([&] {
        trace += "second ";
        panel.ShowPanel([&] { trace += "never "; });
    });
    PlayOn(1);
    panel.HidePanel([&] { trace += "hidden "; });
    PlayOn(1);
    EXPECT_EQ(trace, "second hidden ");
}

TEST_F(WindowsTest, ABadgeLightsItsWholeRouteEvenOnViewsThatAreAddedLater) {
    SetBadge("Hero/Skills", true);
    SetBadge("Heroes", false);
    Object& canvas = CreateCanvas("Canvas", 0);
    const Object& route = AddNamedBadge(canvas, "Hero");
    const Object& lookalike = AddNamedBadge(canvas, "Hero/Skill");
    EXPECT_TRUE(route.IsActive());
    EXPECT_FALSE(lookalike.IsActive());
    SetBadge("Hero/Skills", false);
    EXPECT_FALSE(route.IsActive());
}

TEST_F(WindowsTest, AMisspeltBadgeIsFoundEvenIfItLightsItsRoute) {
    AddNamedBadge(CreateCanvas("Canvas", 0), "Camp");
    SetBadge("Camp:Depth", true);
    SetBadge("Camp/Mien", true);
    EXPECT_TRUE(IsBadgeOn("Camp"));
    const std::vector<std::string> unmarked = ListBadgesWithoutMark();
    EXPECT_EQ(std::ranges::count(unmarked, "Camp/Mien"), 1);
    EXPECT_EQ(std::ranges::count(unmarked, "Camp:Depth"), 0);
}

}  // namespace
