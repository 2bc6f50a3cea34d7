// The window "Leaderboard". Its subject chooses a pair of boards, which it shows as two tabs.

#include <fmt/format.h>

#include <algorithm>

#include "characters/hero_pieces.h"
#include "engine/color_text.h"
#include "engine/objects/tween.h"
#include "framework/number_text.h"
#include "liveops/leaderboards/leaderboards.h"
#include "liveops/leaderboards/leaderboards_updater_manager.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "rewards/reward_pieces.h"
#include "visuals/player_ui_avatar.h"
#include "widgets/celebration.h"
#include "widgets/choice_bar.h"
#include "widgets/simple_panel.h"
#include "widgets/timer_object.h"

namespace {

constexpr float rowHeight = 112, ownRowRoom = 146;
constexpr float listTop = 186, listTopBelowTimer = 258;
constexpr int medals = 3;
constexpr Color medalRowColors[medals] = {Color::Hex(0xC98F24), Color::Hex(0x7F8BB8), Color::Hex(0xA8643C)};
constexpr Color ownRowColor = Color::Hex(0x3D8AD8);

struct BoardTab {
    Leaderboard board;
    const char *label, *icon;
    const char* unit = "";
    bool isWeekly = false;
};
struct BoardPair {
    std::string_view subject;
    BoardTab tabs[2];
};
constexpr BoardPair pairs[] = {
    {"",
     {{Leaderboard::Progression, "Max Progression", "icons/flag"},
      {Leaderboard::Power, "Total Power", "icons/swords"}}},
    {"Mine",
     {{Leaderboard::Mine, "All time", "icons/crown", " m"},
      {Leaderboard::WeeklyMine, "Weekly", "icons/calendar", " tiles", true}}},
    {"Special Ops",
     {{Leaderboard::Population, "All time", "icons/crown", " survivors"},
      {Leaderboard::WeeklyPopulation, "Weekly", "icons/calendar", " survivors", true}}},
    {"World Boss",
     {{Leaderboard::WorldBossRecordDmg, "Max Damage", "icons/boom"},
      {Leaderboard::WorldBossScore, "Max Score", "icons/star", "", true}}},
};

std::string MedalOf(int position) { return fmt::format("icons/medal_{}", position); }

std::string WritePosition(const std::string& stagesBefore) {
    int value = 0;
    ReadInt(stagesBefore, value);
    const int rounds = value / stagesPerRound;
    for (const GlobalLevelDifficultySO* difficulty : AllAssets<GlobalLevelDifficultySO>()) {
        if (difficulty->difficultyTier != rounds / roundsPerDifficulty + 1) continue;
        return fmt::format("<color={}> {}</color> {}-{}", WriteColor(difficulty->difficultyColor),
                           difficulty->difficultyName, rounds % roundsPerDifficulty + 1,
                           value % stagesPerRound + 1);
    }
    return {};
}

// Cleans other players' names like the player's own, and shows any mark-up in them as plain text.
std::string WriteName(const std::string& name) {
    PlayerProfileInstance stranger;
    stranger.SetName(name);
    return PlainText(stranger.GetName());
}

// "12 survivors", but "1 survivor".
std::string WriteAmount(const std::string& value, std::string unit) {
    if (value == "1" && unit.ends_with('s')) unit.pop_back();
    return value + unit;
}

void FurnishRow(Object& row, const RankedUser& user, const BoardTab& tab) {
    if (user.IsCurrentUser) row.name = "Own row";
    const bool hasMedal = user.Position <= medals;
    const Color color = user.IsCurrentUser ? ownRowColor
                        : hasMedal         ? medalRowColors[user.Position - 1]
                                           : theme::card;
    AddFrame(row, Fill(), frames::panel, color, 0.72f);
    if (user.IsCurrentUser) AddFrame(row, Fill(), frames::ring, theme::number, 0.72f);

    if (hasMedal) AddImage(row, {Left(10, 108), Middle(108, -2)}, MedalOf(user.Position));
    AddLabel(row, {Left(16, 96), Middle(48, hasMedal ? 16 : 0)}, std::to_string(user.Position),
             {42, theme::text}, Align::Center);

    const Place portrait = {Left(124, 92), Middle(92)};
    if (const auto* hero = FindAsset<CharacterUnitSO>(user.Pfp)) {
        AddHeroHead(AddTile(row, portrait, FindGroundColor(*hero->roleCharacter), "").frame, Fill(7))
            .Show(*hero);
    } else {
        AddTile(row, portrait, theme::selected, "icons/helmet");
    }
    AddLabel(row, {Stretch(236, 380), Middle(50)}, WriteName(user.Username), {38, theme::text});
    const bool isPosition = tab.board == Leaderboard::Progression;
    Frame& score = AddFrame(row, {Right(18, 346), Middle(72)}, frames::disc, theme::deepWell.WithAlpha(0.6f));
    AddLabel(score, {Stretch(20, 20), Stretch()},
             isPosition ? WritePosition(user.Value) : WriteAmount(user.Value, tab.unit),
             {34, isPosition ? theme::text : theme::number}, Align::Center);
}

class LeaderboardsGUI : public ISimplePanel {
    void Build() override {
        Frame& panel = MakeWindow("Leaderboard", {1032, 1600}, "icons/trophy");
        darkness = Darkness::Strong;
        tabs = &AddBox(panel, {Stretch(22, 22), Top(74, 96)}, "Tabs").GetObject();

        weekly = &AddBox(panel, {Stretch(26, 26), Top(178, 72)}, "Weekly").GetObject();
        weeklyTimer = &AddTimer(AddClockPill(*weekly, Center(420, 54)), "Week ends in ");
        Button& info = AddButton(*weekly, "Info", {Right(0, 88), Stretch()}, theme::action);
        AddImage(info, {Middle(46), Middle(46, -3)}, "icons/info");

        room = &AddBox(panel, Fill(), "Board");
        units = &AddRowList(*room, Fill(), rowHeight,
                            [this](Object& row, int index) { FurnishRow(row, rows[index], GetTab()); });
        noRows =
            &AddParagraph(*room, Center(700, 200), "Nobody is on this board yet.", theme::detail).GetObject();
        foot = &AddBox(panel, {Stretch(26, 26), Bottom(26, rowHeight + 8)}, "Foot").GetObject();

        info.OnClick.Add(*this, [] { OpenScreen("Weekly medals"); });
        Follow(LeaderboardsUpdaterManager::OnBoardChanged());
    }

