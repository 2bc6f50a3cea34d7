// The shooting range: every weapon, fired at zombies that stand still.

#include "devtools/showroom/shooting_range.h"

#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/battle_unit_controller.h"
#include "battle/units/companions_manager.h"
#include "battle/units/enemy_controller.h"
#include "battle/units/gear_manager.h"
#include "battle/units/player_battle_manager.h"
#include "battle/units/unit_prefabs.h"
#include "battle/weapons/tap_attack_input_manager.h"
#include "devtools/showroom/choice_button.h"
#include "engine/content/content.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "framework/game_speed.h"
#include "records/player/player.h"
#include "records/player/player_unit.h"
#include "records/stats/statistics.h"
#include "stats/owned_effects_manager.h"
#include "visuals/enemy_animation_executor.h"
#include "visuals/force.h"
#include "visuals/player_animation_executor.h"
#include "widgets/audio_manager.h"
#include "widgets/pieces.h"

namespace {

constexpr Vec3 companionPlaces[] = {{-1.45f, -0.9f, 0}, {-1.9f, 0.7f, 0}};
constexpr Vec3 zombiePlaces[] = {{1.6f, -0.2f, 0}, {3.4f, 0.5f, 0}, {5.1f, -0.8f, 0}};
constexpr IdleNumber zombieLife = {400, 0};
constexpr float secondsToNextZombie = 0.8f;
constexpr Vec2 choiceSize = {250, 100};

void AddStreet(Object& range) {
    int order = -60;
    for (const char* layer : {"sky", "far", "mid", "near", "ground"}) {
        for (const float x : {-14.2f, 0.f, 14.2f}) {
            Create(layer, &range, [&](Object& object) {
                object.position = {x, 2.92f, 0};
                object.Add<Sprite>(std::string("city/") + layer, Vec2{14.26f, 10.78f}).order = order;
            });
        }
        ++order;
    }
}

// Replaces each zombie that falls.
class StandingZombies : public Component {
public:
    void Start() override {
        PlayerBattleManager::GetSoldier()->OnPlayerReseted.Add(
            *this, [] { PlayerBattleManager::GetSoldier()->PlayerAnimationExecutor->Idle(Force::Yes); });
        for (const Vec3 place : zombiePlaces) StandUp(place);
    }

private:
    void StandUp(Vec3 place) {
        const auto models = AllAssets<EnemyUnitModelSO>();
        EnemyUnitModelSO& model = *models[next++ % models.size()];
        if (model.IsBoss || model.IsBlockade || !model.ModularBattleUnitPrefab) return StandUp(place);
        auto& zombie = *Create(model.ModularBattleUnitPrefab, place, &GetObject()).Get<EnemyController>();
        zombie.SetupBossRushBoss(model, IdleNumber(), zombieLife);
        zombie.StopEnemy();
        zombie.enemyAnimationExecutor->SetAnimSpeed(1, Force::Yes);
        if (model.IsRanged) zombie.StartRoutine(zombie.AutoAttack());  // harmless: its damage is 0
        Singleton<SpawnManager>::get()->currentSpawnedEnemies.push_back(zombie);
        zombie.OnBattleUnitDead.Add(*this, &StandingZombies::Replace);
    }
    void Replace(BattleUnitController& fallen) {
        std::erase_if(Singleton<SpawnManager>::get()->currentSpawnedEnemies,
                      [&](const auto& zombie) { return !zombie || zombie == &fallen; });
        StartRoutine(StandUpSoon(fallen.GetObject().GetWorldPosition()));
    }
    Routine StandUpSoon(Vec3 place) {
        co_await Seconds(secondsToNextZombie);
        StandUp(place);
    }

    std::size_t next = 0;
};

}  // namespace

