#include "characters/gear/gear_inventory_manager.h"

#include "battle/units/gear_manager.h"
#include "battle/units/player_battle_manager.h"
#include "records/player/player.h"

void EquipGear(const std::shared_ptr<GearInstance>& gear) {
    if (!gear || gear->IsLocked() || gear->isEquiped) return;
    GearPlayerConfiguration& configuration = GetPlayerData()->gearPlayerConfiguration;
    configuration.Equip(gear);
    if (auto* soldier = Singleton<GearManager>::get()) soldier->UpdateGameplayGear(configuration);
    if (auto* battle = Singleton<PlayerBattleManager>::get()) battle->PlayerLevelUpEffects();
    OnCardsChanged().Raise();
    OnGearEquipped().Raise(gear.get());
}

bool IsBestUnequipped(const GearInstance& gear) {
    return !gear.isEquiped &&
           GetPlayerData()->gearPlayerConfiguration.CalculateStrongestGear(gear.GearType()).get() == &gear;
}

Event<GearInstance*>& OnGearEquipped() {
    static Event<GearInstance*> event;
    return event;
}