    void Opened() override {
        const BoardPair* named = std::ranges::find(pairs, subject, &BoardPair::subject);
        pair = named != std::end(pairs) ? named : pairs;
        BuildTabs();
        weeklyTimer->SetGoalTimeAtWeeklyReset();
        ShowFromTheTop();
    }

    void BuildTabs() {
        DestroyChildren(*tabs);
        ChoiceBar& bar = AddChoiceBar(*tabs, Fill());
        for (const BoardTab& tab : pair->tabs) bar.AddChoice(tab.label, tab.icon);
        bar.Choose(chosenTab);
        bar.OnChosen.Add(*this, [this](int index) {
            chosenTab = index;
            ShowFromTheTop();
        });
    }

    void ShowFromTheTop() {
        units->GetObject().GetInParents<ScrollView>()->SetNormalizedPosition(1);
        tween::Kill(*room);
        room->alpha = 0;
        tween::To(*room, &Box::alpha, 1.0f, 0.2f);
        Refresh();
    }

    void Refresh() override {
        Shared<LeaderboardsSO>().UpdateRealTimeUserValues();
        rows = Shared<LeaderboardsSO>().GetRows(GetTab().board);
        units->SetCount(std::min(static_cast<int>(rows.size()), shownLeaderboardRows));
        units->Update();  // fills the rows now, or they would be missing for a frame
        noRows->SetActive(rows.empty());
        weekly->SetActive(GetTab().isWeekly);

        DestroyChildren(*foot);
        const auto own = std::ranges::find(rows, true, &RankedUser::IsCurrentUser);
        const bool isBelow = own != rows.end() && own - rows.begin() >= shownLeaderboardRows;
        if (isBelow) FurnishRow(AddBox(*foot, Fill()).GetObject(), *own, GetTab());
        room->SetPlace({Stretch(26, 26), Stretch(GetTab().isWeekly ? listTopBelowTimer : listTop,
                                                 isBelow ? 14 + ownRowRoom : 26)});
    }

    const BoardTab& GetTab() const { return pair->tabs[chosenTab]; }

    const BoardPair* pair = pairs;
    std::vector<RankedUser> rows;  // a copy: the board may change before all rows are built
    int chosenTab = 0;
    TimerObject* weeklyTimer = nullptr;
    Box* room = nullptr;
    RowList* units = nullptr;
    Object *tabs = nullptr, *weekly = nullptr, *noRows = nullptr, *foot = nullptr;
};
const RegisteredWindow<LeaderboardsGUI> leaderboardWindow("Leaderboard");

class RankRewardWindow : public ISimplePanel {
    void Build() override {
        Frame& panel = MakeWindow("Weekly medals", {900, 720}, "icons/trophy");
        darkness = Darkness::Strong;
        struct Step {
            int position;
            float shift, height;
        };
        AddGlow(panel, {Middle(520), Top(-20, 520)}, theme::number.WithAlpha(0.3f));
        Box& podium = AddBox(panel, {Stretch(), Top(80, 370)}, "Podium");
        for (const auto [position, shift, height] : {Step{2, -230, 130}, Step{3, 230, 96}, Step{1, 0, 180}}) {
            Frame& step = AddFrame(podium, {Middle(224, shift), Bottom(0, height)}, frames::panel,
                                   medalRowColors[position - 1], 0.72f);
            AddLabel(step, Fill(), std::to_string(position), {64, theme::text}, Align::Center);
            AddImage(step, {Middle(170), Top(-178, 170)}, MedalOf(position));
        }
        AddParagraph(panel, {Stretch(60, 60), Stretch(470, 40)},
                     "The week's top three wear a medal.\nEvery Monday, everyone starts again from zero.",
                     {34, theme::softText});
    }
};
const RegisteredWindow<RankRewardWindow> rankRewardWindow("Weekly medals");

}  // namespace
