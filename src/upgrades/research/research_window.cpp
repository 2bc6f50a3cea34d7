// The research tree in a full-screen window. While a step runs, and once it is done, a panel covers the tree.

#include <fmt/format.h>

#include <algorithm>

#include "engine/objects/tween.h"
#include "player/resources_manager.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/stats/statistics.h"
#include "upgrades/bonus_info.h"
#include "upgrades/research/research_manager.h"
#include "upgrades/tree_view.h"
#include "widgets/badges.h"
#include "widgets/celebration.h"
#include "widgets/cost_button.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"
#include "widgets/timer_object.h"
#include "widgets/window_panel.h"

namespace {

constexpr float footHeight = 630;
constexpr TreeView::Look treeLook = {TreeView::Growth::Downwards, "trees/square", "trees/square_ring",
                                     "trees/squared_paper", Color::Hex(0x6FD0FF)};

ResearchManager& Manager() { return *Singleton<ResearchManager>::get(); }
const auto& AllResearch() { return GetPlayerData()->researchInstances; }

TreeNode Describe(const ResearchInstance& research) {
    const ResearchSO& model = *research.GetModel();
    TreeNode node = {.name = model.ID,
                     .icon = model.spriteResearch,
                     .color = model.statisticModel->statisticRepresentation.colorStatistic,
                     .levelInTree = model.levelInTree,
                     .column = model.column,
                     .level = std::min(research.levelResearch, model.maxResearchLevel),
                     .maxLevel = model.maxResearchLevel,
                     .isUnlocked = ResearchManager::IsUnlocked(research),
                     .hasAlarm = ResearchManager::CanStart(research)};
    for (const ResearchSO* needed : model.dependentResearchs) node.needs.push_back(needed->ID);
    return node;
}

// The current step: its countdown and the two ways to shorten it, or its reward once it is done.
class RunningResearchPanel : public Component {
public:
    void Wake() override {
        cover = &GetObject().Add<ViewContainer>(ViewContainer::State::Hidden, ViewContainer::Style::Fade);
        GetObject().Get<Box>()->clips = true;
        AddPlain(*this, Fill(), theme::curtain.WithAlpha(0.8f));
        rays = &AddBox(*this, Center(900, 900), "Rays").GetObject();
        rays->Add<SunRays>();

        Frame& panel = AddWindowPanel(*this, Center(940, 1010));
        ribbon = &AddRibbon(panel, {Middle(700), Top(-50, 100)}, theme::selected);
        heading = &AddCaption(*ribbon, "", Fill(16), theme::title);
        AddGlow(panel, {Middle(440), Top(-8, 440)}, treeLook.openLine.WithAlpha(0.5f))
            .GetObject()
            .SetSiblingIndex(0);
        const TileParts parts = AddTile(panel, {Middle(230), Top(96, 230)}, theme::card, "");
        tile = &parts.frame;
        researchImage = &parts.icon;
        tween::Rotate(researchImage->GetObject(), 6, 0.9f).SetEase(Ease::InOutSine).Yoyo();
        researchTitleText =
            &AddLabel(panel, {Stretch(40, 40), Top(346, 64)}, "", {48, theme::text}, Align::Center);
        researchImproveReward =
            &AddLabel(panel, {Stretch(40, 40), Top(418, 56)}, "", {42, theme::betterNumber}, Align::Center);

        Slider& bar = AddSlider(panel, {Stretch(70, 70), Top(508, 84)}, theme::action);
        progress = &bar;
        timeLeft = &AddLabel(bar, Fill(8), "", {46, theme::text}, Align::Center);
        BuildButtons(panel);
        confetti = &AddConfetti(*this);
    }

