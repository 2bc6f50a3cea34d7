#include "skill_field.h"

#include "battle/battlefield.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "cards/card_loadout.h"
#include "engine/objects/scenes.h"
#include "platform/log.h"
#include "platform/preferences.h"
#include "play_on.h"
#include "records/player/player.h"
#include "records/stats/statistics.h"
#include "skills/build_skills.h"
#include "stats/owned_effects_manager.h"
#include "widgets/audio_manager.h"

namespace {

class Target : public BattleUnitController {
public:
    std::function<void(IdleNumber, bool)> onHit;

    void Start() override {}
    void TakeDamage(IdleNumber damage, bool isCritical) override { onHit(damage, isCritical); }
    Routine AutoAttack() override { co_return; }
    void DeathBehaviour() override {}
};

}  // namespace

void SkillField::SetUp() {
    LoadContent("content");
    preferences::DeleteAll();
    preferences::SetInt(FindAsset<SettingsPlayerSO>("settings")->sfxKey, 1);
    SeedRandom(1);
    Create("Managers", nullptr, [](Object& managers) {
        managers.Add<OwnedEffectsManager>();
        AddFightManagers(managers);
        BuildAudioManager(managers);
    });
    PlayerGameplayDataInstance& player = *GetPlayerData();
    for (GlobalLevelProgression* position :
         {&player.globalLevelProgression, &player.maxGlobalLevelProgression}) {
        position->currentLevelDifficulty = FindAsset<GlobalLevelDifficultySO>("normal");
        position->currentRound = 9;
    }
    for (const auto& skill : player.skillPlayerConfiguration.instances) skill->Level->currentAmount = 1;
    player.GetStatistic(FindAsset<StatisticSO>("critical_chance"))->CurrentValue = {};
    CreateTogether([] {
        BuildBattlefield();
        BuildSkillBar();
        BuildSkillInventory();
    });
    Play(0.2);
    PlayerBattleManager::GetSoldier()->WeaponBehaviourExecutor->isEnabled = false;
    auto& battle = *Singleton<PlayerBattleManager>::get();
    battle.meleeAttackPosition = battle.defaultAttackPosition;  // gives the soldier's cane the reach of a gun
}

void SkillField::TearDown() {
    UnloadEverything();
    preferences::DeleteAll();
}

BattleUnitController& SkillField::AddTarget(float x) {
    Object& object = Create("Target", nullptr);
    object.position.x = x;
    auto& target = object.Add<Target>();
    target.healthInstance.CurrentValue = target.healthInstance.RealValue = Big(1);
    target.entityCenterPosition = target.showParticlesPosition = AddPoint(object, "Center", {0, 1.2f, 0});
    target.onHit = [this, x](IdleNumber damage, bool isCritical) {
        hits.push_back({Now().gameTime, damage.ToDouble(), isCritical, x});
        if (afterHit) afterHit();
    };
    Singleton<SpawnManager>::get()->currentSpawnedEnemies.push_back(target);
    return target;
}

void SkillField::AddThreeTargets() {
    for (const float x : {1.0f, 3.0f, 5.0f}) AddTarget(x);
}

void SkillField::RemoveFirstTarget() {
    auto& targets = Singleton<SpawnManager>::get()->currentSpawnedEnemies;
    if (targets.empty()) return;
    Destroy(targets.front()->GetObject());
    targets.erase(targets.begin());
}

void SkillField::SetSpeed(float speed) {
    Singleton<TarselTimeScaleManager>::get()->SetTarselTimeScale(speed);
}

void SkillField::Play(double seconds) { PlayOn(seconds, step); }

PlayerSkillsGameplayManager& SkillField::Bar() { return *Singleton<PlayerSkillsGameplayManager>::get(); }

std::shared_ptr<SkillInstance> SkillField::FindSkill(std::string_view id) {
    return RecordOf(GetPlayerData()->skillPlayerConfiguration.instances, id);
}

std::shared_ptr<SkillInstance> SkillField::Equip(std::string_view id) {
    const auto skill = FindSkill(id);
    CardLoadout::Of(CardKind::Skill)->EquipInOrder({skill});
    skill->ResetCooldown();
    return skill;
}
