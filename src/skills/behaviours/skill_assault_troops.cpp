// Four recruits, with leaves on their helmets and pennants on their backs, march past and all fire at once.

#include "records/visuals/skins.h"
#include "records/visuals/weapon_drawing.h"
#include "skills/behaviours/troop_march.h"

namespace {

const NamedAsset<ModularSkinSO> uniform("assault_trooper");
const NamedAsset<WeaponDrawingSO> rifle("rifle");
const PropLook tracer = {"scout", {{"bullet"}}};
const SkillEffect impact = {"drone/hit", 4, 0.8f};
const Sound volleySound("troops_volley");

class SkillAssaultTroops : public TroopMarch {
    static inline const Squad troops = {.skin = uniform,
                                        .weapon = rifle,
                                        .kit = {{"shows/troops/pack", "chest", "Torso_Accessory_1", 3},
                                                {"shows/troops/helmet", "head", "Helmet"}},
                                        .stride = 0.8f,
                                        .marchSeconds = 3.75f,
                                        .firstVolley = 0.5f,
                                        .muzzleFlash = Prefab("rifle_flash"),
                                        .tracer = tracer,
                                        .onEachEnemy = impact,
                                        .volleySound = &volleySound};

public:
    SkillAssaultTroops() : TroopMarch(troops) {}
};

const RegisteredPrefab registered("SkillAssaultTroops", FurnishWith<SkillAssaultTroops>);

}  // namespace
