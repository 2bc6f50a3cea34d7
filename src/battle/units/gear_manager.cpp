#include "battle/units/gear_manager.h"

#include "battle/units/ally_controller.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "records/characters/gear.h"
#include "visuals/figure_templates.h"

void GearManager::UpdateGameplayGear(const GearPlayerConfiguration& playerGearConfiguration) {
    currentGear.clear();
    auto* soldier = GetObject().Get<AllyController>();
    if (!soldier || !soldier->WeaponSpawnPoint) return;
    for (const auto& slot : playerGearConfiguration.slots) {
        const GearSO* gear = slot->GetWorn();
        if (gear && gear->gearTemplate) {
            currentGear.push_back(soldier->WeaponBehaviourExecutor->ChangeWeapon(gear->gearTemplate,
                                                                                 *soldier->WeaponSpawnPoint));
        } else if (gear && gear->helmet) {
            currentGear.push_back(soldier->ArmorEquipExecutor->ChangeArmor(*gear->helmet));
        }
    }
    OnGearUpdate.Raise();
}

Object& ArmorEquipExecutor::ChangeArmor(const HelmetDrawingSO& helmet) {
    if (currentHelmet) Destroy(*currentHelmet);
    const auto& soldier = *GetObject().Get<AllyController>();
    helmetAnimationType = helmet.GetAnimationType();
    const Ref<Object>& head = helmet.isFullHelmet ? soldier.FullHelmetSpawnPoint : soldier.HelmetSpawnPoint;
    currentHelmet = Create("Helmet", head.Get(), [&](Object& object) { FurnishHelmet(object, helmet); });
    OnArmorChanged.Raise();
    return *currentHelmet;
}
