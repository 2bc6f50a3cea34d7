#include "widgets/unused/resource_displays.h"

#include <gtest/gtest.h>

#include "engine/drawing/camera.h"
#include "engine/drawing/visual.h"
#include "engine/frame.h"
#include "engine/interface/controls.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "play_on.h"
#include "player/resources_manager.h"
#include "records/onboarding/lessons.h"
#include "widgets/resources_receiver_manager.h"
#include "widgets/resources_representation_manager.h"
#include "widgets/show_claim_reward_panel_action.h"

namespace {

class ResourceDisplaysTest : public testing::Test {
protected:
    void SetUp() override {
        gold.resourceType = ResourceDataType::isIdleNumber;
        gold.resourceIcon = "icons/coin";
        gems.resourceIcon = "icons/gem";
        ResourcesManager::Wallet().SetInstances(
            {std::make_shared<ResourceAmount>(&gold, IdleNumber{12.5f, 0}),
             std::make_shared<ResourceAmount>(&gems, 20)});
        canvas = &CreateCanvas("Canvas", 0);
        manager = &canvas->Add<ResourcesManager>();
    }
    void TearDown() override {
        UnloadEverything();
        ResourcesManager::Wallet().Clear();
    }

    ResourceConfigurationSO gold, gems;
    Object* canvas = nullptr;
    ResourcesManager* manager = nullptr;
};

TEST_F(ResourceDisplaysTest, TheTopBarRoundsTheGoldItShows) {
    Label& label = AddLabel(*canvas, Fill(), "");
    auto& counters = AddBox(*canvas, Fill()).GetObject().Add<ResourcesRepresentationManager>();
    counters.goldResource = counters.oreResource = &gold;
    counters.gemsResource = counters.partsResource = counters.pickaxesResource = &gems;
    counters.goldRepresentations = {label};
    StepFrame(0.02f);
    EXPECT_EQ(label.text, "12");
    EXPECT_EQ(manager->GetResourceAmount<IdleNumber>(&gold).value, 12);
    manager->AddResource(&gold, IdleNumber{1.5f, 0});
    EXPECT_EQ(label.text, "14") << "13.5: halves go to the even neighbour";
    manager->AddResource(&gold, IdleNumber{1.186f, 1});
    EXPECT_EQ(label.text, "1.2A");

    counters.GetObject().SetActive(false);
    manager->AddResource(&gold, IdleNumber{1, 1});
    EXPECT_EQ(label.text, "1.2A") << "a counter that is switched off no longer changes";
}

TEST_F(ResourceDisplaysTest, AListShowsOnlyItsOwnKindsAndAsManyAsFit) {
    PropertySO currency;
    gold.propertyData.AddProperty(&currency, 0);
    auto& list = AddBox(*canvas, Fill()).GetObject().Add<ResourcesListGUI>();
    list.resourcesPanelParent = &AddRow(*canvas, Fill()).GetObject();
    list.showInPanel = &currency;
    list.maxShowPanel = 2;
    StepFrame(0.02f);
    const ResourceAmount some(&gold, IdleNumber{5, 0}), none(&gems, 3);
    const auto countShown = [&] {
        return std::ranges::count_if(list.resourcePanelControllers,
                                     [](const auto* panel) { return panel->GetObject().IsActive(); });
    };
    list.UpdateUI({none, some, none});
    PlayOn(0.1f);
    EXPECT_EQ(countShown(), 1);
    list.UpdateUI({some, some, some});
    PlayOn(0.1f);
    EXPECT_EQ(countShown(), 2);

    ResourceConfigurationSO* asked = nullptr;
    list.OnNeedMoreResources.Add(list, [&](ResourceConfigurationSO* kind) { asked = kind; });
    list.resourcePanelControllers[0]->resourcePanelButton->Click();
    EXPECT_EQ(asked, &gold);
}

TEST_F(ResourceDisplaysTest, TheRewardWindowLeavesOutZerosAndClosesItselfInALesson) {
    int closed = 0;
    OnOkButtonPressed().Add(*canvas, [&] { ++closed; });

    ShowRewardsObtained({{&gold, "1.5B"}, {&gems, "0"}});
    PlayOn(3);
    std::string texts;
    for (const Label* label : FindAll<Label>()) texts += label->text + "|";
    EXPECT_EQ(texts, "Rewards obtained!|OK|x1.5B|");
    EXPECT_EQ(closed, 0);
    Button& ok = *FindControl("Rewards obtained/OK")->Get<Button>();
    ok.Click();
    ok.Click();
    EXPECT_EQ(closed, 1) << "a second touch while the window fades";

    GetLessonState().funnelState = true;
    ShowRewardsObtained({{&gems, "3"}});
    GetLessonState().funnelState = false;
    PlayOn(1.4f);
    EXPECT_EQ(closed, 1);
    PlayOn(0.2f);
    EXPECT_EQ(closed, 2);

    ShowRewardsObtained({{&gems, "3"}});
    OnOkButtonPressed().Add(*canvas, [&] { ShowRewardsObtained({{&gold, "7"}}, "And more!"); });
    ok.Click();
    PlayOn(1);
    EXPECT_NE(FindControl("Rewards obtained/OK"), nullptr) << "the next rewards are shown";
}

TEST_F(ResourceDisplaysTest, WhatWasEarnedFliesToItsCounterWhichJumps) {
    Object& icon = AddImage(*canvas, At(50, 50, 60, 60), "icons/coin").GetObject();
    CreateResourcesReceiver({{&gold, &icon}});
    auto& receiver = *Singleton<ResourcesReceiverManager>::get();
    receiver.goldResource = &gold;
    receiver.goldResourceIcon = icon;
    StepFrame(0.02f);
    receiver.AddResourcesFromGUI({800, 900, 0}, std::make_shared<ResourceAmount>(&gold, IdleNumber{5, 0}), 6);
    receiver.AddResourcesFromGUI({800, 900, 0}, std::make_shared<ResourceAmount>(&gems, 5), 6);  // no counter
    EXPECT_TRUE(receiver._UIresources[0].particleImage->IsPlaying());
    PlayOn(0.6f);
    EXPECT_EQ(icon.scale.x, 1);
    PlayOn(0.2f);
    EXPECT_NE(icon.scale.x, 1);
    PlayOn(0.5f);
    EXPECT_EQ(icon.scale.x, 1);
    EXPECT_FALSE(receiver._UIresources[0].particleImage->IsPlaying());
}

TEST_F(ResourceDisplaysTest, GoldFliesUpInWholeCoins) {
    Create("Camera", nullptr).Add<Camera>();
    CreateResourcesReceiver({});
    const auto countLettersOf = [&](IdleNumber amount) {
        Singleton<ResourcesReceiverManager>::get()->AddResourcesFromWorld(
            {}, std::make_shared<ResourceAmount>(&gold, amount), 0);
        PlayOn(0.2f);
        DrawList list;
        list.Clear({1080, 1920});
        DrawWorld(list);
        PlayOn(1);
        return list.quads.size();
    };
    const std::size_t two = countLettersOf({5, 0});
    EXPECT_GT(two, 0);
    EXPECT_EQ(countLettersOf({5.43f, 0}), two);
}

}  // namespace
