// The elite in white and red runs through, with capes flapping.

#include "records/visuals/skins.h"
#include "records/visuals/weapon_drawing.h"
#include "skills/behaviours/troop_march.h"

namespace {

const NamedAsset<ModularSkinSO> armour("omega_trooper");
const NamedAsset<WeaponDrawingSO> laser("laser");
const PropLook star = {"omega", {{"hit", 3}}, PropLook::Plain, draw_order::bullets, 0.55f};
const SkillEffect impact = {"omega/hit", 4, 0.8f, draw_order::bullets, "icons/star", 1};
const Sound volleySound("omega_volley");

class SkillOmegaForce : public TroopMarch {
    static inline const Squad force = {
        armour,
        laser,
        {{"shows/omega/cape", "chest", "Torso_Accessory_1", -12},
         {"shows/omega/helmet", "head", "Helmet"},
         {"shows/omega/shoulder", "chest", "ArmFront_Armor_1"}},
        1.4f,
        3,
        0.75f,
        Prefab("laser_flash"),
        star,
        impact,
        volleySound,
    };

public:
    SkillOmegaForce() : TroopMarch(force) {}
};

const RegisteredBehaviour<SkillOmegaForce> registered("SkillOmegaForce");

}  // namespace
