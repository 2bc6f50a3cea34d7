#include "battle/units/gear_manager.h"

#include "battle/units/ally_controller.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "records/characters/gear.h"

void GearManager::UpdateGameplayGear(const GearPlayerConfiguration& playerGearConfiguration) {
    currentGear.clear();
    auto* soldier = GetObject().Get<AllyController>();
    if (!soldier || !soldier->WeaponSpawnPoint) return;
    for (const auto& slot : playerGearConfiguration.slots) {
        const GearSO* gear = slot->isFilled && slot->gearInstance ? slot->gearInstance->GetModel()
                                                                  : slot->GetModel()->GearDefault;
        if (!gear || slot->GearType() != weaponGearType) continue;
        currentGear.push_back(
            soldier->WeaponBehaviourExecutor->ChangeWeapon(gear->gearTemplate, *soldier->WeaponSpawnPoint));
    }
    OnGearUpdate.Raise();
}