    void Show(const ResearchInstance* research) {
        if (!research) return cover->Hide();
        cover->Show();
        const bool isDone = ResearchManager::IsGoalReached();
        if (isDone && !acceptResearchReward->IsActiveItself()) confetti->Throw();
        const TreeNode node = Describe(*research);
        heading->text = isDone ? "Research complete" : "Researching";
        // The button "Accept" needs less room than the two that shorten the wait.
        ribbon->GetObject().GetParent()->Get<Box>()->SetPlace(Center(940, isDone ? 880 : 1010));
        ribbon->color = isDone ? theme::special : theme::selected;
        tile->color = node.color;
        researchImage->picture = node.icon;
        researchTitleText->text = research->GetModel()->researchTitle;
        researchImproveReward->text = research->GetModel()->DescriptionResearch(research->levelResearch);
        rays->SetActive(isDone);
        acceptResearchReward->SetActive(isDone);
        skips->SetActive(!isDone);
        ShowTime(*research);
    }

private:
    void BuildButtons(Parent panel) {
        skips = &AddBox(panel, {Stretch(70, 70), Bottom(50, 330)}, "Skips").GetObject();
        skipGemsButton = &AddCostButton(*skips, "Skip", {Stretch(), Top(0, 152)});
        AddNamedBadge(*skipGemsButton, "Gems video/Research", 56, Badge::Video);
        skipGemsButton->button->OnClick.Add(Manager(), &ResearchManager::SkipResearchWithGems);
        skipAdsButton = &AddCostButton(*skips, fmt::format("-{} min", ResearchManager::minutesPerVideo),
                                       {Stretch(), Bottom(0, 152)}, theme::special);
        skipAdsButton->GetObject().name = "Watch";
        skipAdsButton->button->OnClick.Add(Manager(), &ResearchManager::SkipResearchWithAds);

        Button& accept = AddButton(panel, "Accept", {Stretch(70, 70), Bottom(56, 180)}, theme::buy);
        AddGlint(accept);
        AddCaption(accept, "Accept", {Stretch(20, 20), Stretch(12, 22)}, {60, theme::text});
        accept.OnClick.Add(Manager(), &ResearchManager::FinishResearchTimer);
        acceptResearchReward = &accept.GetObject();
        acceptResearchReward->SetActive(false);
    }

    void ShowTime(const ResearchInstance& research) {
        const std::int64_t secondsLeft =
            ResearchManager::GetGoal(research) - TarselDateTimeParser::DateTimeUtcNow();
        progress->maximum = static_cast<float>(ResearchManager::GetMinutes(research) * 60);
        progress->value = progress->maximum - static_cast<float>(secondsLeft);
        progress->color = secondsLeft > 0 ? theme::action : theme::number;
        timeLeft->text = secondsLeft > 0 ? "<sprite=icons/clock> " + FormatCountdown(secondsLeft)
                                         : fmt::format("Level {}", research.levelResearch + 1);

        const ResourceAmount gems = {kinds::gems, ResearchManager::GetPriceGemsToSkip()};
        skipGemsButton->Show(kinds::gems->resourceIcon, gems.ToString(), Affords(PlayerCanAfford(gems)));
        const int videosLeft = std::max(ResearchManager::mostVideos - research.adsViewed, 0);
        skipAdsButton->Show("icons/video", fmt::format("({}/{})", videosLeft, ResearchManager::mostVideos),
                            Affords(videosLeft > 0));
    }

    ViewContainer* cover = nullptr;
    Object *rays = nullptr, *skips = nullptr, *acceptResearchReward = nullptr;
    Frame *ribbon = nullptr, *tile = nullptr;
    Image* researchImage = nullptr;
    Label *heading = nullptr, *researchTitleText = nullptr, *researchImproveReward = nullptr,
          *timeLeft = nullptr;
    Slider* progress = nullptr;
    CostButton *skipGemsButton = nullptr, *skipAdsButton = nullptr;
    Confetti* confetti = nullptr;
};

class ResearchWindow : public ISimplePanel {
    void Build() override {
        const FullScreenParts screen = MakeFullScreen("Research");
        const CounterParts ore =
            AddCounter(screen.head, "More ore", {Right(124, 300), Middle(62, -3)}, kinds::ore->resourceIcon);
        ore.more.OnClick.Add(*this, [] { GetWallet().OnResourceMissing.Raise(kinds::ore); });
        oreText = &ore.amount;

        tree = &AddTreeView(screen.room, {Stretch(), Stretch(0, footHeight)}, treeLook);
        tree->OnSelectNode.Add(*this, &ResearchWindow::SelectInfoResearch);
        AddImage(screen.room, {Stretch(), Bottom(footHeight - 6, 6)}, "", theme::ink);
        info = &AddBonusInfo(screen.room, {Stretch(20, 20), Bottom(182, BonusInfo::height)});
        upgradeResearch = &AddCostButton(screen.room, "Start", {Stretch(60, 60), Bottom(22, 144)});
        upgradeResearch->button->OnClick.Add(*this, &ResearchWindow::PressStart);
        payResearchButtonAlarm = &AddBadge(*upgradeResearch, Badge::Alert);

        darkPanel = &AddBox(screen.room, Fill(), "Running").GetObject().Add<RunningResearchPanel>();

        Follow(Manager().OnChanged);
        Follow(GetWallet().OnResourcesUpdate);
        OnResearchCompleted().Add(*this, [this] {
            if (IsOpen()) tree->PlayUpgradeParticles(current);
        });
    }

