#include "battle/units/unit_prefabs.h"

#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "battle/units/ally_controller.h"
#include "battle/units/battle_unit_controller_eyes_changer.h"
#include "battle/units/enemy_controller.h"
#include "battle/units/gear_manager.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "engine/content/content.h"
#include "engine/objects/collider.h"
#include "records/characters/characters.h"
#include "records/characters/gear.h"
#include "records/player/player_unit.h"
#include "records/player/resource_kinds.h"
#include "visuals/figure_templates.h"
#include "visuals/player_aim_ik.h"
#include "visuals/player_animation_executor.h"
#include "visuals/player_weapon_dynamic_stabilization.h"

namespace {

constexpr float unitHeight = 2.65f;
constexpr float soldierStature = 1.15f;     // so that he stands out among his companions
constexpr Vec3 soldierNumbers = {0, 2.3f};  // damage numbers start near his health bar, clear of his face
constexpr float wallHeight = 3.75f;
constexpr float wallFoot = 0.82f;    // where the wall's foot is in the drawing, as a share of its height
constexpr float wallForward = 0.7f;  // so that it also blocks the near lanes
constexpr int wallStates = 3, wallEyes = 3;

const NamedAsset<PlayerUnitModelSO> soldierModel("soldier");

Object& AddPart(Object& parent, const std::string& name, Vec2 position, const Template& build = {}) {
    return Create(name, &parent, [&](Object& part) {
        part.position = {position.x, position.y, 0};
        if (build) build(part);
    });
}

// Adds the parts that soldiers and zombies have in common, and stores them in `controller`.
void FurnishUnit(Object& unit, BattleUnitController& controller, float height) {
    controller.unitBody = AddPart(unit, "Body", {});
    controller.CharacterUnitObject = controller.unitBody;
    controller.entityCenterPosition = AddPart(unit, "Center", {0, height * 0.45f});
    controller.showParticlesPosition = AddPart(unit, "Effects", {0, height * 0.45f});
    controller.textDamagePosition = AddPart(unit, "Numbers", {0.25f, height * 0.82f});
    controller.healthBar = AddPart(unit, "Health", {0, height + 0.28f}, [](Object& bar) {
                               bar.Add<HealthBars>().order = draw_order::healthBars;
                               bar.SetActive(false);
                           }).Get<HealthBars>();
}

// The shadow stays on the ground below the body, even while the body leaps.
class Shadow : public Sprite {
public:
    Shadow(Object& body, float width) : Sprite("effects/shadow", {width, width / 2}), body(body) {
        order = draw_order::shadows;
    }

