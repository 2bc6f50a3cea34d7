#pragma once

#include <vector>

#include "engine/content/asset.h"
#include "framework/idle_number.h"

// What the game server pays and draws, in its own content file. The game asks for it while it runs, so all
// players have the same odds.
class ServerTablesSO : public Asset {
public:
    struct SummonOdds {
        int level = 1;
        std::vector<float> percentages;  // from common to unique
        void Fields(FieldList& fields);
    };
    struct ZombieKing {  // all grow with the bars of life that the player emptied
        int firstCards = 8;
        int common = 66, commonLeast = 40;  // percent; the uncommon ones get what is left
        int rare = 8, rareMost = 24;
        int epic = 1, epicMost = 8;
        void Fields(FieldList& fields);
    };
    struct SpecialOps {
        float goldHours = 0;
        int gems = 0, parts = 0, fixedParts = 0;           // of a level
        int zoneSummons = 0, zoneParts = 0, zoneGems = 0;  // of a zone
        void Fields(FieldList& fields);
    };
    struct Reward {
        std::string id;
        int type = 0;  // 0 a resource, 1 copies of a gear, 4 a character
        int amount = 1;
        void Fields(FieldList& fields);
    };
    // A fictional player, so that nobody is alone on the boards.
    struct Rival {
        std::string name, character;
        IdleNumber power, worldBossRecord;
        int worldBossScore = 0, mineDepth = 0, population = 0;
        int weeklyTiles = 0, weeklyPopulation = 0;  // at the end of a week
        std::string difficulty;
        int round = 1, stage = 1;
        void Fields(FieldList& fields);
    };

    std::vector<SummonOdds> summonOdds, tagSummonOdds;
    std::vector<int> bossRushGems;         // by level
    std::vector<IdleNumber> goldRushGold;  // by level
    ZombieKing zombieKing;
    SpecialOps specialOps;
    Reward worldBossReward;             // of one try; the amount of gold is in hours
    std::vector<Reward> loginCalendar;  // by day
    std::vector<std::string> reopenedMails;
    int boostedRole = 1;              // counted from 1
    int activeTemporalGameEvent = 1;  // counted from 1
    std::vector<Rival> rivals;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