    // Unless a research is running, selects the deepest one that is unlocked and unfinished, or keeps the
    // last choice if none is deeper. If the window's subject is "first", selects the first research instead.
    void Opened() override {
        if (subject == "first") current = 0;
        for (int i = 0; i < std::ssize(AllResearch()) && subject != "first"; ++i) {
            const ResearchInstance& research = *AllResearch()[i];
            const bool isDeeper = research.GetModel()->levelInTree > Current().GetModel()->levelInTree;
            if (isDeeper && !research.IsAtLastLevel() && ResearchManager::IsUnlocked(research)) current = i;
        }
        Refresh();
        tree->SetVerticalScrollPosition(current);
        if (ResearchManager::GetRunning()) OnResearchStarted().Raise();
    }

    void Refresh() override {
        std::vector<TreeNode> nodes;
        for (const auto& research : AllResearch()) {
            if (research->IsRunning()) current = static_cast<int>(nodes.size());
            nodes.push_back(Describe(*research));
        }
        tree->Show(nodes, current);
        ShowInfo(Current(), nodes[current]);
        darkPanel->Show(ResearchManager::GetRunning());
    }

    void ShowInfo(const ResearchInstance& research, const TreeNode& node) {
        const ResearchSO& model = *research.GetModel();
        BonusInfo::Facts facts = {.icon = node.icon,
                                  .color = node.color,
                                  .title = model.researchTitle,
                                  .level = node.WriteLevel(),
                                  .now = model.DescriptionResearch(research.levelResearch - 1)};
        if (!node.isUnlocked) {
            facts.remark = "<sprite=icons/lock> Max the research above it first";
            facts.nowHeading = "Level 1";
            facts.now = model.DescriptionResearch(0);
        } else if (node.IsFull()) {
            facts.remark = "<color=#FFD23C>MAX</color>";
        } else {
            facts.remark = "<sprite=icons/clock> " +
                           ConvertMinutesToDaysHoursMinutes(ResearchManager::GetMinutes(research));
            facts.next = model.DescriptionResearch(research.levelResearch);
        }
        info->Show(facts);

        const ResourceAmount cost = ResearchManager::GetCost(research), owned = GetOwned(kinds::ore);
        const bool canPay = PlayerCanAfford(cost);
        // If a little ore is missing, both numbers may be rounded to the same one. Then write them in full.
        const bool isInFull = !canPay && cost.ToString() == owned.ToString();
        const auto write = [isInFull](const ResourceAmount& ore) {
            return isInFull ? fmt::format("{:.0f}", ore.amountIdleNumber.ToDouble()) : ore.ToString();
        };
        oreText->text = write(owned);
        upgradeResearch->GetObject().SetActive(node.isUnlocked && !node.IsFull() && !research.IsRunning());
        upgradeResearch->Show(kinds::ore->resourceIcon, write(cost), Affords(canPay));
        payResearchButtonAlarm->SetActive(node.hasAlarm);
    }

    ResearchInstance& Current() const { return *AllResearch()[current]; }

    void SelectInfoResearch(int index) {
        current = index;
        Refresh();
    }

    void PressStart() {
        if (!PlayerCanAfford(ResearchManager::GetCost(Current())))
            return GetWallet().OnResourceMissing.Raise(kinds::ore);
        PlayOpenMenuAudio();
        Manager().StartResearch(Current());
    }

    int current = 0;
    TreeView* tree = nullptr;
    BonusInfo* info = nullptr;
    Label* oreText = nullptr;
    CostButton* upgradeResearch = nullptr;
    Object* payResearchButtonAlarm = nullptr;
    RunningResearchPanel* darkPanel = nullptr;
};
const RegisteredWindow<ResearchWindow> researchWindow("Research");

}  // namespace
