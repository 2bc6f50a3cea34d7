#include "battle/battlefield.h"

#include "battle/campaign/boss_transition_ui.h"
#include "battle/campaign/boss_transition_ui_v2.h"
#include "battle/campaign/current_level_notification.h"
#include "battle/campaign/defeat_messages_manager.h"
#include "battle/campaign/global_level_manager.h"
#include "battle/campaign/global_level_timeline_manager.h"
#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "battle/campaign/save_after_stage.h"
#include "battle/campaign/victory_vfx.h"
#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "battle/map/dynamic_map_action.h"
#include "battle/map/dynamic_map_layer.h"
#include "battle/map/dynamic_map_manager.h"
#include "battle/map/fade_system.h"
#include "battle/map/weather.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/companions_manager.h"
#include "battle/units/player_battle_manager.h"
#include "battle/units/player_movement_manager.h"
#include "battle/units/player_vfx_manager.h"
#include "battle/units/unit_prefabs.h"
#include "battle/weapons/tap_attack_input_manager.h"
#include "engine/drawing/particle_system.h"
#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "engine/sound/audio_clip.h"
#include "records/characters/companions.h"
#include "records/player/unlocking.h"
#include "startup/services/outside_services.h"
#include "widgets/canvas_order.h"
#include "widgets/sound_actions.h"