    void Draw(Painter& painter) override {
        if (body) painter.transform = painter.transform * Affine::From({body->position.x, 0}, 0, {1, 1});
        Sprite::Draw(painter);
    }

private:
    Ref<Object> body;
};

Shadow& AddShadow(Object& unit, Object& body, float width) {
    return *AddPart(unit, "Shadow", {}, [&](Object& shadow) {
                shadow.Add<Shadow>(body, width);
            }).Get<Shadow>();
}

// `feet` carries the body: the object itself, or a part of it.
EnemyController& FurnishEnemy(Object& object, Object& feet, float height) {
    auto& enemy = object.Add<EnemyController>();
    FurnishUnit(feet, enemy, height);
    enemy.droppedResourceInstance = std::make_shared<ResourceAmount>(kinds::gold, IdleNumber());
    enemy.hitSplash = Prefab("slime_drops");
    enemy.deathParticlesPrefab = Prefab("slime_burst");
    enemy.entityCenterPosition->Add<Collider>().radius = height * 0.25f;  // what tap bullets touch
    object.tag = "Enemy";
    return enemy;
}

void FurnishZombie(Object& zombie) {
    EnemyController& enemy = FurnishEnemy(zombie, zombie, unitHeight);
    enemy.shadowSpriteRenderer = AddShadow(zombie, *enemy.unitBody, 1.5f);
}
const RegisteredPrefab zombiePrefab("zombie", FurnishZombie);

void FurnishSpitter(Object& zombie) {
    FurnishZombie(zombie);
    auto& enemy = *zombie.Get<EnemyController>();
    enemy.projectileAttack = Prefab("ToxicSpit");
    for (int i = 0; i < 3; ++i) enemy.projectileFirePoint.push_back(AddPart(zombie, "Mouth", {-0.5f, 1.45f}));
}
const RegisteredPrefab spitterPrefab("spitter", FurnishSpitter);

// --- Blockades ---

struct Blockade {
    std::string prefab;         // its pictures begin with the same name
    const char *chip, *debris;  // pieces that fly off when it is hit, and when it breaks
};
const Blockade blockades[] = {{"barricade", "splinter", "splinters"},
                              {"barricade_scrap", "scrap_chip", "scrap_burst"}};

// Blockades are enlarged, and placed deep below their section of the ground. This part brings them back up to
// the street.
Object& AddStreetLevel(Object& blockade) {
    constexpr float size = EnemyController::blockadeSize;
    Object& street = AddPart(blockade, "Street",
                             Vec2{0, -EnemyController::blockadeY - streetHeight - wallForward} * (1 / size));
    street.scale = {1 / size, 1 / size};
    return street;
}

Object& AddWall(Object& parent, const std::string& picture, int order = draw_order::units) {
    return AddPart(parent, "Wall", {}, [&](Object& wall) {
        auto& sprite = wall.Add<Sprite>("blockades/" + picture);
        sprite.anchor = {0.5f, wallFoot};
        sprite.order = order;
    });
}

void FurnishBlockade(Object& object, const Blockade& blockade) {
    Object& street = AddStreetLevel(object);
    EnemyController& enemy = FurnishEnemy(object, street, wallHeight);
    enemy.hitSplash = Prefab(blockade.chip);
    enemy.deathParticlesPrefab = Prefab(blockade.debris);
    enemy.blockadeAfterPrefab = [&blockade](Object& wreck) {
        AddWall(AddStreetLevel(wreck), blockade.prefab + "_wreck", draw_order::corpses);
    };
    AddWall(street, "shadow", draw_order::shadows);
    for (int state = 1; state <= wallStates; ++state) {
        Object& wall = AddWall(*enemy.unitBody, blockade.prefab + "_" + std::to_string(state));
        wall.SetActive(state == 1);
        enemy.damageStates.push_back(wall);
    }
    // A pair of eyes looks out of the blockade.
    auto& changer = object.Add<BattleUnitControllerEyesChanger>();
    for (int pair = 1; pair <= wallEyes; ++pair) {
        changer.eyes.push_back(
            AddWall(*enemy.unitBody, "eyes_" + std::to_string(pair), draw_order::units + 1));
    }
}
const RegisteredPrefabs<Blockade> blockadePrefabs(blockades, FurnishBlockade);

// --- The soldier ---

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
    Object& stature = AddPart(object, "Stature", {});
    stature.scale = {soldierStature, soldierStature};
    FurnishUnit(stature, soldier, unitHeight);
    soldier.textDamagePosition->position = soldierNumbers;
    soldier.damageColor = Color::Hex(0xFF7A6E);  // his own damage must not look like a success
    soldier.shadowSpriteRenderer = AddShadow(stature, *soldier.unitBody, 1.6f);
    soldier.playerModelSO = soldierModel;
    soldier.ArmorEquipExecutor = object.Add<ArmorEquipExecutor>();
    soldier.gearManager = object.Add<GearManager>();

    auto& gun = object.Add<WeaponBehaviourExecutor>();
    gun.walkingCanePrefab = Prefab("walking_cane");
    soldier.WeaponBehaviourExecutor = gun;

    for (CharacterUnitSO* character : AllAssets<CharacterUnitSO>()) {
        soldier.modularAvatarsList.push_back(AddAvatar(*soldier.unitBody, *character));
    }
}
