// The gold rush: a thief drives off with the gold, and the soldier has to destroy his truck in time.

#include <fmt/format.h>

#include <cmath>

#include "battle/map/dynamic_map_action.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "engine/content/named_asset.h"
#include "engine/interface/particle_image.h"
#include "engine/sound/audio_channel.h"
#include "modes/boss_plate.h"
#include "modes/dungeons/dungeon_home_gui.h"
#include "modes/dungeons/dungeon_run.h"
#include "modes/dungeons/dungeon_scenes.h"
#include "startup/server/client_server_connection.h"
#include "visuals/player_animation_executor.h"
#include "widgets/audio_manager.h"
#include "widgets/live_view.h"
#include "widgets/main_screen_places.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

constexpr float secondsToThief = 1, lootSeconds = 0.1f;
constexpr float secondsToPrize = 2, escapeSeconds = 3;

const NamedAsset<GoldRushDungeonSO> goldRush("gold_rush");
const Sound carLoop("buggy_loop"), explosionSound("bomb_blast"), coinSound("coin");

class DungeonGoldRushManager : public LevelDungeonRun {
public:
    DungeonGoldRushManager() : LevelDungeonRun(*goldRush) {}

    Ref<EnemyController> bossController;
    // 0 to 1: the share of his life that the thief has lost. This is only shown; a win pays everything.
    float lootedShare = 0;

private:
    Routine StartSequence() override {
        engineLoop = &GetObject().Add<AudioChannel>();
        engineLoop->loop = true;
        Singleton<AudioManager>::get()->PlayLoop(*engineLoop, carLoop);
        PlayerBattleManager::GetSoldier()->PlayerAnimationExecutor->IsRunningShooting = true;
        auto& map = *Singleton<DynamicMapAction>::get();
        map.isEnemyRunningAway = true;
        StartTimer();
        co_await Seconds(secondsToThief);

        auto& spawner = *Singleton<SpawnManager>::get();
        spawner.OnDungeonBossDefeated.Add(*this, &DungeonGoldRushManager::StopThief);
        bossController =
            spawner.CallSpawnGoldRushBoss(*goldRush->modularBoss, goldRush->bossLifeAmounts[level]);
        OnChanged.Raise();
        while (bossController) {
            const StatisticInstance& life = bossController->healthInstance;
            SetLoot(1 - static_cast<float>((life.CurrentValue / life.RealValue).ToDouble()));
            co_await Seconds(lootSeconds);
        }
    }

    void SetLoot(float share) {
        if (share <= lootedShare) return;
        lootedShare = share;
        OnChanged.Raise();
    }

    void StopThief() {
        if (!IsFighting()) return;
        SetLoot(1);
        engineLoop->Stop();
        PlayOneShotMiddle(explosionSound);
        Win(secondsToPrize);
    }

    Routine FetchReward() override {
        return ClientServerConnection::GetGoldRushRewardData(
            std::to_string(level + 1), [this](IdleNumber gold) {
                if (gold.value >= 0) goldRush->bossGoldAmounts[level] = IdleNumber::NormalizeNumber(gold);
            });
    }

    // Lets the thief drive away, while the road keeps moving.
    Routine PlayerDeadTransitionSequence() override {
        if (bossController) bossController->StartRunawaySequence();
        Singleton<AudioManager>::get()->StopLoop(*engineLoop);
        co_await Seconds(escapeSeconds);
    }

    AudioChannel* engineLoop = nullptr;
};

// --- Its screen, where the gold that falls off the truck piles up ---

constexpr Vec2 hoardSize = {960, 380};
constexpr float shelvesHeight = 220, textHeight = 180;
constexpr float doorInFloor = 140, doorRise = 670;  // the door is higher on a tall screen
constexpr float hoardRiseSeconds = 0.35f, hoardAtFirst = 0.3f;