void BuildRange(Object& range) {
    range.Add<OwnedEffectsManager>();
    AddFightManagers(range);
    Create("Sound", &range, BuildAudioManager);
    Create("Camera", &range, FurnishFightCamera);
    AddStreet(range);

    Object& soldier = Create("Soldier", &range, [](Object& object) {
        object.position = soldierPlace;
        FurnishSoldier(object);
    });
    auto& player = range.Add<PlayerBattleManager>();
    player.player = soldier.Get<AllyController>();
    player.defaultAttackPosition = player.defaultAimPosition = player.meleeAttackPosition =
        AddPoint(range, "Line", {20, 0, 0});
    for (const Vec3 place : companionPlaces) {
        player.companionPositions.push_back(AddPoint(soldier, "Companion", place));
    }
    CompanionPlayerConfiguration& companions = GetPlayerData()->companionPlayerConfiguration;
    for (const auto& slot : companions.slots) {
        const auto card =
            std::ranges::find_if(companions.instances, [](const auto& it) { return !it->isEquiped; });
        if (!slot->isFilled) companions.FillSlot(*slot, *card);
    }
    range.Add<CompanionsManager>();
    range.Add<TapAttackInputManager>();
    Create("Taps", &range, [](Object& object) {
        auto& feedback = object.Add<TapFeedbackManager>();
        feedback.tapFeedbackParticles = Prefab("tap_feedback");
    });

    Create("Zombies", &range, [](Object& object) {
        auto& spawner = object.Add<SpawnManager>();
        spawner.allyBulletsTransform = AddPoint(object, "Bullets", {});
        spawner.noTargetPosition = spawner.enemiesCanBeAttackedPosition =
            AddPoint(object, "Line", {hittableLine});
        object.Add<StandingZombies>();
    });
}

void SwitchGameSpeed() {
    Singleton<TarselTimeScaleManager>::get()->SetTarselTimeScale(GetTarselTimeScale() > 1 ? 1 : 2);
}

// --- The page below the range ---

namespace {

class ShootingRangePage : public Component {
public:
    void Wake() override {
        range = Create("Range", nullptr, BuildRange);
        range->GetInChildren<TapFeedbackManager>()->tapFeedbackUI = GetObject();
        Image& panel = AddPlain(*this, {Stretch(), Stretch(fightHeight, 0)}, theme::back);
        auto weapons = GetPlayerData()->gearPlayerConfiguration.instances;
        std::erase_if(weapons, [](const auto& gear) { return !gear->GetModel()->gearTemplate; });
        const ScrollParts list = AddScrollList(panel, {Stretch(20, 20), Stretch(20, 170)}, 12);
        list.arrange.columns = 6;
        for (const auto& weapon : weapons) {
            Button& button = AddBareButton(list.content, weapon->GetModel()->nameGear, At(0, 0, 163, 190));
            AddTile(button, Fill(4), theme::selected, weapon->GetModel()->gearSprite);
            AddLabel(button, {Stretch(), Bottom(14, 34)}, weapon->GetModel()->nameGear, theme::small,
                     Align::Center);
            button.OnClick.Add(*this, [this, weapon] { Equip(weapon); });
        }

        Arrange& switches = AddRow(panel, {Stretch(20, 20), Bottom(40, 110)}, 12);
        AddChoice(switches, "Critical",
                  [](PlayerUnitModelSO& soldier) { return soldier.criticalChanceInstance; });
        AddChoice(switches, "Double", [](PlayerUnitModelSO& soldier) { return soldier.doubleShotInstance; });
        AddChoice(switches, "Triple", [](PlayerUnitModelSO& soldier) { return soldier.tripleShotInstance; });
        AddChoiceButton(switches, "Game speed", choiceSize, theme::special)
            .OnClick.Add(*this, SwitchGameSpeed);
    }
    void Destroyed() override {
        if (range) Destroy(*range);
    }

private:
    using FindChance = std::shared_ptr<StatisticInstance> (*)(PlayerUnitModelSO& soldier);

    // Adds a button that switches this effect on for half of all shots, or off again.
    void AddChoice(Arrange& row, const std::string& name, FindChance find) {
        AddChoiceButton(row, name, choiceSize, theme::buy).OnClick.Add(*this, [find] {
            AllyController& soldier = *PlayerBattleManager::GetSoldier();
            StatisticInstance& chance = *find(*soldier.playerModelSO);
            chance.locked = !chance.locked;
            chance.CurrentValue = {chance.locked ? 0.f : 50.f, 0};
            soldier.RefreshStats();
        });
    }

    void Equip(const std::shared_ptr<GearInstance>& weapon) {
        GearPlayerConfiguration& gear = GetPlayerData()->gearPlayerConfiguration;
        gear.Equip(weapon);
        PlayerBattleManager::GetSoldier()->gearManager->UpdateGameplayGear(gear);
    }

    Ref<Object> range;
};

const RegisteredScreen shootingRange("Showroom shooting range",
                                     [](Object& screen) { screen.Add<ShootingRangePage>(); });

const RegisteredScene scene("ShootingRange", [] { CreateScreen("Showroom shooting range"); });

}  // namespace
