#include "visuals/show_hide_helmet.h"

#include "platform/preferences.h"
#include "records/characters/gear.h"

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
