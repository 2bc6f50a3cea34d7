// The window of a dungeon: its bosses, what it pays, and the button to enter it.

#include <fmt/format.h>

#include <algorithm>

#include "ads/ads_manager.h"
#include "cards/prize_window.h"
#include "engine/content/content.h"
#include "modes/dungeons/dungeon_manager.h"
#include "modes/dungeons/dungeon_pieces.h"
#include "modes/dungeons/dungeon_rewards.h"
#include "player/resources_manager.h"
#include "records/liveops/calendars.h"
#include "startup/scenes/game_modes.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

constexpr Vec2 windowSize = {960, 1200}, posterSize = {896, 304};
constexpr Span rows = Stretch(32, 32);
constexpr Place upperRow = {rows, Top(448, 208)}, lowerRow = {rows, Top(672, 152)};
constexpr float arrowSize = 130;

const Sound levelSound("wheel_tick");

// The window of a dungeon is registered under the dungeon's name.
class DungeonPopupGUI : public ISimplePanel {
protected:
    Frame& MakeDungeonWindow(const std::string& keyRule) {
        const std::vector<DungeonSO*> all = AllAssets<DungeonSO>();
        dungeon = *std::ranges::find(all, GetName(), &DungeonSO::dungeonName);
        Frame& panel = MakeWindow(dungeon->dungeonName, windowSize, dungeon->dungeonKeySO->resourceIcon);
        darkness = Darkness::Full;

        AddDungeonPoster(panel, *dungeon, {32, 90}, posterSize);
        Frame& plate = AddFrame(panel, {Middle(560), Top(376, 58)}, frames::pill, theme::well, 0.65f);
        AddLabel(plate, {Stretch(24, 24), Stretch()}, dungeon->task, {30, theme::text}, Align::Center);

        entries = &AddEntryCounter(panel, At(80, 852, 310, 66));
        AddKeyTimer(*entries, panel, {Stretch(450, 40), Top(852, 66)});
        enterButton = &AddButton(panel, "Enter", {Middle(780), Top(946, 148)}, theme::buy);
        verb = &AddCaption(*enterButton, "", {Stretch(20, 20), Stretch(10, 22)}, theme::title);
        AddLabel(panel, {rows, Bottom(36, 44)}, keyRule, {28, theme::mutedText}, Align::Center);

        enterButton->OnClick.Add(*this, [this] { Singleton<DungeonManager>::get()->EnterDungeon(*dungeon); });
        Follow(Singleton<DungeonManager>::get()->OnPanelUIRefresh);
        Follow(GetWallet().OnResourcesUpdate);
        Follow(OnDailyReset());
        return panel;
    }

    void Refresh() override {
        const bool hasKey = DungeonManager::CanEnterDungeonWithKeys(*dungeon);
        const bool isForVideo = !hasKey && DungeonManager::CanEnterDungeonWithAds(*dungeon);
        entries->Show(*dungeon);
        enterButton->GetObject().Get<Frame>()->color = hasKey       ? theme::buy
                                                       : isForVideo ? theme::special
                                                                    : theme::disabled;
        verb->text = fmt::format("<size=74><sprite={}></size> {}", entries->icon->picture,
                                 isForVideo && !HasNoAds() ? "Watch" : "Enter");
    }

    const DungeonSO* dungeon = nullptr;

private:
    EntryCounter* entries = nullptr;
    Button* enterButton = nullptr;
    Label* verb = nullptr;
};

