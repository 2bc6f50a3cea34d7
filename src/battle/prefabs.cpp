#include "battle/prefabs.h"

#include "battle/ally_controller.h"
#include "battle/draw_order.h"
#include "battle/enemy_controller.h"
#include "battle/gear_manager.h"
#include "battle/weapon_behaviour_executor.h"
#include "engine/content/content.h"
#include "engine/objects/collider.h"
#include "engine/sound/audio_clip.h"
#include "records/characters.h"
#include "records/environments.h"
#include "records/gear.h"
#include "records/player_unit.h"
#include "visuals/door.h"

namespace {

constexpr float unitHeight = 2.65f;

Object& AddPart(Object& parent, const std::string& name, Vec2 position, const Template& build = {}) {
    return Create(name, &parent, [&](Object& part) {
        part.position = {position.x, position.y, 0};
        if (build) build(part);
    });
}

// What soldiers and zombies have in common. `controller` finds its parts by these fields.
void FurnishUnit(Object& unit, BattleUnitController& controller, float height) {
    controller.unitBody = AddPart(unit, "Body", {});
    controller.CharacterUnitObject = controller.unitBody;
    controller.entityCenterPosition = AddPart(unit, "Center", {0, height * 0.45f});
    controller.showParticlesPosition = AddPart(unit, "Effects", {0, height * 0.45f});
    controller.textDamagePosition = AddPart(unit, "Numbers", {0, height + 0.35f});
    controller.healthBar = AddPart(unit, "Health", {0, height + 0.2f}, [](Object& bar) {
                               bar.Add<HealthBars>().order = draw_order::healthBars;
                               bar.SetActive(false);
                           }).Get<HealthBars>();
}

Sprite& AddShadow(Object& unit, float width) {
    return *AddPart(unit, "Shadow", {}, [&](Object& shadow) {
                Sprite& sprite = shadow.Add<Sprite>("effects/shadow", Vec2{width, width / 2});
                sprite.order = draw_order::shadows;
            }).Get<Sprite>();
}

EnemyController& FurnishEnemy(Object& object, float height) {
    auto& enemy = object.Add<EnemyController>();
    FurnishUnit(object, enemy, height);
    enemy.movementAndTimeConfigurationSO = FindAsset<MovementAndTimeConfigurationSO>("battle");
    enemy.droppedResourceInstance =
        std::make_shared<ResourceAmount>(FindAsset<ResourceConfigurationSO>("gold"), IdleNumber());
    enemy.zombieBiteAudioClip = FindAsset<AudioClip>("zombie_bite");
    enemy.zombieSpitAudioClip = FindAsset<AudioClip>("zombie_spit");
    enemy.entityCenterPosition->Add<Collider>().radius = height * 0.25f;  // what taps touch
    object.tag = "Enemy";
    return enemy;
}

const bool areRegistered = [] {
    RegisterPrefab("zombie", FurnishZombie);
    RegisterPrefab("spitter", FurnishSpitter);
    RegisterPrefab("blockade", FurnishBlockade);
    return true;
}();

}  // namespace

void FurnishZombie(Object& zombie) {
    EnemyController& enemy = FurnishEnemy(zombie, unitHeight);
    enemy.shadowSpriteRenderer = AddShadow(zombie, 1.5f);
}

void FurnishSpitter(Object& zombie) {
    FurnishZombie(zombie);
    auto& enemy = *zombie.Get<EnemyController>();
    enemy.projectileAttack = Prefab("ToxicSpit");
    for (int i = 0; i < 3; ++i) enemy.projectileFirePoint.push_back(AddPart(zombie, "Mouth", {-0.5f, 1.45f}));
}

void FurnishBlockade(Object& blockade) {
    EnemyController& enemy = FurnishEnemy(blockade, unitHeight);
    AddPart(*enemy.unitBody, "Wall", {}, [](Object& wall) { wall.Add<Sprite>("zombie_parts/barricade"); });
}

namespace {

// The figure of one character, hidden until he is chosen.
CharacterUnitAvatar AddAvatar(Object& body, CharacterUnitSO& character) {
    Object& figure = AddSoldierFigure(body);
    figure.SetActive(false);
    return {.characterUnitModelSO = &character,
            .figure = figure,
            .animation = figure.Get<PlayerAnimationExecutor>(),
            .playerAimIK = figure.Get<PlayerAimIK>(),
            .playerWeaponDynamicStabilization = figure.Get<PlayerWeaponDynamicStabilization>(),
            .weaponSpawnPoint = figure.FindChild("Weapon"),
            .helmetSpawnPoint = figure.FindChild("Helmet"),
            .fullHelmetSpawnPoint = figure.FindChild("Full Helmet")};
}

}  // namespace

void FurnishSoldier(Object& object) {
    auto& soldier = object.Add<AllyController>();
    FurnishUnit(object, soldier, unitHeight);
    soldier.shadowSpriteRenderer = AddShadow(object, 1.6f);
    soldier.movementAndTimeConfigurationSO = FindAsset<MovementAndTimeConfigurationSO>("battle");
    soldier.playerModelSO = FindAsset<PlayerUnitModelSO>("soldier");
    soldier.ArmorEquipExecutor = object.Add<ArmorEquipExecutor>();
    auto& gear = object.Add<GearManager>();
    gear.weaponGearType = FindAsset<GearTypeSO>("weapon");
    soldier.gearManager = gear;

    auto& gun = object.Add<WeaponBehaviourExecutor>();
    gun.linearBehaviourTypeSO = FindAsset<WeaponBehaviourTypeSO>("linear");
    gun.burstBehaviourTypeSO = FindAsset<WeaponBehaviourTypeSO>("burst");
    gun.continuousBehaviourTypeSO = FindAsset<WeaponBehaviourTypeSO>("continuous");
    gun.walkingCanePrefab = Prefab("walking_cane");
    soldier.WeaponBehaviourExecutor = gun;

    for (CharacterUnitSO* character : AllAssets<CharacterUnitSO>()) {
        soldier.modularAvatarsList.push_back(AddAvatar(*soldier.unitBody, *character));
    }
}
