// The zombie king gets up again and again, stronger each time. The player gets cards for the round that he
// reaches.

#include <algorithm>
#include <cmath>

#include "battle/battle_events.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "cards/prize_window.h"
#include "engine/clock.h"
#include "engine/content/named_asset.h"
#include "framework/game_speed.h"
#include "modes/boss_plate.h"
#include "modes/dungeons/dungeon_home_gui.h"
#include "modes/dungeons/dungeon_pieces.h"
#include "modes/dungeons/dungeon_rewards.h"
#include "modes/dungeons/dungeon_run.h"
#include "modes/dungeons/dungeon_scenes.h"
#include "modes/dungeons/zombie_king_dungeon_reward_gui.h"
#include "startup/saving/persistency_manager.h"
#include "widgets/live_view.h"

namespace {

constexpr float secondsToKing = 0.3f, secondsToPrize = 2.2f;
constexpr float growthPerRound = 0.015f, mostGrowth = 0.25f;  // as shares of the king's size
constexpr Vec3 numbersPlace = {2.3f, 1.9f};                   // behind the king, to keep his face visible

const NamedAsset<ZombieKingDungeonSO> zombieKing("zombie_king");

class DungeonZombieKingManager : public DungeonRun {
public:
    DungeonZombieKingManager() : DungeonRun(*zombieKing) {}

    Ref<EnemyController> king;
    int round = 1;  // one more than the number of times he was beaten

    IdleNumber GetDamage() const { return king ? king->totalDamageTaken : IdleNumber(); }

private:
    Routine StartSequence() override {
        co_await Seconds(secondsToKing);
        auto& spawner = *Singleton<SpawnManager>::get();
        spawner.CallSpawnZombieKing(*zombieKing->zombieKingEnemy);
        king = spawner.currentSpawnedEnemies.front()->As<EnemyController>();
        Crown();
        StartTimer();
        OnChanged.Raise();
    }

    void Crown() {
        StatisticInstance &life = king->healthInstance, &attack = king->atkInstance;
        life.RealValue = life.CurrentValue = life.CurrentValue * zombieKing->lifeMultiplierBase;
        attack.RealValue = attack.CurrentValue = attack.CurrentValue * zombieKing->atkMultiplierBase;
        king->hasInfiniteHealth = true;
        king->infiniteLifeFactor = zombieKing->infiniteLifeFactor;
        king->infiniteAtkFactor = zombieKing->infiniteAtkFactor;
        king->textDamagePosition->position = numbersPlace;
        king->HideHealthBar();
        king->healthBar = nullptr;  // his life is shown below the fight
        king->OnBattleUnitInfiniteHealthDefeated.Add(*this, &DungeonZombieKingManager::CountDefeat);
    }

    void CountDefeat(IdleNumber /*totalDamage*/, int timesDefeated) {
        if (!IsFighting()) return;
        round = timesDefeated + 1;
        const float growth = std::min(growthPerRound * static_cast<float>(timesDefeated), mostGrowth);
        tween::Scale(king->GetObject(), zombieKing->zombieKingEnemy->bossExtraSizeValue * (1 + growth), 0.25f)
            .SetEase(Ease::OutBack);
        OnChanged.Raise();
    }

    // In this dungeon, the run pays the same whether the soldier dies or the time runs out.
    void EndFight() override {
        Earn();
        DungeonInstance& best = GetDungeonInstance(*zombieKing);
        Report("COMPLETE", best.GetRecord());
        const bool isRecord = WriteRecords(best);
        SubstractKey();
        OweKingsCards(round);
        ForceSaveAll();
        StartRoutine(GetRewards({round, GetDamage(), isRecord, best.GetRecord(), best.selectedRecord, {}}));
    }

    // Returns whether a record was broken.
    bool WriteRecords(DungeonInstance& best) const {
        IdleNumber bestDamage;
        bestDamage.ReadText(best.selectedRecord);
        const std::string damageText = GetDamage().ToString();
        const bool isBestRound = round > best.GetRecord();
        const bool isBestDamage = IdleNumber::TransformStringToIdleNumber(damageText) > bestDamage;
        if (isBestRound) best.record = std::to_string(round);
        if (isBestDamage) best.selectedRecord = damageText;
        return isBestRound || isBestDamage;
    }

    Routine GetRewards(KingsResult result) {
        const double prizeAt = Now().realTime + secondsToPrize;
        co_await Frames(1);  // lets the blow that ended the fight finish
        Singleton<TarselTimeStopper>::get()->StopGameMotion();
        PlayerBattleManager::GetSoldier()->WeaponBehaviourExecutor->StopExecutor();
        OnSkillsReset().Raise(Cooldowns::Reset);
        co_await PayKingsCards(*zombieKing, result.round,
                               [&result](const Cards& cards) { result.cards = cards; });
        co_await WaitForPrize(prizeAt);
        ShowKingsResult(result).OnStartHideEvent.Add(*this, [this] { Exit(); });
    }
};

// --- Its screen ---

class DungeonZombieKingGUI : public LiveView {
public:
    explicit DungeonZombieKingGUI(DungeonZombieKingManager& run) : run(run) {}

    void Update() override { damageText->text = WithIcon("icons/boom", run.GetDamage().ToString()); }

private:
    void Build() override {
        plate = &AddBossPlate(*this, {Stretch(), Top(0, BossPlate::height)}, *zombieKing->zombieKingEnemy,
                              zombieKing->dungeonName);
        Frame& banner = AddFrame(*this, {Stretch(), Stretch(BossPlate::height + 16, 206)}, frames::panel,
                                 theme::deepWell);
        Box& inside = AddBox(banner, Fill(12), "Round");
        inside.clips = true;
        Box& picture = AddBox(inside, Fill());
        picture.zoom = GetDungeonPictureScale();
        AddImage(picture, Center(2000, 800), "dungeons/glow", Color::Hex(0x7CFFE0));
        AddImage(picture, Center(900, 320), "dungeons/wreath");
        AddLabel(picture, {Middle(400), Middle(60, -114)}, "ROUND", {44, theme::softText}, Align::Center);
        bossKillCounter =
            &AddLabel(picture, {Middle(360), Middle(214, 27)}, "", {190, theme::number}, Align::Center);

        const DungeonInstance& best = GetDungeonInstance(*zombieKing);
        damageText = &AddValueTile(*this, {Left(0, 492), Bottom(0, 190)}, "Damage");
        AddValueTile(*this, {Right(0, 492), Bottom(0, 190)}, "Best round").text =
            WithIcon("icons/crown", std::to_string(best.GetRecord()));
        Follow(run.OnChanged);
    }

    void Refresh() override {
        plate->boss = run.king.Get();
        bossKillCounter->text = std::to_string(run.round);
        if (std::exchange(shownRound, run.round) == run.round) return;
        Swell(bossKillCounter->GetObject(), 0.6f);
        plate->ShowRefill();
    }

    DungeonZombieKingManager& run;
    BossPlate* plate = nullptr;
    Label *bossKillCounter = nullptr, *damageText = nullptr;
    int shownRound = 1;
};

}  // namespace

void BuildZombieKing() {
    auto& run = Create("Zombie king manager", nullptr).Add<DungeonZombieKingManager>();
    AddDungeonHomeGUI(run, zombieKing->dungeonName).GetObject().Add<DungeonZombieKingGUI>(run);
}
