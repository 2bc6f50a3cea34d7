#pragma once

#include "engine/objects/object.h"

class GearTypeSO;

// The red dots that lead to the player's cards and veteran effects. They are worked out from the player's
// records whenever those may have changed. Each is named after the route to it (widgets/badges.h):
//
//     Hero/Hero/weapon:Upgrade   Hero/Hero/weapon:Best   (also armour and tag)   Hero/Hero/Veteran
//     Hero/Skills/Upgrade        Hero/Skills/Empty slot  (also Companions)
class NotificationManager : public Component {
public:
    void Start() override { StartRoutine(Listen()); }

    static void CheckAllDecks();
    // Returns whether the player's best gear of this type is not in use.
    static bool CheckBestGearUnequipped(const GearTypeSO* type);

private:
    Routine Listen();
    void CheckSoon();
    Routine CheckNextFrame();

    RoutineHandle checking;
};

// Lights the badge "Collect" from a certain stage on, until the player first opens its tab.
class MatchThreeNotificationAction : public Component {
public:
    void Start() override { StartRoutine(Listen()); }

private:
    Routine Listen();
};

void BuildBadges();
