#pragma once

#include <string>
#include <vector>

#include "engine/objects/event.h"
#include "engine/objects/object.h"

class GearPlayerConfiguration;
class HelmetDrawingSO;

// Puts what the player has equipped on the soldier.
class GearManager : public Component {
public:
    std::vector<Ref<Object>> currentGear;  // made by the last update

    Event<> OnGearUpdate;

    void UpdateGameplayGear(const GearPlayerConfiguration& playerGearConfiguration);
};

// Puts helmets on the soldier's head.
class ArmorEquipExecutor : public Component {
public:
    Ref<Object> currentHelmet;
    std::string helmetAnimationType = "Off";  // "On" over the hair, "OnFull" over the whole head

    Event<> OnArmorChanged;

    // Replaces the helmet, and returns the new one.
    Object& ChangeArmor(const HelmetDrawingSO& helmet);
};
