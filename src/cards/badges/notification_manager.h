#pragma once

#include "engine/objects/object.h"

class GearTypeSO;

// The red dots that lead to the player's cards. They are worked out anew from his records whenever those may
// have changed, so none can be left over; their names are the routes (widgets/badges.h):
//
//     Hero/Hero/weapon/Upgrade   Hero/Hero/weapon/Best   (also armour and tag)   Hero/Hero/Veteran
//     Hero/Skills/Upgrade        Hero/Skills/Empty slot  (also Companions)
class NotificationManager : public Component {
public:
    void Start() override { StartRoutine(Listen()); }

    static void CheckAllDecks();
    // He owns gear of this type that does more than what he wears.
    static bool CheckBestGearUnequipped(const GearTypeSO* type);

private:
    Routine Listen();
    void CheckSoon();
    Routine CheckNextFrame();

    RoutineHandle checking;
};

// Lights the badge "Collect" from a certain stage on, unless its tab was chosen before.
class MatchThreeNotificationAction : public Component {
public:
    void Start() override { StartRoutine(Listen()); }

private:
    Routine Listen();
};

void BuildBadges();