namespace {

// World units. Beside the soldier, with whom they walk.
constexpr Vec3 companionPlaces[] = {
    {-1.45f, -1.05f, 0}, {-1.6f, 1.1f, 0}, {1.2f, -1.1f, 0}, {-3.05f, -0.8f, 0}, {-3.1f, 1.25f, 0}};

constexpr float laneX = fightEdge;
constexpr float laneHeights[] = {1.15f, 0.4f, -0.35f, -1.1f};
constexpr float closestNeighbours = 1.1f, farthestNeighbours = 2;
constexpr Vec3 bossPlace = {fightEdge + 1, -0.1f, 0};

constexpr float attackLine = 6.7f;  // at the edge of a phone's screen; an enemy left of it can be shot,
constexpr float haltLine = 7.1f;    // keeps the battlefield still once it has halted,
constexpr float caneLine = -1.2f;   // and is in reach of the cane

// --- The street ---

constexpr float kerbHeight = -1.25f;  // only its edge looks in from below

struct LayerPlace {
    const char* settings;
    int order;
    float height = streetHeight;
};
// The ground comes first: what is put on the battlefield scrolls with it.
constexpr LayerPlace layers[] = {
    {"ground", draw_order::ground}, {"near", draw_order::sky + 30}, {"mid", draw_order::sky + 20},
    {"far", draw_order::sky + 10},  {"sky", draw_order::sky},       {"front", draw_order::front, kerbHeight},
};

void AddMap(Object& map) {
    auto& builder = map.Add<DynamicMapManager>();
    for (const LayerPlace& place : layers) {
        Object& object = Create(place.settings, &map, [&](Object& object) {
            auto& layer = object.Add<DynamicMapLayer>();
            layer.DynamicMapLayerSO = FindAsset<LayerSO>(place.settings);
            layer.order = place.order;
            object.position.y = place.height;
        });
        builder.tarselRudoreLayers.push_back(object.Get<DynamicMapLayer>());
    }
    Create("Weather", &map, [](Object& weather) { weather.Add<Weather>(); });
}

FadeSystem& AddFade() {
    Object& canvas = CreateCanvas("Battlefield fade", canvas_order::fightCover);
    Image& cover = AddImage(canvas, {Stretch(), Top(0, fightHeight)}, "", theme::curtain);
    auto& group = cover.GetObject().Add<Group>();
    group.alpha = 0;
    group.blocksTouches = false;
    auto& fade = canvas.Add<FadeSystem>();
    fade.canvasGroup = group;
    return fade;
}

// --- The soldier ---

ParticleSystem& AddWind(Object& soldier, const std::string& name, float length) {
    return *Create(name, &soldier, [&](Object& object) {
                object.position = {2, 1.4f, 0};
                auto& wind = object.Add<ParticleSystem>();
                wind.picture = FindPicture("effects/tracer");
                wind.startColor = Color{}.WithAlpha(0.35f);
                wind.endColor = Color{}.WithAlpha(0);
                wind.rate = 9;
                wind.loops = true;
                wind.playsWhenShown = false;
                wind.direction = 180;
                wind.spread = 0;
                wind.speed = {14, 20};
                wind.size = {length, length * 1.4f};
                wind.lifetime = {0.25f, 0.4f};
                wind.area = {1, 2.6f};
            }).Get<ParticleSystem>();
}

void FurnishLevelUp(Object& object) {
    auto& sparks = object.Add<ParticleSystem>();
    sparks.picture = FindPicture("icons/arrow");
    sparks.burst = 4;
    sparks.direction = 90;
    sparks.spread = 20;
    sparks.speed = {2, 3.6f};
    sparks.size = {0.4f, 0.65f};
    sparks.lifetime = {0.5f, 0.8f};
    sparks.area = {2.2f, 0.6f};  // wider than he is: on his uniform nobody would see them
    sparks.order = draw_order::bullets;
    sparks.destroysItself = true;
}

void FurnishVeteranPoint(Object& object) {
    FurnishLevelUp(object);
    object.Get<ParticleSystem>()->picture = FindPicture("icons/veteran");
    object.Get<ParticleSystem>()->burst = 1;
}

PlayerVFXManager& AddSoldierEffects(Object& battle, Object& soldier) {
    auto& effects = battle.Add<PlayerVFXManager>();
    effects.playerTransform = soldier;
    effects.windShortVFX = AddWind(soldier, "Short wind", 0.8f);
    effects.windLongVFX = AddWind(soldier, "Long wind", 1.6f);
    effects.levelUpVFX = FurnishLevelUp;
    effects.veteranPointsUpVFX = FurnishVeteranPoint;
    effects.victoryVFX = CreateCanvas("Victory", canvas_order::fightDisplays, [](Object& canvas) {
                             AddBox(canvas, {Stretch(), Top(0, fightHeight)}).GetObject().Add<VictoryVFX>();
                         }).GetInChildren<VictoryVFX>();
    return effects;
}

void AddTaps(Object& battle) {
    battle.Add<TapAttackInputManager>();
    CreateCanvas("Taps", canvas_order::taps, [](Object& canvas) {
        auto& feedback = canvas.Add<TapFeedbackManager>();
        feedback.tapFeedbackParticles = Prefab("tap_feedback");
        feedback.tapFeedbackUI = canvas;
    });
}

// --- The enemies ---

void FurnishSpawner(Object& object) {
    auto& spawner = object.Add<SpawnManager>();
    Object& places = Create("Places", nullptr);
    for (float height : laneHeights) {
        spawner.spawnTracks.push_back(AddPoint(places, "Lane", {laneX, height}));
    }
    spawner.spawnOffsetMin = closestNeighbours;
    spawner.spawnOffsetMax = farthestNeighbours;
    spawner.bossPosition = spawner.bossRushPosition = AddPoint(places, "Boss", bossPlace);
    spawner.goldRushBossPosition = AddPoint(places, "Gold-rush boss", {3.6f, -0.1f});
    spawner.noTargetPosition = AddPoint(places, "No target", {2, 0});
    spawner.enemiesCanBeAttackedPosition = AddPoint(places, "Hit line", {haltLine});
    spawner.allyBulletsTransform = AddPoint(places, "Soldier's bullets", {});
    spawner.enemyBulletsTransform = AddPoint(places, "Enemies' bullets", {});
    spawner.GlobalLevelDifficultyExlusiveEnemiesAmount =
        AllAssets<GlobalLevelDifficultyExlusiveEnemiesAmountSO>();
    spawner.realGunCommon1Unlockable = FindAsset<UnlockeableSlotSO>("gun_common_1");
    spawner.gunEnemyModel = FindAsset<EnemyUnitModelSO>("gun_carrier");
    spawner.gunCommon1Prefab = Prefab("pistol");
    spawner.coinsGetAudioClip = FindAsset<AudioClip>("coin");
    spawner.OnFirstGunTaken.Add(spawner, [] {
        if (auto* social = Singleton<SocialSdkManager>::get()) social->SendCompletedTutorialEvent();
    });
}

}  // namespace

