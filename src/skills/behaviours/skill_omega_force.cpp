// Elite soldiers in white and red run past with flapping capes, and all fire at once.

#include "records/visuals/skins.h"
#include "records/visuals/weapon_drawing.h"
#include "skills/behaviours/troop_march.h"

namespace {

const NamedAsset<ModularSkinSO> armour("omega_trooper");
const NamedAsset<WeaponDrawingSO> laser("laser");
const PropLook star = {.drawing = "omega", .pieces = {{"hit", 3}}, .size = 0.55f};
const SkillEffect impact = {
    .pictures = "omega/hit", .frames = 4, .size = 0.8f, .sparks = "icons/star", .sparkCount = 1};

class SkillOmegaForce : public TroopMarch {
    static inline const Squad force = {.skin = armour,
                                       .weapon = laser,
                                       .kit = {{"shows/omega/cape", "chest", "Torso_Accessory_1", -12},
                                               {"shows/omega/helmet", "head", "Helmet"},
                                               {"shows/omega/shoulder", "chest", "ArmFront_Armor_1"}},
                                       .stride = 1.4f,
                                       .marchSeconds = 3,
                                       .firstVolley = 0.75f,
                                       .muzzleFlash = Prefab("laser_flash"),
                                       .tracer = star,
                                       .onEachEnemy = impact};

public:
    SkillOmegaForce() : TroopMarch(force) {}
};

const RegisteredPrefab registered("SkillOmegaForce", FurnishWith<SkillOmegaForce>);

}  // namespace
