#include <fmt/format.h>
#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/interface/build.h"
#include "engine/interface/controls.h"
#include "engine/interface/joystick.h"
#include "engine/interface/screens.h"
#include "engine/interface/text_input.h"
#include "engine/interface/view_container.h"
#include "engine/objects/scenes.h"
#include "play_on.h"

namespace {

struct Listener : Component {};

class InterfaceTest : public testing::Test {
protected:
    void SetUp() override {
        SetScreenSize({1080, 1920});
        canvas = &CreateCanvas("Canvas", 0);
        listener = &canvas->Add<Listener>();
    }
    void TearDown() override {
        UnloadEverything();
        PlayOn(0.5f);  // handles the last touches, and keeps the next tap from being half of a double tap
    }

    void Press(const char* name) {
        ASSERT_EQ(PressControl(name), "");
        StepFrame(0.02f);
        StepFrame(0.02f);
    }

    Object* canvas = nullptr;
    Listener* listener = nullptr;
};

TEST_F(InterfaceTest, PlacesFollowTheShapeOfTheScreen) {
    struct Case {
        Place place;
        Rect phone, wideWindow;  // 1080x1920 and 1440x1920
    };
    const Case cases[] = {
        {At(24, 10, 200, 100), {{24, 10}, {200, 100}}, {{24, 10}, {200, 100}}},
        {{Right(24, 200), Bottom(10, 100)}, {{856, 1810}, {200, 100}}, {{1216, 1810}, {200, 100}}},
        {Center(400, 300), {{340, 810}, {400, 300}}, {{520, 810}, {400, 300}}},
        {{Stretch(12, 20), Top(0, 50)}, {{12, 0}, {1048, 50}}, {{12, 0}, {1408, 50}}},
    };
    for (const Case& shape : cases) {
        SetScreenSize({1080, 1920});
        const Box& box = AddBox(*canvas, shape.place);
        EXPECT_EQ(box.GetScreenArea(), shape.phone) << "the place is known at once";
        SetScreenSize({1440, 1920});
        EXPECT_EQ(box.GetScreenArea(), shape.wideWindow);
    }
    canvas->SetActive(false);
    SetScreenSize({1080, 2400});
    EXPECT_EQ(canvas->Get<Box>()->size.y, 2400) << "a closed window will measure itself as it opens";
}

TEST_F(InterfaceTest, ListsCloseUpAndFitWhatTheyHold) {
    const ScrollParts list = AddScrollList(*canvas, At(0, 0, 1000, 300), 10);
    std::vector<Box*> rows;
    for (int i = 0; i < 4; ++i) rows.push_back(&AddBox(list.content, {Stretch(), Top(0, 100)}));
    canvas->Get<Box>()->LayOut();
    EXPECT_EQ(list.content.Get<Box>()->size, (Vec2{1000, 430}));
    EXPECT_EQ(rows[2]->GetScreenArea(), (Rect{{0, 220}, {1000, 100}}));

    rows[0]->GetObject().SetActive(false);
    Destroy(rows[1]->GetObject());
    canvas->Get<Box>()->LayOut();
    EXPECT_EQ(rows[2]->GetScreenArea().position.y, 0);
    EXPECT_EQ(list.content.Get<Box>()->size.y, 210);
}

TEST_F(InterfaceTest, TweensMayMoveWhatWasLaidOut) {
    Box& box = AddBox(*canvas, Center(100, 100));
    box.GetObject().position.x = 77;
    StepFrame(0.02f);
    EXPECT_EQ(box.GetObject().position.x, 77);
}

TEST_F(InterfaceTest, TheFrontmostControlTakesTheTouchFromTheWorldBehindIt) {
    int below = 0, above = 0;
    AddButton(*canvas, "Below", At(0, 0, 400, 400), {}).OnClick.Add(*listener, [&] { ++below; });
    AddButton(*canvas, "Above", At(0, 0, 200, 400), {}).OnClick.Add(*listener, [&] { ++above; });

    SendTap({100, 100});
    StepFrame(0.02f);
    ASSERT_EQ(GetTouches().size(), 1u);
    EXPECT_TRUE(GetTouches()[0].onInterface);
    StepFrame(0.02f);
    EXPECT_EQ(above, 1);
    EXPECT_EQ(below, 0);
    EXPECT_EQ(PressControl("Below"), "") << "its middle is still free";
    EXPECT_NE(PressControl("Nowhere"), "");

    PlayOn(0.1f);
    SendTap({900, 900});
    StepFrame(0.02f);
    EXPECT_FALSE(GetTouches()[0].onInterface) << "there is no control, so the world gets the touch";
    EXPECT_EQ(FindObjectsAt({100, 100}).size(), 2u);
}

TEST_F(InterfaceTest, AButtonIsHeldUntilTheFingerLiftsWhereverThatIs) {
    int clicks = 0, downs = 0, ups = 0;
    Button& button = AddButton(*canvas, "Buy", At(0, 0, 200, 100), {});
    button.OnClick.Add(*listener, [&] { ++clicks; });
    button.OnPointerDown.Add(*listener, [&] { ++downs; });
    button.OnPointerUp.Add(*listener, [&] { ++ups; });

    SendTouch(1, TouchPhase::Down, {50, 50});
    PlayOn(0.1f);
    EXPECT_TRUE(button.IsHeld());
    SendTouch(1, TouchPhase::Moved, {50, 500});
    SendTouch(1, TouchPhase::Up, {50, 500});
    PlayOn(0.1f);
    EXPECT_FALSE(button.IsHeld());
    EXPECT_EQ(downs, 1);
    EXPECT_EQ(ups, 1);
    EXPECT_EQ(clicks, 0) << "the finger had left the button";

    button.interactable = false;
    SendTap({50, 50});
    PlayOn(0.1f);
    EXPECT_EQ(clicks, 0);
    EXPECT_NE(PressControl("Buy"), "");
}

TEST_F(InterfaceTest, AControlLetsGoOfTheFingerThatCannotReachItAnyMore) {
    const std::pair<const char*, std::function<void(Object & window, Button & button)>> causes[] = {
        {"covered", [&](Object&, Button&) { AddFrame(*canvas, Fill(), frames::panel, {}); }},
        {"closing", [](Object& window, Button&) { window.Get<ViewContainer>()->Hide(); }},
        {"gone", [](Object& window, Button&) { window.SetActive(false); }},
        {"moved away", [](Object& window, Button&) { window.position.x += 2000; }},
        {"switched off", [](Object&, Button& button) { button.interactable = false; }},
        {"switched off with others",
         [](Object& window, Button&) { window.Add<Group>().interactable = false; }},
    };
    for (const auto& [name, happen] : causes) {
        for (const Vec2 restingPlace : {Vec2{50, 50}, Vec2{50, 500}}) {
            SCOPED_TRACE(fmt::format("{}, the finger at {}", name, restingPlace.y));
            Object& window = AddBox(*canvas, Fill()).GetObject();
            window.Add<ViewContainer>(ViewContainer::State::Visible);
            Button& button = AddButton(window, "Buy", At(0, 0, 200, 100), {});
            std::string heard;
            button.OnClick.Add(*listener, [&] { heard += "click "; });
            button.OnPointerUp.Add(*listener, [&] { heard += "up "; });

            SendTouch(1, TouchPhase::Down, {50, 50});
            SendTouch(1, TouchPhase::Moved, restingPlace);
            PlayOn(0.2f);
            EXPECT_TRUE(button.IsHeld());
            happen(window, button);
            StepFrame(0.02f);
            EXPECT_FALSE(button.IsHeld());
            SendTouch(1, TouchPhase::Up, {50, 50});
            PlayOn(0.2f);
            EXPECT_EQ(heard, "up ");
            DestroyChildren(*canvas);
        }
    }
}

TEST_F(InterfaceTest, AFingerThatTheSystemTakesAwayPressesNothing) {
    Button& button = AddButton(*canvas, "Dig", At(0, 0, 200, 100), {});
    std::string heard;
    button.OnClick.Add(*listener, [&] { heard += "click "; });
    button.OnPointerUp.Add(*listener, [&] { heard += "up "; });
    button.OnPointerExit.Add(*listener, [&] { heard += "exit "; });
    for (const TouchPhase end : {TouchPhase::Up, TouchPhase::Lost}) {
        SendTouch(1, TouchPhase::Down, {50, 50});
        SendTouch(1, end, {50, 50});
        PlayOn(0.5f);
        EXPECT_TRUE(GetTouches().empty());
    }
    EXPECT_EQ(heard, "up click exit exit up ");
}

TEST_F(InterfaceTest, AFingerMayTrembleAtTheEdgeOfAButtonThatShrinks) {
    int clicks = 0;
    AddButton(*canvas, "Buy", At(0, 0, 400, 100), {}).OnClick.Add(*listener, [&] { ++clicks; });
    SendTouch(1, TouchPhase::Down, {398, 50});
    PlayOn(0.2f);
    SendTouch(1, TouchPhase::Moved, {397, 51});
    SendTouch(2, TouchPhase::Down, {398, 50});
    StepFrame(0.02f);
    SendTouch(2, TouchPhase::Up, {398, 50});
    SendTouch(1, TouchPhase::Up, {397, 51});
    PlayOn(0.1f);
    EXPECT_EQ(clicks, 2) << "another thumb finds the edge where it was, too";
}

TEST_F(InterfaceTest, AWindowThatClosesWhileSomebodyTypesGivesUpTheKeyboard) {
    auto& line = AddBox(*canvas, At(0, 0, 400, 100)).GetObject().Add<TextInput>();
    line.Focus();
    EXPECT_EQ(GetFocusedInput(), &line);
    line.GetObject().SetActive(false);
    EXPECT_EQ(GetFocusedInput(), nullptr);
}

TEST_F(InterfaceTest, OnlyLettersThatCanBeShownAreTyped) {
    auto& line = AddBox(*canvas, At(0, 0, 400, 100)).GetObject().Add<TextInput>();
    line.Focus();
    SendText("Zoë");
    SendText("ไทย");
    SendText("Ив👍🏽ан");  // without its skin tone
    SendText("张伟한글");
    EXPECT_EQ(line.text, "ZoëИв👍ан张伟한글");
}

TEST_F(InterfaceTest, AButtonMayBePressedByTheCornerThatShows) {
    Box& list = AddBox(*canvas, At(0, 0, 400, 100));
    list.clips = true;
    int clicks = 0;
    AddButton(list, "Claim", At(0, 60, 200, 200), {}).OnClick.Add(*listener, [&] { ++clicks; });
    SendTap({50, 80});
    PlayOn(0.1f);
    EXPECT_EQ(clicks, 1);
}

TEST_F(InterfaceTest, WhatOneFingerClosesTheOtherDoesNotPressInThatFrame) {
    Object& window = AddBox(*canvas, Fill()).GetObject();
    int bought = 0;
    AddButton(window, "Close", At(0, 0, 200, 100), {}).OnClick.Add(*listener, [&] {
        window.SetActive(false);
    });
    AddButton(window, "Buy", At(0, 200, 200, 100), {}).OnClick.Add(*listener, [&] { ++bought; });
    SendTouch(1, TouchPhase::Down, {50, 50});
    SendTouch(2, TouchPhase::Down, {50, 250});
    StepFrame(0.02f);
    SendTouch(1, TouchPhase::Up, {50, 50});
    SendTouch(2, TouchPhase::Up, {50, 250});
    PlayOn(0.1f);
    EXPECT_EQ(bought, 0);
}

// This happens when a chest flies on under the finger, or when another finger scrolls the list.
TEST_F(InterfaceTest, ATapCatchesWhatHasFlownOnALittleButNotWhatIsFarAway) {
    for (const auto& [way, expectedClicks] : {std::pair(60.0f, 1), {300.0f, 0}}) {
        int clicks = 0;
        Button& chest = AddButton(*canvas, "Chest", At(0, 0, 200, 100), {});
        chest.OnClick.Add(*listener, [&] { ++clicks; });
        SendTouch(1, TouchPhase::Down, {10, 50});
        StepFrame(0.02f);
        chest.GetObject().position.x += way;
        SendTouch(1, TouchPhase::Moved, {11, 50});
        SendTouch(1, TouchPhase::Up, {11, 50});
        PlayOn(0.1f);
        EXPECT_EQ(clicks, expectedClicks) << way;
        DestroyChildren(*canvas);
    }
}

TEST_F(InterfaceTest, AButtonIsHeldUntilTheLastOfTwoThumbsLifts) {
    const Button& button = AddButton(*canvas, "Upgrade", At(0, 0, 200, 100), {});
    SendTouch(1, TouchPhase::Down, {50, 50});
    SendTouch(2, TouchPhase::Down, {90, 50});
    StepFrame(0.02f);
    SendTouch(1, TouchPhase::Up, {50, 50});
    StepFrame(0.02f);
    EXPECT_TRUE(button.IsHeld());
    SendTouch(2, TouchPhase::Up, {90, 50});
    StepFrame(0.02f);
    EXPECT_FALSE(button.IsHeld());
}

TEST_F(InterfaceTest, AStickStaysWithTheThumbThatSteers) {
    Box& reach = AddBox(*canvas, Fill());
    Joystick& stick = reach.GetObject().Add<Joystick>();
    stick.base = AddBox(AddBox(reach, {Middle(200), Bottom(100, 200)}), Fill()).GetObject();
    stick.knob = AddBox(*stick.base, Center(80, 80)).GetObject();
    Vec2 tilt;
    stick.OnMoved.Add(*listener, [&](Vec2 now) { tilt = now; });

    SendTouch(1, TouchPhase::Down, {500, 1500});
    SendTouch(2, TouchPhase::Down, {200, 900});
    StepFrame(0.02f);
    SendTouch(1, TouchPhase::Moved, {700, 1500});
    SendTouch(2, TouchPhase::Up, {200, 900});
    StepFrame(0.02f);
    EXPECT_EQ(tilt, (Vec2{1, 0}));
    EXPECT_EQ(stick.base->Get<Box>()->GetScreenArea().Center(), (Vec2{610, 1500})) << "it follows the thumb";
    SetScreenSize({1766, 2120});  // the phone is unfolded
    SendTouch(1, TouchPhase::Up, {700, 1500});
    PlayOn(0.3f);
    EXPECT_EQ(tilt, Vec2{});
    EXPECT_EQ(stick.base->Get<Box>()->GetScreenArea().position.y, 1820) << "it rests in its new place";
}

TEST_F(InterfaceTest, AButtonMayDestroyItsOwnRow) {
    Box& row = AddBox(*canvas, At(0, 0, 500, 100));
    AddButton(row, "Claim", Fill(), {}).OnClick.Add(*listener, [&row] { Destroy(row.GetObject()); });
    Press("Claim");
    EXPECT_EQ(FindControl("Claim"), nullptr);
    PlayOn(0.3f);
}

TEST_F(InterfaceTest, AListTakesTheFingerOverFromItsButtons) {
    const ScrollParts list = AddScrollList(*canvas, At(0, 0, 1000, 300), 0);
    int clicks = 0;
    for (int i = 0; i < 10; ++i) {
        AddButton(list.content, "Row " + std::to_string(i), {Stretch(), Top(0, 100)}, {})
            .OnClick.Add(*listener, [&] { ++clicks; });
    }
    StepFrame(0);
    SendTouch(1, TouchPhase::Down, {500, 250});
    StepFrame(0.02f);
    for (float y = 230; y >= 50; y -= 20) {
        SendTouch(1, TouchPhase::Moved, {500, y});
        StepFrame(0.02f);
    }
    EXPECT_NEAR(list.view.offset.y, 184, 1) << "all but the 16 units of a trembling finger";
    SendTouch(1, TouchPhase::Up, {500, 50});
    PlayOn(3);
    EXPECT_EQ(clicks, 0);
    EXPECT_GT(list.view.offset.y, 250) << "the list runs on";
    EXPECT_LE(list.view.offset.y, 700) << "and comes back from beyond its end";

    Press("Row 0");
    EXPECT_EQ(clicks, 1) << "a play script scrolls to what it presses";
    list.view.SetNormalizedPosition(0);
    EXPECT_EQ(list.view.offset.y, 700);

    FindControl("Row 8")->Get<Button>()->interactable = false;
    StepFrame(0);
    SendTouch(1, TouchPhase::Down, {500, 150});
    SendTouch(1, TouchPhase::Moved, {500, 250});
    SendTouch(1, TouchPhase::Up, {500, 250});
    PlayOn(0.1f);
    EXPECT_LT(list.view.offset.y, 650) << "a greyed-out button does not hold the list";
}

TEST_F(InterfaceTest, APressMaySlipIfTheListCannotScroll) {
    const ScrollParts list = AddScrollList(*canvas, At(0, 0, 1000, 300), 0);
    int clicks = 0;
    AddButton(list.content, "Claim", {Stretch(), Top(0, 200)}, {}).OnClick.Add(*listener, [&] { ++clicks; });
    StepFrame(0);
    SendTouch(1, TouchPhase::Down, {500, 100});
    SendTouch(1, TouchPhase::Moved, {500, 130});
    SendTouch(1, TouchPhase::Up, {500, 130});
    PlayOn(0.1f);
    EXPECT_EQ(clicks, 1);
}

// A player who has claimed a reward may scroll on from the same place.
TEST_F(InterfaceTest, AListCanBeDraggedRightAfterATap) {
    const ScrollParts list = AddScrollList(*canvas, At(0, 0, 1000, 300), 0);
    Button& claim = AddButton(list.content, "Claim", {Stretch(), Top(0, 100)}, {});
    Button& equip = AddButton(list.content, "Equip", {Stretch(), Top(0, 100)}, {});
    AddBox(list.content, {Stretch(), Top(0, 900)});
    claim.OnClick.Add(*listener, [&] { claim.interactable = false; });
    equip.OnClick.Add(*listener, [&] { equip.GetObject().name = "Remove"; });
    for (const float y : {50.0f, 150.0f}) {
        list.view.SetNormalizedPosition(1);
        StepFrame(0);
        SendTouch(1, TouchPhase::Down, {500, y});
        SendTouch(1, TouchPhase::Up, {500, y});
        PlayOn(0.2f);
        SendTouch(1, TouchPhase::Down, {500, y});
        SendTouch(1, TouchPhase::Moved, {500, y - 100});
        PlayOn(0.1f);
        EXPECT_EQ(list.view.offset.y, 100) << y;
        SendTouch(1, TouchPhase::Up, {500, y - 100});
        PlayOn(0.5f);
    }
}

TEST_F(InterfaceTest, AQuickFingerKeepsTheListThatItLeavesAtOnce) {
    const ScrollParts list = AddScrollList(*canvas, At(0, 500, 1000, 300), 0);
    AddButton(list.content, "Row", {Stretch(), Top(0, 900)}, {});
    SendTouch(1, TouchPhase::Down, {500, 520});
    StepFrame(0.02f);
    for (float y = 440; y >= 240; y -= 100) {
        SendTouch(1, TouchPhase::Moved, {500, y});
        StepFrame(0.02f);
    }
    EXPECT_NEAR(list.view.offset.y, 264, 1) << "from its first movement on";
    SendTouch(1, TouchPhase::Up, {500, 240});
}

TEST_F(InterfaceTest, AListRunsOnAfterAFlickButNotIfTheFingerRestedFirst) {
    const ScrollParts list = AddScrollList(*canvas, At(0, 0, 1000, 300), 0);
    AddBox(list.content, {Stretch(), Top(0, 9000)});
    for (const int restingFrames : {0, 12}) {
        SendTouch(1, TouchPhase::Down, {500, 290});
        StepFrame(1 / 60.0f);
        for (float y = 260; y >= 80; y -= 30) {
            SendTouch(1, TouchPhase::Moved, {500, y});
            StepFrame(1 / 60.0f);
        }
        for (int frame = 0; frame < restingFrames; ++frame) StepFrame(1 / 60.0f);
        SendTouch(1, TouchPhase::Moved, {500, 77});  // a finger trembles a little when it lifts
        SendTouch(1, TouchPhase::Up, {500, 77});
        const float dragged = list.view.offset.y + 3;
        PlayOn(3);
        if (restingFrames == 0) {
            EXPECT_GT(list.view.offset.y, dragged + 400);
        } else {
            EXPECT_NEAR(list.view.offset.y, dragged, 1);
        }
    }
}

TEST_F(InterfaceTest, AFlickIsNoWeakerIfItEndsWithinAFrame) {
    const ScrollParts list = AddScrollList(*canvas, At(0, 0, 1000, 1500), 0);
    AddButton(list.content, "Row", {Stretch(), Top(0, 9000)}, {});
    StepFrame(0);
    SendTouch(1, TouchPhase::Down, {500, 1000});
    StepFrame(1 / 30.0f);
    SendTouch(1, TouchPhase::Moved, {500, 900});
    StepFrame(1 / 30.0f);
    SendTouch(1, TouchPhase::Moved, {500, 875});
    SendTouch(1, TouchPhase::Up, {500, 875});
    PlayOn(3, 1 / 30.0f);
    EXPECT_GT(list.view.offset.y, 700);
}

TEST_F(InterfaceTest, AFingerStopsARunningListAndPressesNothing) {
    const ScrollParts list = AddScrollList(*canvas, At(0, 0, 1000, 1500), 0);
    int clicks = 0;
    for (int i = 0; i < 90; ++i) {
        AddButton(list.content, "Row " + std::to_string(i), {Stretch(), Top(0, 100)}, {})
            .OnClick.Add(*listener, [&] { ++clicks; });
    }
    const auto flick = [] {
        SendTouch(1, TouchPhase::Down, {500, 1000});
        StepFrame(1 / 60.0f);
        for (float y = 950; y >= 700; y -= 50) {
            SendTouch(1, TouchPhase::Moved, {500, y});
            StepFrame(1 / 60.0f);
        }
        SendTouch(1, TouchPhase::Up, {500, 700});
        PlayOn(0.1f);
    };
    StepFrame(0);
    flick();
    SendTouch(1, TouchPhase::Down, {500, 1000});
    StepFrame(1 / 60.0f);
    const float caught = list.view.offset.y;
    PlayOn(0.5f);
    SendTouch(1, TouchPhase::Up, {500, 1000});
    PlayOn(0.5f);
    EXPECT_EQ(list.view.offset.y, caught);
    EXPECT_EQ(clicks, 0);
    SendTap({500, 1000});
    PlayOn(0.1f);
    EXPECT_EQ(clicks, 1) << "the list stands still";

    flick();
    list.view.GetObject().SetActive(false);
    const float left = list.view.offset.y;
    PlayOn(0.1f);
    list.view.GetObject().SetActive(true);
    PlayOn(0.5f);
    EXPECT_EQ(list.view.offset.y, left) << "a page that is opened again is at rest";
}

TEST_F(InterfaceTest, AListDoesNotJumpBetweenTwoFingers) {
    const ScrollParts list = AddScrollList(*canvas, At(0, 0, 1000, 1500), 0);
    AddBox(list.content, {Stretch(), Top(0, 9000)});
    StepFrame(0);
    SendTouch(1, TouchPhase::Down, {500, 1200});
    SendTouch(2, TouchPhase::Down, {500, 500});
    StepFrame(1 / 60.0f);
    for (float way = 20; way <= 200; way += 20) {
        SendTouch(1, TouchPhase::Moved, {500, 1200 - way});
        SendTouch(2, TouchPhase::Moved, {500, 500 - way / 10});
        StepFrame(1 / 60.0f);
    }
    EXPECT_NEAR(list.view.offset.y, 220, 1);
    SendTouch(1, TouchPhase::Moved, {500, 300});
    StepFrame(1 / 60.0f);
    EXPECT_NEAR(list.view.offset.y, 920, 1) << "this finger has passed the one that rests";
    SendTouch(1, TouchPhase::Up, {500, 300});
    PlayOn(0.5f);
    EXPECT_NEAR(list.view.offset.y, 920, 1) << "the other finger still holds it";
    SendTouch(2, TouchPhase::Moved, {500, 680});
    StepFrame(1 / 60.0f);
    EXPECT_NEAR(list.view.offset.y, 720, 1);
    SendTouch(2, TouchPhase::Up, {500, 680});
}

TEST_F(InterfaceTest, RowsAreMadeWhenTheyAreSeenOrAskedFor) {
    RowList& rows = AddRowList(*canvas, At(0, 0, 1000, 300), 88, [](Object& row, int index) {
        row.name = "Rank " + std::to_string(index + 1);
    });
    rows.SetCount(1000);
    PlayOn(0.1f);
    EXPECT_TRUE(rows.HasRow(2));
    EXPECT_FALSE(rows.HasRow(10));
    EXPECT_EQ(rows.GetRow(500).name, "Rank 501");
    rows.GetObject().GetInParents<ScrollView>()->SetNormalizedPosition(0);
    PlayOn(0.1f);
    EXPECT_TRUE(rows.HasRow(999));
    EXPECT_FALSE(rows.HasRow(900));
}

TEST_F(InterfaceTest, ViewsReportWhenTheirAnimationHasEnded) {
    Box& box = AddBox(*canvas, Center(500, 500));
    ViewContainer& view = box.GetObject().Add<ViewContainer>();
    AddButton(box, "Inside", Fill(), {});
    int visible = 0, hidden = 0;
    view.OnVisible.Add(*listener, [&] { ++visible; });
    view.OnHidden.Add(*listener, [&] { ++hidden; });
    StepFrame(0);
    EXPECT_EQ(FindControl("Inside"), nullptr);

    view.Show();
    view.Show();
    EXPECT_EQ(view.GetState(), ViewContainer::State::Showing);
    EXPECT_EQ(visible, 0);
    PlayOn(0.5f);
    EXPECT_EQ(visible, 1);
    EXPECT_NE(FindControl("Inside"), nullptr);

    view.Hide();
    view.Show();  // appears again before it was fully hidden
    PlayOn(0.5f);
    EXPECT_EQ(hidden, 0);
    EXPECT_EQ(visible, 2);
    view.InstantHide();
    EXPECT_EQ(hidden, 1);
    EXPECT_EQ(FindControl("Inside"), nullptr);
}

TEST_F(InterfaceTest, AClosingWindowTakesNoMoreTaps) {
    Box& box = AddBox(*canvas, Center(500, 500));
    ViewContainer& view = box.GetObject().Add<ViewContainer>();
    int claims = 0;
    AddButton(box, "Claim", Fill(), {}).OnClick.Add(*listener, [&] {
        ++claims;
        view.Hide();
    });
    view.Show();
    PlayOn(0.5f);
    SendTouch(1, TouchPhase::Down, {500, 900});
    SendTouch(2, TouchPhase::Down, {600, 1000});
    StepFrame(0.02f);
    SendTouch(1, TouchPhase::Up, {500, 900});
    SendTouch(2, TouchPhase::Up, {600, 1000});  // another finger, which was already on the button
    StepFrame(0.02f);
    SendTap({540, 960});
    PlayOn(0.5f);
    EXPECT_EQ(claims, 1);
}

TEST_F(InterfaceTest, ADoubleTapStaysWithTheControlThatTookItsFirstHalf) {
    int videos = 0;
    AddButton(*canvas, "Video", Center(500, 500), {}).OnClick.Add(*listener, [&] { ++videos; });
    Button& cross = AddButton(*canvas, "Close", Center(500, 500), {});
    cross.OnClick.Add(*listener, [&] { cross.GetObject().SetActive(false); });
    const auto tap = [&](Vec2 point) {
        SendTouch(1, TouchPhase::Down, point);
        SendTouch(1, TouchPhase::Up, point);
        PlayOn(0.2f);
    };
    PlayOn(0.5f);
    tap({540, 960});
    tap({550, 950});
    EXPECT_EQ(videos, 0);
    tap({550, 950});
    tap({550, 950});
    EXPECT_EQ(videos, 2) << "further taps count";
}

// The last pickaxe is used while two thumbs drum in the mine, and an offer opens under both.
TEST_F(InterfaceTest, ThumbsThatDrumInTurnPressNothingThatOpensUnderThem) {
    AddButton(*canvas, "Left", At(0, 900, 200, 100), {});
    AddButton(*canvas, "Right", At(600, 900, 200, 100), {});
    int purchases = 0;
    Button& buy = AddButton(*canvas, "Buy", At(600, 900, 200, 100), {});
    buy.OnClick.Add(*listener, [&] { ++purchases; });
    buy.GetObject().SetActive(false);
    const auto tap = [&](int thumb) {
        const Vec2 place = {thumb == 1 ? 100.0f : 700.0f, 950};
        SendTouch(thumb, TouchPhase::Down, place);
        SendTouch(thumb, TouchPhase::Up, place);
        PlayOn(0.1f);
    };
    tap(2);
    tap(1);
    buy.GetObject().SetActive(true);
    tap(2);
    EXPECT_EQ(purchases, 0);
    PlayOn(0.5f);
    tap(2);
    EXPECT_EQ(purchases, 1);
}

TEST_F(InterfaceTest, OfSeveralTabsOneIsOn) {
    ToggleGroup& group = canvas->Add<ToggleGroup>();
    Toggle* tabs[3];
    for (int i = 0; i < 3; ++i) {
        tabs[i] = &AddSwitch(*canvas, "Tab " + std::to_string(i), At(200.0f * i, 0, 180, 80));
        group.Add(*tabs[i]);
    }
    int changes = 0;
    tabs[0]->OnValueChanged.Add(*listener, [&](bool) { ++changes; });
    tabs[0]->SetIsOn(true, Toggle::Animate::No, Toggle::Notify::No);
    EXPECT_EQ(changes, 0);
    Press("Tab 2");
    EXPECT_FALSE(tabs[0]->IsOn());
    EXPECT_TRUE(tabs[2]->IsOn());
    EXPECT_EQ(changes, 1);
    Press("Tab 2");
    EXPECT_TRUE(tabs[2]->IsOn()) << "the chosen tab stays on";
}

TEST_F(InterfaceTest, FaultsOfALayoutAreFound) {
    AddLabel(*canvas, At(0, 500, 60, 40), "far too long for its place");
    AddButton(*canvas, "Left", At(0, 0, 200, 100), {}).OnClick.Add(*listener, [] {});
    AddButton(*canvas, "Right", At(150, 0, 200, 100), {});
    EXPECT_EQ(FindLayoutFaults(),
              (std::vector<std::string>{"the text \"far too long for its place\" does not fit",
                                        "\"Left\" and \"Right\" overlap", "\"Right\" does nothing"}));
}

TEST_F(InterfaceTest, ControlsBehindACurtainDoNotOverlapTheOnesInFront) {
    AddButton(*canvas, "Node", At(0, 0, 200, 100), {}).OnClick.Add(*listener, [] {});
    AddPlain(*canvas, Fill(), {});
    AddButton(*canvas, "Skip", At(150, 0, 200, 100), {}).OnClick.Add(*listener, [] {});
    EXPECT_EQ(FindLayoutFaults(), std::vector<std::string>());
}

// On a phone, a finger nearly always trembles a little between touching and lifting.
TEST_F(InterfaceTest, FastTapsAreNotHeardLate) {
    int clicks = 0;
    AddButton(*canvas, "Tap", At(0, 0, 200, 100), {}).OnClick.Add(*listener, [&] { ++clicks; });
    for (int tap = 1; tap <= 10; ++tap) {
        SendTouch(1, TouchPhase::Down, {50, 50});
        SendTouch(1, TouchPhase::Moved, {50.5f, 50});
        SendTouch(1, TouchPhase::Up, {50.5f, 50});
        StepFrame(1 / 30.0f);
        StepFrame(1 / 30.0f);
        EXPECT_EQ(clicks, tap);
    }
}

}  // namespace
