#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/interface/build.h"
#include "engine/interface/controls.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "platform/log.h"
#include "play_on.h"
#include "widgets/black_courtain_manager.h"
#include "widgets/fader_controller.h"
#include "widgets/simple_panel.h"
#include "widgets/tooltips.h"
#include "widgets/unused/item_list.h"
#include "widgets/unused/simple_panel_list.h"
#include "widgets/unused/travelers.h"

namespace {

class PanelsTest : public testing::Test {
protected:
    void SetUp() override {
        SetScreenSize({1080, 1920});
        canvas = &CreateCanvas("Canvas", 11);
    }
    void TearDown() override { UnloadEverything(); }
    Object* canvas = nullptr;
    std::string trace;
};

TEST_F(PanelsTest, TheCurtainForgetsTheOrderOfPromotions) {
    CreateBlackCourtain();
    BlackCourtainManager& curtain = *Singleton<BlackCourtainManager>::get();
    curtain.ShowMidObscuredBackground();
    curtain.ShowPromoBackground();
    EXPECT_TRUE(curtain.fullBackground->GetObject().IsActive()) << "the window below keeps its curtain";
    curtain.SetSortOrder(13);
    curtain.GetLastSortOrder();
    curtain.SetSortOrder(1998);
    curtain.GetLastSortOrder();
    curtain.SetLastSortOrder();
    EXPECT_EQ(curtain.canvas->sortOrder, 13);
}

TEST_F(PanelsTest, AFadeCutShortStillFinishesItsWork) {
    CreateFader();
    FaderController& fader = *Singleton<FaderController>::get();
    StepFrame(0.02f);
    fader.FadeIn(0.5f, [&] { trace += "in "; });
    PlayOn(0.2f);
    fader.FadeOut(0.5f, [&] { trace += fader.canvasGroup->blocksTouches ? "out " : "too late "; });
    EXPECT_EQ(trace, "in ");
    PlayOn(0.7f);
    EXPECT_EQ(trace, "in out ");
    EXPECT_FALSE(fader.IsFading());
    EXPECT_FALSE(fader.canvasGroup->blocksTouches);
}

TEST_F(PanelsTest, EachCoverBringsAnotherTip) {
    CreateFader();
    FaderTipSO first, second;
    first.message = "Duck";
    second.message = "Run";
    FaderTipListSO tips;
    tips.tips = {&first, &second};
    FaderTipSystem& tip = *Find<FaderTipSystem>();
    tip.tips = &tips;
    Singleton<FaderController>::get()->FadeIn(0.5f);
    const std::string before = tip.tipText->text;
    Singleton<FaderController>::get()->FadeIn(0.5f);
    EXPECT_NE(tip.tipText->text, before);
}

TEST_F(PanelsTest, LoadingDotsNeverReachThree) {
    FaderText& text = canvas->Add<FaderText>();
    text.faderText = &AddLabel(*canvas, Fill(), "");
    text.period = 0.03f;
    text.ActivateEffect();
    std::string last;
    for (int i = 0; i < 20; ++i) {
        StepFrame(0.02f);
        if (text.faderText->text != last) trace += (last = text.faderText->text) + "|";
    }
    EXPECT_TRUE(trace.starts_with("Loading|Loading.|Loading..|Loading|Loading.|")) << trace;
}

struct NumberView : ISimplePanelListItem<int> {
    static inline std::string notes;
    void OnInstanceRemoved() override { notes += "-" + std::to_string(instance); }
    void OnInstanceConfigured() override { notes += "+" + std::to_string(instance); }
};
struct NumberList : ISimplePanelList<int, NumberView> {
    void OnAddNewPrefabInstance(NumberView&) override {}
};

TEST_F(PanelsTest, AListShowsOneViewForEachRecord) {
    NumberList& list = canvas->Add<NumberList>();
    list.parentObject = &AddBox(*canvas, Fill()).GetObject();
    list.prefab = [](Object& row) {
        row.Add<Box>();
        row.Add<NumberView>();
    };
    list.Setup({1, 2, 3});
    list.Setup({4, 5});
    EXPECT_EQ(list.parentObject->GetChildren().size(), 2u);
    NumberView::notes.clear();
    list.childrenPrefabInstances[0]->Setup(7);
    EXPECT_EQ(NumberView::notes, "-4+7-7") << "switched off and on with the new record";
}

struct Soldier {
    int level = 1;
    Event<> ChangeEvent;
};
struct SoldierView : ItemView<std::shared_ptr<Soldier>> {
    int shown = 0;
    void Refresh() override { shown = Model->level; }
};

TEST_F(PanelsTest, AnItemsViewFollowsItAndNoOther) {
    auto& list = canvas->Add<ItemList<std::shared_ptr<Soldier>, SoldierView>>();
    list.content = &AddBox(*canvas, Fill()).GetObject();
    list.itemTemplate = [](Object& object) { object.Add<SoldierView>(); };
    const auto rook = std::make_shared<Soldier>(), ivy = std::make_shared<Soldier>();
    list.SetItems({rook, ivy});
    rook->level = 5;
    rook->ChangeEvent.Raise();
    EXPECT_EQ(list.GetItemView(rook)->shown, 5);
    EXPECT_EQ(list.GetItemView(ivy)->shown, 1);

    SoldierView& view = *list.GetItemView(rook);
    view.Bind(ivy);
    rook->level = 9;
    rook->ChangeEvent.Raise();
    EXPECT_EQ(view.shown, 1);
    list.Clear();
    ivy->ChangeEvent.Raise();
    EXPECT_TRUE(list.content->GetChildren().empty());
}

TEST_F(PanelsTest, TenIconsFlyToTheirCounterAndThenTheRewardIsPaid) {
    CreateTravelers();
    SimpleTravelerOrigin& origin =
        AddBox(*canvas, At(500, 1500, 10, 10)).GetObject().Add<SimpleTravelerOrigin>();
    SimpleTravelerEnd& end = AddBox(*canvas, At(50, 50, 10, 10)).GetObject().Add<SimpleTravelerEnd>();
    origin.SetCurrency(IdleNumber::CreateIdleNumberFrom(25));
    int arrived = 0;
    end.AddListener([&](IdleNumber amount) { arrived += amount.value == 25; });
    StepFrame(0.02f);
    bool paid = false;
    Singleton<GUITravelersManager>::get()->ClaimWithTravelersProcess(
        origin, end, [&] { paid = true; }, "icons/coin");
    PlayOn(0.8f);
    EXPECT_EQ(arrived, 0);
    PlayOn(0.3f);
    EXPECT_FALSE(paid);
    PlayOn(0.2f);
    EXPECT_TRUE(paid);
    EXPECT_EQ(arrived, 10);
}

TEST_F(PanelsTest, TooltipsKeepInsideTheScreen) {
    CreateTooltips();
    TooltipPanel& panel = *Find<TooltipPanel>();
    panel.basePanelObject->SetPlace(Center(400, 200));
    const std::pair<float, float> cases[] = {{359, -313}, {360, 0}, {719, 0}, {720, 313}};
    for (const auto& [x, offset] : cases) {
        panel.DetermineTooltipPanelPosition(x, 500);
        EXPECT_FLOAT_EQ(panel.basePanelObject->GetObject().position.x, offset) << x;
    }
    const Rect body = panel.basePanelObject->GetScreenArea();
    EXPECT_LT(body.position.y + body.size.y, 500) << "the tooltip is above the icon";
    panel.DetermineTooltipPanelPosition(500, 60);
    EXPECT_GT(panel.basePanelObject->GetScreenArea().position.y, 60) << "there is no room above the icon";
}

TEST_F(PanelsTest, AnIconWithATooltipOpensItAndATapElsewhereClosesIt) {
    CreateTooltips();
    TooltipSO coin;
    coin.sprite = "icons/coin";
    Singleton<TooltipManager>::get()->tooltipConfigurationList = {&coin};
    AddImage(*canvas, At(500, 900, 80, 80), "icons/coin").GetObject().Add<TooltipOrigin>();
    StepFrame(0.02f);
    SendTap({540, 940});
    PlayOn(0.5f);
    TooltipPanel& panel = *Find<TooltipPanel>();
    EXPECT_TRUE(panel.tooltipPanel->IsVisible());
    SendTap({100, 100});
    PlayOn(0.5f);
    EXPECT_FALSE(panel.tooltipPanel->IsVisible());
}

}  // namespace
