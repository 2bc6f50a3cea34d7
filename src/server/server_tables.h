#pragma once

#include <vector>

#include "engine/content/asset.h"
#include "framework/idle_number.h"

// The game server's rewards and odds, from a content file of its own. The game requests them while it runs,
// so that all players have the same odds.
class ServerTablesSO : public Asset {
public:
    struct SummonOdds {
        int level = 1;
        std::vector<float> percentages;  // from common to unique
        void Fields(FieldList& fields);
    };
    struct ZombieKing {  // these change as the player empties more life bars
        int firstCards = 8;
        int common = 66, commonLeast = 40;  // percent; uncommon cards get the rest
        int rare = 8, rareMost = 24;
        int epic = 1, epicMost = 8;
        void Fields(FieldList& fields);
    };
    struct SpecialOps {
        float goldHours = 0;
        int gems = 0, parts = 0, fixedParts = 0;           // for a level
        int zoneSummons = 0, zoneParts = 0, zoneGems = 0;  // for a zone
        void Fields(FieldList& fields);
    };
    struct Reward {
        std::string id;
        int type = 0;  // 0: a resource, 1: copies of a gear item, 4: a character
        int amount = 1;
        void Fields(FieldList& fields);
    };
    // A fictional player, so that nobody is alone on the boards. The scores of weekly boards are those at the
    // end of a week.
    struct Rival {
        std::string name, character;
        IdleNumber power, worldBossRecord;
        int worldBossScore = 0, mineDepth = 0, population = 0;
        int weeklyTiles = 0, weeklyPopulation = 0;
        std::string difficulty;
        int round = 1, stage = 1;
        void Fields(FieldList& fields);
    };

    std::vector<SummonOdds> summonOdds, tagSummonOdds;
    std::vector<int> bossRushGems;         // by level
    std::vector<IdleNumber> goldRushGold;  // by level
    ZombieKing zombieKing;
    SpecialOps specialOps;
    Reward worldBossReward;             // for one try; gold is given in hours of income
    std::vector<Reward> loginCalendar;  // by day
    std::vector<std::string> reopenedMails;
    int boostedRole = 1;              // counted from 1
    int activeTemporalGameEvent = 1;  // counted from 1
    std::vector<Rival> rivals;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