// The window of the boss rush or the gold rush, where the player chooses a level.
class LevelDungeonPopupGUI : public DungeonPopupGUI {
    void Build() override {
        Frame& panel = MakeDungeonWindow("A key is used only when you win");
        Frame& choice = AddFrame(panel, upperRow, frames::panel, theme::card);
        choice.GetObject().name = "Level";
        difficultyText =
            &AddLabel(choice, {Stretch(180, 180), Top(44, 72)}, "", {60, theme::text}, Align::Center);
        progressText = &AddLabel(choice, {Stretch(180, 180), Top(122, 44)}, "", theme::detail, Align::Center);
        previousDifficultyButton = &AddArrow(choice, "Previous", Left(30, arrowSize), "icons/page_left", -1);
        nextDifficultyButton = &AddArrow(choice, "Next", Right(30, arrowSize), "icons/page_right", 1);
        Frame& locked =
            AddFrame(choice, {Right(30, arrowSize), Middle(arrowSize)}, frames::button, theme::disabled);
        AddImage(locked, {Middle(70), Middle(70, -5)}, "icons/lock");
        nextDifficultyButtonLocked = &locked.GetObject();
        rewardText = &AddValueRow(panel, lowerRow, "Reward");
    }

    Button& AddArrow(Frame& choice, const std::string& name, Span across, const std::string& icon, int step) {
        Button& arrow = AddButton(choice, name, {across, Middle(arrowSize)}, theme::action);
        AddImage(arrow, {Middle(76), Middle(76, -5)}, icon);
        arrow.OnClick.Add(*this, [this, step] { ChangeDifficulty(step); });
        return arrow;
    }

    void ChangeDifficulty(int step) {
        if (IsChangingGameMode()) return;
        DungeonInstance& record = GetDungeonInstance(*dungeon);
        record.SelectLevel(record.GetSelectedLevel() + step);
        PlayOneShotUI(levelSound);
        Swell(difficultyText->GetObject());
        Swell(rewardText->GetObject());
        RefreshSoon();
    }

    void Refresh() override {
        DungeonPopupGUI::Refresh();
        const auto& levels = static_cast<const LevelDungeonSO&>(*dungeon);
        const DungeonInstance& record = GetDungeonInstance(*dungeon);
        const int level = record.GetSelectedLevel();
        difficultyText->text = fmt::format("LEVEL {}", level + 1);
        progressText->text = level < record.GetRecord() ? "<sprite=icons/check> <color=#9DF06A>Cleared"
                             : level + 1 == levels.CountLevels()
                                 ? "The last one"
                                 : fmt::format("Win to open level {}", level + 2);
        previousDifficultyButton->GetObject().SetActive(level > 0);
        nextDifficultyButton->GetObject().SetActive(level < record.GetHighestOpenLevel());
        nextDifficultyButtonLocked->SetActive(level == record.GetHighestOpenLevel());
        rewardText->text =
            WithIcon(dungeon->rewardCurrencySO->resourceIcon, GetLevelReward(levels, level).ToString());
    }

    Button *previousDifficultyButton = nullptr, *nextDifficultyButton = nullptr;
    Object* nextDifficultyButtonLocked = nullptr;
    Label *difficultyText = nullptr, *progressText = nullptr, *rewardText = nullptr;
};

class ZombieKingDungeonPopupGUI : public DungeonPopupGUI {
    void Build() override {
        Frame& panel = MakeDungeonWindow("Every round that you reach brings more and better cards");
        bestRound = &AddValueTile(panel, {Left(32, 440), upperRow.down}, "Best round");
        bestDamage = &AddValueTile(panel, {Right(32, 440), upperRow.down}, "Best damage");
        AddValueRow(panel, lowerRow, "Reward").text = WithIcon(dungeon->tarselRudoreTypeSprite, "Cards");
    }

    void Refresh() override {
        DungeonPopupGUI::Refresh();
        const DungeonInstance& record = GetDungeonInstance(*dungeon);
        bestRound->text = WithIcon("icons/crown", PlainText(record.record));
        bestDamage->text = WithIcon("icons/boom", PlainText(record.selectedRecord));
    }

    Label *bestRound = nullptr, *bestDamage = nullptr;
};

const RegisteredWindow<LevelDungeonPopupGUI> bossRushWindow("Boss Rush"), goldRushWindow("Gold Rush");
const RegisteredWindow<ZombieKingDungeonPopupGUI> zombieKingWindow("Zombie King");

}  // namespace
