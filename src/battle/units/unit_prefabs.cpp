#include "battle/units/unit_prefabs.h"

#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "battle/units/ally_controller.h"
#include "battle/units/enemy_controller.h"
#include "battle/units/gear_manager.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "engine/content/content.h"
#include "engine/objects/collider.h"
#include "engine/sound/audio_clip.h"
#include "records/battle/environments.h"
#include "records/characters/characters.h"
#include "records/characters/gear.h"
#include "records/player/player_unit.h"
#include "visuals/figure_templates.h"
#include "visuals/player_aim_ik.h"
#include "visuals/player_animation_executor.h"
#include "visuals/player_weapon_dynamic_stabilization.h"

namespace {

constexpr float unitHeight = 2.65f;
constexpr float wallHeight = 3.2f;
constexpr float wallSize = 1.6f;   // world units to 100 of its drawing
constexpr float wallFoot = 0.92f;  // where it stands in its drawing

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
    controller.textDamagePosition = AddPart(unit, "Numbers", {0, height + 0.45f});
    controller.healthBar = AddPart(unit, "Health", {0, height + 0.4f}, [](Object& bar) {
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

// `feet` carries the body: the object itself, or a part of it.
EnemyController& FurnishEnemy(Object& object, Object& feet, float height) {
    auto& enemy = object.Add<EnemyController>();
    FurnishUnit(feet, enemy, height);
    enemy.movementAndTimeConfigurationSO = FindAsset<MovementAndTimeConfigurationSO>("battle");
    enemy.droppedResourceInstance =
        std::make_shared<ResourceAmount>(FindAsset<ResourceConfigurationSO>("gold"), IdleNumber());
    enemy.zombieBiteAudioClip = FindAsset<AudioClip>("zombie_bite");
    enemy.zombieSpitAudioClip = FindAsset<AudioClip>("zombie_spit");
    enemy.hitSplash = Prefab("slime_drops");
    enemy.deathParticlesPrefab = Prefab("slime_burst");
    enemy.entityCenterPosition->Add<Collider>().radius = height * 0.25f;  // what taps touch
    object.tag = "Enemy";
    return enemy;
}

const bool areRegistered = [] {
    RegisterPrefab("zombie", FurnishZombie);
    RegisterPrefab("spitter", FurnishSpitter);
    for (const char* name : {"barricade", "barricade_scrap"}) {
        RegisterPrefab(name, [name](Object& object) { FurnishBlockade(object, name); });
    }
    return true;
}();

}  // namespace

void FurnishZombie(Object& zombie) {
    EnemyController& enemy = FurnishEnemy(zombie, zombie, unitHeight);
    enemy.shadowSpriteRenderer = AddShadow(zombie, 1.5f);
}

void FurnishSpitter(Object& zombie) {
    FurnishZombie(zombie);
    auto& enemy = *zombie.Get<EnemyController>();
    enemy.projectileAttack = Prefab("ToxicSpit");
    for (int i = 0; i < 3; ++i) enemy.projectileFirePoint.push_back(AddPart(zombie, "Mouth", {-0.5f, 1.45f}));
}

namespace {

// Blockades hang large and deep below their section of the ground; this brings them up to the street.
Object& AddStreetLevel(Object& blockade) {
    constexpr float size = EnemyController::blockadeSize;
    Object& street =
        AddPart(blockade, "Street", Vec2{-0.9f, -EnemyController::blockadeY - streetHeight} * (1 / size));
    street.scale = {1 / size, 1 / size};
    return street;
}

void AddWall(Object& parent, const std::string& picture) {
    AddPart(parent, "Wall", {}, [&](Object& wall) {
        auto& sprite = wall.Add<Sprite>("zombie_parts/" + picture);
        sprite.size = sprite.GetSize() * wallSize;
        sprite.anchor = {0.5f, wallFoot};
    });
}

}  // namespace

void FurnishBlockade(Object& blockade, const std::string& picture) {
    EnemyController& enemy = FurnishEnemy(blockade, AddStreetLevel(blockade), wallHeight);
    enemy.hitSplash = Prefab("splinter");
    enemy.deathParticlesPrefab = Prefab("splinters");
    enemy.blockadeAfterPrefab = [](Object& wreck) { AddWall(AddStreetLevel(wreck), "barricade_wreck"); };
    AddWall(*enemy.unitBody, picture);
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
    soldier.healthBar->hidesWhenFull = true;
    soldier.damageColor = Color::Hex(0xFF7A6E);  // what he loses is no success
    soldier.shadowSpriteRenderer = AddShadow(object, 1.6f);
    soldier.movementAndTimeConfigurationSO = FindAsset<MovementAndTimeConfigurationSO>("battle");
    soldier.playerModelSO = FindAsset<PlayerUnitModelSO>("soldier");
    soldier.ArmorEquipExecutor = object.Add<ArmorEquipExecutor>();
    soldier.gearManager = object.Add<GearManager>();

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