void BuildBattlefield() {
    auto* pace = FindAsset<MovementAndTimeConfigurationSO>("battle");

    Create("Camera", nullptr, FurnishFightCamera);

    Create("Battle", nullptr, [&](Object& battle) {
        Object& soldier = Create("Soldier", &battle, [](Object& soldier) {
            soldier.position = soldierPlace;
            FurnishSoldier(soldier);
        });

        PlayerVFXManager& effects = AddSoldierEffects(battle, soldier);

        auto& player = battle.Add<PlayerBattleManager>();
        player.player = soldier.Get<AllyController>();
        player.playerVFXManager = effects;
        player.defaultAttackPosition = AddPoint(battle, "Attack line", {attackLine});
        player.defaultAimPosition = AddPoint(battle, "Halt line", {haltLine});
        player.meleeAttackPosition = AddPoint(battle, "Cane line", {caneLine});

        for (const Vec3 place : companionPlaces) {
            player.companionPositions.push_back(AddPoint(soldier, "Companion", place));
        }
        battle.Add<CompanionsManager>();
        AddTaps(battle);

        auto& mover = battle.Add<PlayerMovementManager>();
        mover.movementAndTimeConfigurationSO = pace;
        mover.playerTransform = soldier;
        mover.playerVFXManager = effects;
        mover.fadeSystem = AddFade();

        Object& map = Create("Map", &battle, AddMap);
        auto& driver = battle.Add<DynamicMapAction>();
        driver.dynamicMapManager = map.Get<DynamicMapManager>();
        driver.movementAndTimeConfigurationSO = pace;
        driver.playerMovementManager = mover;
        driver.fadeSystem = mover.fadeSystem;
    });

    Create("Spawner", nullptr, FurnishSpawner);
}

namespace {

// Where the player stands in the campaign, and who comes.
void FurnishStageDisplay(Object& canvas) {
    AddBox(canvas, {Stretch(), Top(0, fightHeight)}, "New stage")
        .GetObject()
        .Add<CurrentLevelNotificationAction>();
    Box& fight = AddBox(canvas, {Stretch(), Top(0, fightHeight)}, "Fight");
    auto& banner = fight.GetObject().Add<BossTransitionUI>();
    banner.bossTransitionAudioClip = FindAsset<AudioClip>("boss_banner");
    auto& strip = AddBox(canvas, {Middle(400), Top(16, 130)}, "Timeline")
                      .GetObject()
                      .Add<GlobalLevelTimelineUIManager>();
    strip.bossTransitionUI = banner;
    auto& versus =
        AddBox(canvas, {Stretch(), Top(0, fightHeight)}, "Great boss").GetObject().Add<BossTransitionUIV2>();
    versus.bossTransitionAudioClip = banner.bossTransitionAudioClip;
    strip.greatBossTransitionUI = versus;
    canvas.Add<GlobalLevelTimelineManager>().GlobalLevelTimelineUIManager = strip;
}

}  // namespace

void BuildCampaign() {
    Create("Campaign", nullptr, [](Object& campaign) {
        campaign.Add<GlobalLevelDifficultyManager>().difficulties = AllAssets<GlobalLevelDifficultySO>();
        auto& gate = campaign.Add<LandingGameplayLimiterManager>();
        gate.landingUnlockableSlot = FindAsset<UnlockeableSlotSO>("landing");
        gate.movementAndTimeConfiguration = FindAsset<MovementAndTimeConfigurationSO>("battle");
        auto& levels = campaign.Add<GlobalLevelManager>();
        levels.normalMusic = FindAsset<AudioClip>("music_battle");
        levels.bossMusic = FindAsset<AudioClip>("music_boss");
        levels.victoryFanfare = FindAsset<AudioClip>("victory");
        levels.defeatFanfare = FindAsset<AudioClip>("defeat");
        campaign.Add<PlayMusic>().musicTrack = levels.normalMusic;
        campaign.Add<SaveAfterStage>();
    });

    CreateCanvas("Stage", canvas_order::fightDisplays, FurnishStageDisplay);

    CreateScreen("Rate the game");
    CreateScreen("Opening clouds");

    CreateCanvas("Defeat", canvas_order::defeat, [](Object& canvas) {
        auto& tips = AddBox(canvas, Fill()).GetObject().Add<DefeatMessagesUI>();
        canvas.Add<DefeatMessagesManager>().DefeatMessagesUI = tips;
    });
}

namespace {

const RegisteredScene battlefield("BattlefieldGameplay", [] {
    BuildBattlefield();
    BuildCampaign();
});

}  // namespace
