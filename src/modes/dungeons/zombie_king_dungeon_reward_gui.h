#pragma once

#include "framework/idle_number.h"
#include "records/cards/cards.h"

class ISimplePanel;

struct KingsResult {
    int round = 1;
    IdleNumber damage;
    bool isRecord = false;
    int bestRound = 0;
    std::string bestDamage;
    Cards cards;  // one for each draw; the player already owns them
};

// Opens the window "King's ransom" and returns it.
ISimplePanel& ShowKingsResult(const KingsResult& result);
