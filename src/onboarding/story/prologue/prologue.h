#pragma once

#include <string>
#include <vector>

#include "engine/content/asset.h"
#include "records/battle/campaign.h"

class CharacterUnitSO;
class EnvironmentSO;
class GearSO;
class SkillSO;
class StatisticSO;

struct BorrowedStatistic {
    StatisticSO* statistic = nullptr;
    int level = 1;

    void Fields(FieldList& fields);
};

// The lost battle with which the game begins: who fights it, against whom, and what is said.
class PrologueSO : public Asset {
public:
    // --- The borrowed soldier ---
    std::string playerName;
    CharacterUnitSO* character = nullptr;
    std::vector<GearSO*> gear;
    std::vector<SkillSO*> skills;  // in the order of their slots
    int skillLevel = 1;
    std::vector<BorrowedStatistic> statistics;

    // --- The battle ---
    EnvironmentSO* prologueEnvironmentSO = nullptr;
    GlobalLevelDifficultySO* difficultySO = nullptr;  // its first three stages set the enemies' strength
    std::vector<EnemyUnitModelSO*> wavesEnemies, bossWaveEnemies;
    EnemyUnitModelSO* bossEnemy = nullptr;
    int waveEnemyAmount = 10, waveAmount = 2;
    float delayBetweenWaves = 0.5f, delayWaveToBossWave = 2, delayToSpawnBoss = 2;  // seconds

    std::string startDialogueText, endDialogueText;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// Builds the whole scene. Nothing is saved while it is open, and nothing that the player wins in it is kept.
void BuildPrologue();

// Resets the player to a beginner's state, saves that, and opens the comic.
void EndPrologue();
