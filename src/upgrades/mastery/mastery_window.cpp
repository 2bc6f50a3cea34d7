// Both perk trees in a full-screen window, and the window that asks for confirmation before a reset.

#include <fmt/format.h>

#include "player/resources_manager.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/stats/statistics.h"
#include "upgrades/bonus_info.h"
#include "upgrades/mastery/mastery_tree_manager.h"
#include "upgrades/tree_view.h"
#include "widgets/badges.h"
#include "widgets/celebration.h"
#include "widgets/choice_bar.h"
#include "widgets/cost_button.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"
#include "widgets/unlock_information_display.h"

namespace {

const Sound enhancePerkAudioClip("upgrade");

constexpr Color ground = Color::Hex(0x2B2558);
constexpr float footHeight = 630;

MasteryTreeManager& Manager() { return *Singleton<MasteryTreeManager>::get(); }

TreeNode Describe(const PerkInstance& perk) {
    const PerkSO& model = *perk.GetModel();
    const StatisticRepresentationSO& look = model.perkStatistic.statisticModel->statisticRepresentation;
    TreeNode node = {.name = model.ID,
                     .icon = look.spriteStatistic,
                     .color = look.colorStatistic,
                     .levelInTree = model.levelInTree,
                     .column = model.column,
                     .level = perk.levelPerk,
                     .maxLevel = model.maxPerkLevel,
                     .isInfinite = model.isinfinite,
                     .isUnlocked = MasteryTreeManager::IsUnlocked(perk),
                     .hasAlarm = MasteryTreeManager::CanUpgrade(perk)};
    for (const PerkSO* needed : model.dependentPerks) node.needs.push_back(needed->ID);
    return node;
}

class ResetPerksWindow : public ISimplePanel {
public:
    const MasteryTreeSO* tree = AllAssets<MasteryTreeSO>().front();
    Event<> OnReset;

private:
    void Build() override {
        Frame& panel = MakeWindow("Reset perks?", {920, 800}, "icons/refresh", theme::special);
        points = &AddEmblem(panel, {Middle(180), Top(110, 180)}, "");
        darkness = Darkness::Strong;
        question = &AddParagraph(panel, {Stretch(60, 60), Top(310, 160)}, "");
        confirm = &AddCostButton(panel, "Reset", {Stretch(120, 120), Bottom(170, 136)}, theme::special);
        confirm->button->OnClick.Add(*this, [this] {
            HidePanel();
            if (!Manager().ResetPerks(*tree)) return;
            PlayRewardAudio();
            OnReset.Raise();
        });
        CloseOn(AddActionButton(panel, "Cancel", {Middle(420), Bottom(44, 104)}, theme::quiet, "Cancel"));
    }

    void Refresh() override {
        points->picture = tree->points->resourceIcon;
        question->text = fmt::format("All perks of this tree go back to level 0, and you get all {} back.",
                                     tree->points->resourceName);
        confirm->Show(kinds::gems->resourceIcon, std::to_string(tree->resetPerksCost),
                      CostButton::Afford::Yes);
    }

    Image* points = nullptr;
    Label* question = nullptr;
    CostButton* confirm = nullptr;
};
const RegisteredWindow<ResetPerksWindow> resetWindow("Reset perks");

class MasteryGUI : public ISimplePanel {
    struct Tree {
        const MasteryTreeSO* content;
        TreeView* view;
        int current = 0;  // the selected perk
        bool wasShown = false;
    };

    void Build() override {
        const FullScreenParts screen = MakeFullScreen("Mastery");
        Frame& counter =
            AddFrame(screen.head, {Right(124, 250), Middle(62, -3)}, frames::pill, theme::deepWell, 0.72f);
        pointsIcon = &AddImage(counter, {Left(-8, 76), Middle(76)}, "");
        pointsIcon->GetObject().name = "Sign of points";
        pointsText = &AddLabel(counter, {Stretch(70, 20), Stretch()}, "", theme::name, Align::Center);

        Image& wall = AddImage(screen.room, {Stretch(), Stretch(0, footHeight)}, "", ground);
        tabs = &AddChoiceBar(screen.room, {Stretch(20, 20), Top(16, 92)});
        for (const MasteryTreeSO* tree : AllAssets<MasteryTreeSO>()) {
            tabs->AddChoice(tree->ID, tree->points->resourceIcon);
            TreeView& view = AddTreeView(wall, {Stretch(), Stretch(122, 0)},
                                         {TreeView::Growth::Upwards, "trees/hexagon", "trees/hexagon_ring",
                                          "trees/honeycomb", tree->color});
            view.OnSelectNode.Add(*this, &MasteryGUI::SelectInfoPerk);
            trees.push_back({tree, &view});
        }
        tabs->OnChosen.Add(*this, [this](int) { Opened(); });
        BuildFoot(screen.room);
        resetWindow.Get().OnReset.Add(*this, [this] {
            Shown().current = 0;
            Opened();
        });
        Follow(GetWallet().OnResourcesUpdate);
    }

