#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/figures/figure.h"
#include "engine/figures/read_figure_model.h"

namespace {

using testing::ElementsAre;
using testing::FloatNear;
using testing::HasSubstr;

// An arm with two parts of 1 unit each, which reaches for "goal", and an eye. 100 drawing units are one unit.
const char* const arm = R"({
  "ground": [0, 0], "mix": 0.5,
  "bones": [["goal", null, 150, 0], ["upper", null, 0, 0], ["lower", "upper", 100, 0], ["tip", "lower", 200, 0], ["gun", null, 0, 100]],
  "constraints": [
    {"name": "Gun", "follow": "goal", "bones": ["gun"], "mix": [0.5, 0, 0]},
    {"name": "Reach", "reach": "goal", "bones": ["upper", "lower"], "end": [200, 0]}],
  "slots": [["Arm", "upper", "#804020"], ["Eye", "tip"]],
  "skins": {"Base": {"Arm": "sleeve"}, "Coat": {"Arm": "coat", "Eye": "eye"}},
  "motions": {"turn": {"tip": [0, 90]}},
  "animations": {
    "Turn": {"length": 1, "use": ["turn"]},
    "Nod": {"length": 1, "loop": true, "keys": {"tip.x": [0, 10], "Arm.red": [0.5]}},
    "Back": {"length": 1, "reverse": true, "use": [{"motion": "turn", "strength": 0.5}]}}
})";

FigureModel Read(const std::string& text, std::vector<std::string>* faults = nullptr) {
    std::vector<std::string> told;
    FigureModel model = ReadFigureModel(
        "test", text, [](const std::string&) { return std::string(arm); },
        [&](const std::string& fault) { told.push_back(fault); });
    if (faults) {
        *faults = told;
    } else {
        EXPECT_THAT(told, testing::IsEmpty());
    }
    return model;
}

struct FiguresTest : testing::Test {
    const FigureModel model = Read(arm);
    Figure figure{model};

    void Step(float seconds) {
        figure.Advance(seconds);
        figure.ApplyPose();
        figure.PlaceHands();
    }
    float TipAngle() {
        const Affine& tip = figure.GetBone(model.FindBone("tip"));
        const Affine& lower = figure.GetBone(model.FindBone("lower"));
        const Affine own = lower.Inverse() * tip;
        return std::atan2(own.yx, own.xx) * 57.29578f;
    }
};

TEST_F(FiguresTest, FaultsNameFileAndPlaceAndCostOnlyTheirItem) {
    std::vector<std::string> faults;
    const FigureModel broken = Read(R"({"extends": "arm", "rest": {"upper": {"scale": 2}},
        "skins": {"Hat": {"Heda": "hat"}},
        "animations": {"Wink": {"length": 1, "keys": {"eey.x": [1]}}, "Trip": {"use": ["turn"]}}})",
                                    &faults);
    EXPECT_THAT(faults, testing::UnorderedElementsAre(
                            HasSubstr(R"(test.json, skins "Hat": there is no slot "Heda")"),
                            HasSubstr(R"(test.json, animations "Wink": "eey.x" moves nothing)"),
                            HasSubstr(R"(test.json, animations "Trip": )")));
    EXPECT_NE(broken.FindAnimation("Turn"), nullptr);
    EXPECT_EQ(broken.bones[broken.FindBone("upper")].rest.scale, Vec2(2, 2));
}

TEST_F(FiguresTest, AnimationsCompleteOnceMixAndFollowEachOther) {
    figure.tracks.Set(0, "Nod", Play::Looped);  // replaced before it was seen, so it leaves no trace
    const TrackHandle turn = figure.tracks.Set(0, "Turn", Play::Once);
    const TrackHandle nod = figure.tracks.Queue(0, "Nod", Play::Looped);
    Step(0);
    EXPECT_NEAR(TipAngle(), 0, 0.01f);
    Step(0.9f);
    EXPECT_FALSE(turn->IsComplete());
    Step(0.1f);
    EXPECT_TRUE(turn->IsComplete());
    EXPECT_NEAR(TipAngle(), -88, 3) << "clockwise, as in the drawing";
    Step(0.25f);
    EXPECT_NEAR(TipAngle(), -44, 2) << "half of the mix has passed";
    EXPECT_FALSE(nod->IsComplete());
    Step(1);
    EXPECT_TRUE(nod->IsComplete()) << "a loop completes as well";

    nod->timeScale = 0;
    const float standing = nod->trackTime;
    Step(1);
    EXPECT_EQ(nod->trackTime, standing);
    EXPECT_TRUE(figure.tracks.Set(0, "Unknown", Play::Once)->IsComplete());
}

TEST_F(FiguresTest, HandsMoveAfterAimingAndConstraintsNeverAddUp) {
    struct Soldier : Tracked {
    } soldier;
    const int goal = model.FindBone("goal"), gun = model.FindBone("gun"), tip = model.FindBone("tip");
    std::vector<float> seen;
    figure.OnAim.Add(soldier, [&] { figure.SetBonePosition(goal, {1, 1}); });
    figure.OnHands.Add(soldier, [&] { seen.push_back(figure.GetBone(gun).x0); });
    for (int i = 0; i < 3; ++i) Step(0.1f);
    EXPECT_THAT(seen, testing::Each(FloatNear(0.5f, 0.001f))) << "half way from 0 to the new goal, each time";
    EXPECT_NEAR(figure.GetBone(tip).x0, 1, 0.01f);
    EXPECT_NEAR(figure.GetBone(tip).y0, 1, 0.01f);
}

TEST_F(FiguresTest, LaterPiecesWinAndColoursSurviveAnimation) {
    figure.SetSkin("Base");
    figure.SetSlotColor("Arm", Color::Hex(0xC86432));
    figure.AddSkins({"Coat", "No such skin", "Folder/"});
    EXPECT_EQ(figure.GetPiece("Arm"), "test/coat");
    EXPECT_EQ(figure.GetSlotColor("Arm"), Color::Hex(0x804020)) << "adding skins resets colours";
    figure.SetSkin("Base");
    EXPECT_EQ(figure.GetPiece("Arm"), "test/sleeve");
    EXPECT_EQ(figure.GetPiece("Eye"), "");

    figure.SetSlotColor("Arm", Color::Hex(0xC86432));
    figure.tracks.Set(0, "Nod", Play::Looped);
    Step(0.5f);
    EXPECT_EQ(figure.GetSlotColor("Arm"), Color::Hex(0xC86432)) << "an animation only dims it";
}

}  // namespace
