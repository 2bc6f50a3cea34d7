#include "visuals/show_hide_helmet.h"

#include "platform/preferences.h"
#include "player/unlocking_manager.h"
#include "records/characters/alternative_cast.h"
#include "records/characters/gear.h"
#include "records/player/player.h"
#include "records/player/unlocking.h"
#include "records/shared.h"

namespace {

constexpr const char* showHelmetKey = "ShowHelmet";

const GearSO* FindWorn(const GearPlayerConfiguration& gear, int typeValue) {
    for (const auto& slot : gear.slots) {
        if (slot->GearType()->GearTypeValue == typeValue) return slot->GetWorn();
    }
    return nullptr;
}

}  // namespace

bool IsHelmetShown() { return preferences::GetText(showHelmetKey, "True") == "True"; }

void SetHelmetVisual(bool show) {
    preferences::SetText(showHelmetKey, show ? "True" : "False");
    OnHelmetHide().Raise();
}

Event<>& OnHelmetHide() {
    static Event<> event;
    return event;
}

const GearSO* FindWornWeapon(const GearPlayerConfiguration& gear) { return FindWorn(gear, weaponTypeValue); }

const GearSO* FindShownHelmet(const GearPlayerConfiguration& gear) {
    return IsHelmetShown() ? FindWorn(gear, armourTypeValue) : nullptr;
}

bool SwingsWalkingCane(const CharacterUnitSO& hero) {
    const ModularGrannySO& cast = Shared<ModularGrannySO>();
    if (!ModularGrannyEnabler::IsStartingHero(&hero) || !cast.gunCommon1Unlockable) return false;
    // This also finds the default gun of an empty slot: a new player's soldier is dressed before he is given
    // his first gun.
    return FindWornWeapon(GetPlayerData()->gearPlayerConfiguration) == cast.gunCommonGear &&
           !UnlockingManager::CheckIfUnlock(cast.gunCommon1Unlockable->UnlockingSpecification);
}
