// The boss rush: beat one boss after another, each with a little more life, before the time is up.

#include <fmt/format.h>

#include <algorithm>

#include "battle/spawn_manager.h"
#include "cards/prize_window.h"
#include "engine/content/named_asset.h"
#include "framework/game_speed.h"
#include "modes/dungeons/dungeon_home_gui.h"
#include "modes/dungeons/dungeon_pieces.h"
#include "modes/dungeons/dungeon_run.h"
#include "modes/dungeons/dungeon_scenes.h"
#include "startup/server/client_server_connection.h"
#include "visuals/figure_templates.h"
#include "widgets/equal_part.h"
#include "widgets/live_view.h"
#include "widgets/sounds.h"

namespace {

constexpr float secondsToPrize = 1.6f;  // time for the last boss to fly off and burst
constexpr float defeatSeconds = 1.25f;

const NamedAsset<BossRushDungeonSO> bossRush("boss_rush");
const Sound gongSound("arena_gong");

int CountBosses() { return static_cast<int>(bossRush->modularBossList.size()); }

class DungeonBossRushManager : public LevelDungeonRun {
public:
    DungeonBossRushManager() : LevelDungeonRun(*bossRush) {}

    int bossesDefeated = 0;

private:
    Routine StartSequence() override {
        Singleton<SpawnManager>::get()->OnDungeonBossDefeated.Add(*this, &DungeonBossRushManager::CountBoss);
        StartTimer();
        for (int boss = 0; boss < CountBosses(); ++boss) {
            co_await Until([this, boss] { return bossesDefeated == boss; });
            PlayOneShotMiddle(gongSound);
            Singleton<SpawnManager>::get()->CallSpawnBossRushBoss(*bossRush->modularBossList[boss],
                                                                  bossRush->bossATKAmounts[level],
                                                                  bossRush->GetBossLife(level, boss));
        }
    }

    void CountBoss() {
        if (!IsFighting()) return;
        ++bossesDefeated;
        OnChanged.Raise();
        if (bossesDefeated == CountBosses()) Win(secondsToPrize);
    }

    Routine FetchReward() override {
        return ClientServerConnection::GetBossRushRewardData(std::to_string(level + 1), [this](int gems) {
            if (gems >= 0) bossRush->bossGemAmounts[level].value = static_cast<float>(gems);
        });
    }

    Routine PlayerDeadTransitionSequence() override {
        Singleton<TarselTimeStopper>::get()->StopGameMotion();
        co_await Seconds(defeatSeconds);
    }
};

// --- Its screen: a poster of all bosses, on which the beaten ones are crossed out ---

constexpr int columns = 5;
constexpr float faceSize = 130;
constexpr Place billPlace = {Stretch(), Stretch(100, 180)};
constexpr Color unlit = Color::Hex(0x77729C), beaten = Color::Hex(0x4A4668);

class DungeonBossRushGUI : public LiveView {
public:
    explicit DungeonBossRushGUI(DungeonBossRushManager& run) : run(run) {}

private:
    struct Portrait {
        Frame* frame;
        InterfaceFigure* face;
        Object *rim, *cross;
    };

    void Build() override {
        AddLabel(*this, At(12, 0, 600, 84), WithIcon("icons/skull", "Bosses beaten"), {44, theme::text});
        dungeonProgressionText =
            &AddLabel(*this, {Right(12, 200), Top(0, 84)}, "", {64, theme::number}, Align::Right);
        BuildBill();
        AddValueRow(*this, {Stretch(), Bottom(0, 160)}, "Reward").text =
            WithIcon(bossRush->rewardCurrencySO->resourceIcon, run.GetReward().ToString());
        Follow(run.OnChanged);
    }

    void BuildBill() {
        Box& bill = AddBox(*this, billPlace, "Bill");
        const float size = faceSize * std::min(GetDungeonPictureScale(), 1.3f);
        const int count = CountBosses(), rows = (count + columns - 1) / columns;
        for (int i = 0; i < count; ++i) {
            const Place place = {EqualPart(i % columns, columns, theme::gap),
                                 EqualPart(i / columns, rows, theme::gap)};
            AddPortrait(AddFrame(bill, place, frames::panel, theme::well, 0.7f),
                        *bossRush->modularBossList[i], size);
        }
    }

    void AddPortrait(Frame& frame, const EnemyUnitModelSO& boss, float size) {
        Box& window = AddBox(frame, Fill(9), "Face");
        window.clips = true;
        InterfaceFigure& face =
            AddZombiePicture(AddBox(window, {Middle(size, 8), Middle(size, 12)}).GetObject(),
                             *boss.ModularSkinSO.front(), InterfaceFigure::View::Head);
        face.size = 0.8f;
        Frame& rim = AddFrame(frame, Fill(-3), frames::ring, theme::number, 0.7f);
        AddLabel(frame, At(18, 12, 70, 44), std::to_string(portraits.size() + 1), {34, theme::text});
        Image& cross = AddImage(frame, Center(faceSize, faceSize), "icons/cross", theme::danger);
        cross.GetObject().SetActive(false);
        portraits.push_back({&frame, &face, &rim.GetObject(), &cross.GetObject()});
    }

    void Refresh() override {
        dungeonProgressionText->text = fmt::format("{}/{}", run.bossesDefeated, portraits.size());
        for (int i = 0; i < static_cast<int>(portraits.size()); ++i) {
            const Portrait& portrait = portraits[i];
            const bool isBeaten = i < run.bossesDefeated, isUp = i == run.bossesDefeated;
            portrait.frame->color = isUp ? bossRush->color : isBeaten ? theme::deepWell : theme::card;
            portrait.face->color = isUp ? Color() : isBeaten ? beaten : unlit;
            portrait.rim->SetActive(isUp);
            if (isUp) Swell(portrait.frame->GetObject());
            if (!isBeaten || portrait.cross->IsActiveItself()) continue;
            portrait.cross->SetActive(true);
            Swell(*portrait.cross, 1.2f);
            Swell(dungeonProgressionText->GetObject(), 0.3f);
        }
    }

    DungeonBossRushManager& run;
    Label* dungeonProgressionText = nullptr;
    std::vector<Portrait> portraits;
};

}  // namespace

void BuildBossRush() {
    auto& run = Create("Boss rush manager", nullptr).Add<DungeonBossRushManager>();
    AddDungeonHomeGUI(run, fmt::format("{} {}", bossRush->dungeonName, run.level + 1))
        .GetObject()
        .Add<DungeonBossRushGUI>(run);
}
