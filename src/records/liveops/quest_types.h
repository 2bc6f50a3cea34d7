#pragma once

#include "records/liveops/quests.h"

class InteractiveLevelSO;
class ShopSectionSO;
class StatisticSO;

// What a mission requires. Each kind has its evaluator (liveops/quests/quest_evaluators.cpp).
class GameplayQuestTypeSO : public SerializableDataAsset {
public:
    std::string questDescription = "Summon Companion";

    // What the quest bar shows after the description: "(3 / 10)", unless a kind overrides it.
    virtual std::string DescribeProgress(const GameplayQuestInstance& quest) const;
    void Fields(FieldList& fields) override;
};

// Returns what the current mission requires if it is of this kind, otherwise null.
//
//     if (const auto* wanted = GetCurrentQuestType<GameplayQuestSummonSO>()) Mark(wanted->targetShopSection);
template <class Kind = GameplayQuestTypeSO>
Kind* GetCurrentQuestType() {
    const GameplayQuestInstance* quest = GetCurrentQuest();
    return quest ? dynamic_cast<Kind*>(quest->GameplayQuestType()) : nullptr;
}

// --- Counted as it happens, even before the mission is reached ---

class GameplayQuestUpgradeDefeatEnemies : public GameplayQuestTypeSO {};

class GameplayQuestSummonSO : public GameplayQuestTypeSO {
public:
    ShopSectionSO* targetShopSection = nullptr;
    void Fields(FieldList& fields) override;
};

// --- Read from what the player has ---

class GameplayQuestUpgradeStatisticSO : public GameplayQuestTypeSO {
public:
    StatisticSO* statisticRelatedModel = nullptr;
    void Fields(FieldList& fields) override;
};

class GameplayQuestUpgradeMineTile : public GameplayQuestTypeSO {};
class GameplayQuestResearchSO : public GameplayQuestTypeSO {};

// --- Places to reach ---

class GameplayQuestLevelSO : public GameplayQuestTypeSO {
public:
    GlobalLevelContext globalLevelContext;
    std::string DescribeProgress(const GameplayQuestInstance& quest) const override;  // "Normal 3-7"
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
class GameplayQuestClearLevelSO : public GameplayQuestLevelSO {};
class GameplayQuestTryLevelSO : public GameplayQuestLevelSO {};  // losing to its boss is enough

class GameplayQuestClearSOPSLevelSO : public GameplayQuestTypeSO {
public:
    InteractiveLevelSO* sopsLevel = nullptr;
    std::string DescribeProgress(const GameplayQuestInstance& quest) const override;  // "Deadplains 2-3"
    void Fields(FieldList& fields) override;
};

class GameplayQuestDungeonSO : public GameplayQuestTypeSO {
public:
    int levelDungeon = 1;
    std::string DescribeProgress(const GameplayQuestInstance&) const override { return ""; }
    void Fields(FieldList& fields) override;
};
class GameplayQuestClearDungeonBossRushSO : public GameplayQuestDungeonSO {};
class GameplayQuestClearDungeonGoldRushSO : public GameplayQuestDungeonSO {};
class GameplayQuestTryDungeonZombieKingSO : public GameplayQuestDungeonSO {};