    void BuildFoot(Parent room) {
        AddImage(room, {Stretch(), Bottom(footHeight - 6, 6)}, "", theme::ink);
        info = &AddBonusInfo(room, {Stretch(20, 20), Bottom(182, BonusInfo::height)});
        resetPerks = &AddButton(room, "Reset", {Left(26, 260), Bottom(22, 144)}, theme::special);
        resetText = &AddCaption(*resetPerks, "", {Stretch(14, 14), Stretch(14, 24)});
        AddNamedBadge(*resetPerks, "Gems video/Mastery", 56, Badge::Video);
        resetPerks->OnClick.Add(*this, &MasteryGUI::ShowResetPerksPanel);
        upgradePerk = &AddCostButton(room, "Upgrade", {Stretch(310, 26), Bottom(22, 144)});
        upgradePerk->button->OnClick.Add(*this, &MasteryGUI::UpgradePerk);
    }

    Tree& Shown() { return trees[tabs->chosen]; }
    PerkInstance& CurrentPerk() { return *MasteryTreeManager::ListPerks(*Shown().content)[Shown().current]; }

    // Keeps the player's choice, except when the tree is shown for the first time.
    void Opened() override {
        Tree& tree = Shown();
        if (!std::exchange(tree.wasShown, true)) tree.current = FindHighestPerk(*tree.content);
        Refresh();
        tree.view->SetVerticalScrollPosition(tree.current);
    }

    // Returns a perk in the highest row where the player has bought one.
    static int FindHighestPerk(const MasteryTreeSO& tree) {
        const std::vector<PerkInstance*> perks = MasteryTreeManager::ListPerks(tree);
        int highest = 0;
        for (int i = 0; i < std::ssize(perks); ++i) {
            const bool isHigher = perks[i]->GetModel()->levelInTree > perks[highest]->GetModel()->levelInTree;
            if (perks[i]->levelPerk > 0 && isHigher) highest = i;
        }
        return highest;
    }

    void Refresh() override {
        const Tree& tree = Shown();
        std::vector<TreeNode> nodes;
        for (const PerkInstance* perk : MasteryTreeManager::ListPerks(*tree.content))
            nodes.push_back(Describe(*perk));
        for (const Tree& each : trees) each.view->GetObject().SetActive(&each == &tree);
        tree.view->Show(nodes, tree.current);
        ShowInfo(CurrentPerk(), nodes[tree.current]);

        pointsIcon->picture = tree.content->points->resourceIcon;
        pointsText->text = GetOwned(tree.content->points).ToString();
        resetText->text = fmt::format("Reset\n<sprite=icons/gem> {}", tree.content->resetPerksCost);
    }

    void ShowInfo(const PerkInstance& perk, const TreeNode& node) {
        const PerkSO& model = *perk.GetModel();
        const std::string& name = model.perkStatistic.statisticModel->statisticRepresentation.nameStatistic;
        const auto tell = [&](int level) {
            return fmt::format("Increase {} by {}", name, model.GetBonus(level).ToPercent());
        };

        BonusInfo::Facts facts = {.icon = node.icon,
                                  .color = node.color,
                                  .title = name,
                                  .level = node.WriteLevel(),
                                  .now = tell(perk.levelPerk)};
        const bool isFull = MasteryTreeManager::IsFull(perk);
        if (!node.isUnlocked) {
            facts.remark = "<sprite=icons/lock> Max the perk below it first";
            facts.nowHeading = "Level 1";
            facts.now = tell(1);
        } else if (isFull) {
            facts.remark = "<color=#FFD23C>MAX</color>";
        } else {
            facts.next = tell(perk.levelPerk + 1);
        }
        info->Show(facts);

        const ResourceAmount cost = MasteryTreeManager::GetCost(perk);
        upgradePerk->GetObject().SetActive(node.isUnlocked && !isFull);
        upgradePerk->Show(cost.GetModel()->resourceIcon, cost.ToString(), Affords(PlayerCanAfford(cost)));
    }

    void SelectInfoPerk(int index) {
        Shown().current = index;
        Refresh();
    }

    void UpgradePerk() {
        if (!Manager().UpgradePerk(CurrentPerk())) return ShowNotice(ExplainPoints());
        PlayOneShotUI(enhancePerkAudioClip);
        Shown().view->PlayUpgradeParticles(Shown().current);
    }

    std::string ExplainPoints() const {
        const MasteryTreeSO& tree = *trees[tabs->chosen].content;
        const int cap = GetPlayerData()->currentPlayerCharacter->GetModel()->LevelAttributeSO->maxLevel;
        return tree.countsLevels == MasteryTreeSO::Levels::UpToTheCap
                   ? "Heroes earn these points with each level."
                   : fmt::format("Heroes earn these points above level {}.", cap);
    }

    void ShowResetPerksPanel() {
        if (!MasteryTreeManager::HasSpentPoints(*Shown().content))
            return ShowNotice("There are no perks to reset yet.");
        if (!PlayerCanAfford({kinds::gems, Shown().content->resetPerksCost})) {
            return GetWallet().OnResourceMissing.Raise(kinds::gems);
        }
        resetWindow.Get().tree = Shown().content;
        resetWindow.Get().ShowPanel();
    }

    std::vector<Tree> trees;
    ChoiceBar* tabs = nullptr;
    Image* pointsIcon = nullptr;
    Label *pointsText = nullptr, *resetText = nullptr;
    BonusInfo* info = nullptr;
    Button* resetPerks = nullptr;
    CostButton* upgradePerk = nullptr;
};
const RegisteredWindow<MasteryGUI> masteryWindow("Mastery");

}  // namespace