class DungeonGoldRushGUI : public LiveView {
public:
    explicit DungeonGoldRushGUI(DungeonGoldRushManager& run) : run(run) {}

private:
    void Build() override {
        plate =
            &AddBossPlate(*this, {Stretch(), Top(0, BossPlate::height)}, *goldRush->modularBoss, "The Thief");
        Frame& vault =
            AddFrame(*this, {Stretch(), Stretch(BossPlate::height + 16, 0)}, frames::panel, theme::deepWell);
        Box& inside = AddBox(vault, Fill(12), "Vault");
        inside.clips = true;
        BuildVault(inside);
        coins = &AddBox(inside, {Middle(10), Bottom(260, 10)}, "Coins").GetObject().Add<ParticleImage>();
        coins->picture = "icons/coin";
        coins->size = {64, 64};
        coins->burst = 3;
        coins->speed = 520;
        coins->gravity = 1500;
        coins->seconds = 0.7f;

        Box& loot = AddBox(vault, {Stretch(30, 30), Top(26, 142)}, "Loot");
        progressionUI = &loot.GetObject();
        dungeonProgressionText =
            &AddLabel(loot, {Stretch(), Top(0, 100)}, "", {88, theme::number}, Align::Center);
        AddLabel(loot, {Stretch(), Bottom(0, 44)},
                 fmt::format("Only yours if you stop him: {}", run.GetReward().ToString()), theme::detail,
                 Align::Center);
        Follow(run.OnChanged);
        OnScreensChanged().Add(*this, [this] {
            if (IsScreenOpen("Rewards obtained")) HideProgressionUI();
        });
    }

    // Adds the door behind the hoard, and shelves up the whole wall.
    void BuildVault(Box& inside) {
        const float scale = GetDungeonPictureScale();
        const Vec2 size = hoardSize * scale;
        AddImage(inside, {Middle(size.x), Bottom((scale - 1) * doorRise - doorInFloor, size.y)},
                 "dungeons/vault_door");
        const float wall = GetScreenSize().y - belowSkills - BossPlate::height - textHeight;
        for (float foot = 0; foot + hoardSize.y < wall; foot += shelvesHeight)
            AddImage(inside, {Middle(hoardSize.x), Bottom(foot, hoardSize.y)}, "dungeons/vault");
        glow = &AddImage(inside, {Middle(1300), Bottom(-340, 720)}, "dungeons/glow", Color().WithAlpha(0));
        hoard = &AddImage(AddBox(inside, {Middle(size.x), Bottom(0, size.y)}), Fill(), "dungeons/hoard")
                     .GetObject();
    }

    // Hides the looted gold, because the rewards window shows what the player really gets, which may differ.
    void HideProgressionUI() { progressionUI->SetActive(false); }

    void Refresh() override {
        plate->boss = run.bossController.Get();
        const IdleNumber looted = run.GetReward().amountIdleNumber * Big(run.lootedShare);
        dungeonProgressionText->text = "<sprite=0> " + (looted.value > 0 ? looted.ToWhole().ToString() : "0");
        glow->color = Color().WithAlpha(0.25f + 0.75f * run.lootedShare);
        const float depth =
            hoardSize.y * GetDungeonPictureScale() * (1 - hoardAtFirst) * (1 - std::sqrt(run.lootedShare));
        tween::Kill(*hoard);
        if (run.lootedShare <= 0) {
            hoard->position.y = depth;  // without a tween: it would start with a full vault
            return;
        }
        tween::MoveLocalY(*hoard, depth, hoardRiseSeconds);
        coins->Play();
        StartRoutine(RingCoins(PlayOneShotLow, coinSound));
    }

    DungeonGoldRushManager& run;
    BossPlate* plate = nullptr;
    Image* glow = nullptr;
    Object *hoard = nullptr, *progressionUI = nullptr;
    ParticleImage* coins = nullptr;
    Label* dungeonProgressionText = nullptr;
};

}  // namespace

void BuildGoldRush() {
    auto& run = Create("Gold rush manager", nullptr).Add<DungeonGoldRushManager>();
    AddDungeonHomeGUI(run, fmt::format("{} {}", goldRush->dungeonName, run.level + 1))
        .GetObject()
        .Add<DungeonGoldRushGUI>(run);
}
