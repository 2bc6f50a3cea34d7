// The mine's screen: the player's ore and pickaxes, the two milestones, the shaft and the three tools.
#include <fmt/format.h>

#include "ads/promo_resources_ad_cooldown_manager.h"
#include "engine/objects/tween.h"
#include "modes/mine/mine_effects.h"
#include "modes/mine/mine_grid_manager.h"
#include "modes/mine/mine_track_panels.h"
#include "modes/mine/recharge_pickaxes_manager.h"
#include "player/feature_time_tracker.h"
#include "player/resources_manager.h"
#include "records/player/resource_kinds.h"
#include "widgets/simple_panel.h"

namespace {

constexpr float tracksHeight = 224, toolBarHeight = 366;
constexpr float secondsBetweenRefreshes = 0.1f;
constexpr float chosenToolRise = 14;

class MineGUI : public ISimplePanel {
    struct ToolButton {
        SelectedTool tool;
        Frame* frame;
        Image* icon;
        Label *name, *count;
    };

    void Build() override {
        const FullScreenParts screen = MakeFullScreen("Mine");
        effects = &AddBox(*_uiView, Fill(), "Effects").GetObject().Add<MineEffects>();
        effects->findCounter = [this](const ResourceConfigurationSO* kind) { return FindCounter(kind); };
        BuildHead(screen.head);

        Box& shaft = AddBox(screen.room, {Stretch(), Stretch(tracksHeight, toolBarHeight)}, "Shaft");
        shaft.clips = true;
        shaft.GetObject().Add<MineGridManager>(*effects);
        AddImage(screen.room, {Stretch(), Top(tracksHeight, 40)}, "mine/shade").stretched = true;
        AddPlain(screen.room, {Stretch(), Top(tracksHeight - 6, 6)}, theme::ink);
        AddMineTrackPanels(screen.room, {Stretch(16, 16), Top(16, tracksHeight - 38)}, *effects);
        BuildToolBar(AddPlain(screen.room, {Stretch(), Bottom(0, toolBarHeight)}, theme::back));

        Follow(manager.OnChanged);
        Follow(GetWallet().OnResourcesUpdate);
    }

    void BuildHead(Parent head) {
        const auto addCounter = [&](const char* name, float x, ResourceConfigurationSO* kind) {
            const CounterParts counter =
                AddCounter(head, name, {Left(x, 290), Middle(58, -3)}, kind->resourceIcon);
            counter.more.OnClick.Add(*this, [kind] { GetWallet().OnResourceMissing.Raise(kind); });
            return &counter.amount;
        };
        oreResourceValue = addCounter("More ore", 226, kinds::ore);
        pickaxeResourceValue = addCounter("More pickaxes", 544, kinds::pickaxes);
        pickaxeResourceValue->GetObject().name = "Pickaxes";
        Button& cup = AddButton(head, "Leaderboard", {Right(114, 88), Middle(88, -3)}, theme::quiet);
        AddImage(cup, {Middle(58), Middle(58, -4)}, "icons/trophy");
        cup.OnClick.Add(*this, [] { OpenScreen("Leaderboard", "Mine"); });
    }

    void BuildToolBar(Parent bar) {
        AddPlain(bar, {Stretch(), Top(0, 6)}, theme::ink);
        AddToolButton(bar, SelectedTool::Pickaxe, "Pickaxe", -346);
        AddToolButton(bar, SelectedTool::Drill, "Drill", 0);
        AddToolButton(bar, SelectedTool::Bomb, "Bomb", 346);
        videoMark = &AddImage(*tools.front().frame, At(18, 18, 76, 76), "icons/video").GetObject();
        pickaxeRechargeText =
            &AddLabel(bar, {Stretch(40, 40), Bottom(24, 48)}, "", theme::detail, Align::Center);
        pickaxeRechargeText->GetObject().name = "Next pickaxe";
    }

    void AddToolButton(Parent bar, SelectedTool tool, const std::string& name, float shift) {
        Button& button = AddBareButton(bar, name, {Middle(326, shift), Top(44, 232)});
        Frame& frame = AddFrame(button, Fill(), frames::panel, theme::card);
        Image& icon =
            AddImage(frame, {Middle(144), Top(18, 144)}, MineManager::GetResource(tool)->resourceIcon);
        Label& caption = AddLabel(frame, {Stretch(16, 16), Bottom(18, 46)}, name, theme::name, Align::Center);
        Frame& well = AddFrame(frame, {Right(12, 104), Top(12, 58)}, frames::pill, theme::deepWell, 0.72f);
        Label& count = AddLabel(well, Fill(8), "", {34, theme::text}, Align::Center);
        tools.push_back({tool, &frame, &icon, &caption, &count});
        button.OnClick.Add(*this, [this, tool] { manager.SelectTool(tool); });
    }

    Object* FindCounter(const ResourceConfigurationSO* kind) const {
        if (kind == kinds::ore) return &oreResourceValue->GetObject();
        for (const ToolButton& button : tools) {
            if (kind == MineManager::GetResource(button.tool)) return &button.count->GetObject();
        }
        return nullptr;
    }

    void Opened() override {
        StartTrackingFeature("MINE");
        manager.SetupTiles();
        if (!counting.IsRunning()) counting = StartRoutine(KeepCounting());
    }

    void Closed() override {
        StopTrackingFeature("MINE");
        CloseScreen("Research");
    }

    Routine KeepCounting() {
        while (true) {
            co_await Seconds(secondsBetweenRefreshes);
            Refresh();
        }
    }

    void Refresh() override {
        const auto& recharge = *Singleton<RechargePickaxesManager>::get();
        const int seconds = recharge.GetRemainingSeconds();
        oreResourceValue->text = GetOwned(kinds::ore).ToString();
        pickaxeResourceValue->text = fmt::format("{}/{}", recharge.GetAmount(), recharge.GetLimit());
        pickaxeRechargeText->GetObject().SetActive(recharge.IsRecharging());
        pickaxeRechargeText->text =
            fmt::format("<sprite=icons/clock> Next pickaxe in <color=#FFFFFF>{:02} m {:02} s", seconds / 60,
                        seconds % 60);

        for (const ToolButton& button : tools) RefreshButtonSelection(button);
        const bool offersVideo = recharge.GetAmount() <= 0 && IsResourceAdAvailable(kinds::pickaxes);
        videoMark->SetActive(offersVideo);
        if (offersVideo) tools.front().frame->color = theme::special;
    }

    void RefreshButtonSelection(const ToolButton& button) {
        const int count = MineManager::Count(button.tool);
        const bool isChosen = button.tool == manager.GetSelectedTool();
        button.count->text = fmt::format("{}{}", count > 0 ? "" : "<color=red>", count);
        button.frame->color = isChosen ? theme::selected : theme::card;
        button.name->color = isChosen ? theme::text : theme::softText;
        button.icon->color = Color().WithAlpha(count > 0 ? 1 : 0.45f);
        tween::MoveLocalY(button.frame->GetObject(), isChosen ? -chosenToolRise : 0, secondsBetweenRefreshes);
    }

    MineManager& manager = *Singleton<MineManager>::get();
    MineEffects* effects = nullptr;
    std::vector<ToolButton> tools;
    Label *oreResourceValue = nullptr, *pickaxeResourceValue = nullptr, *pickaxeRechargeText = nullptr;
    Object* videoMark = nullptr;
    RoutineHandle counting;
};

const RegisteredWindow<MineGUI> mine("Mine");

}  // namespace
