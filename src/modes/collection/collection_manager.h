#pragma once

#include "engine/content/asset.h"
#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "records/modes/zombie_collection.h"

// How many of one look must have fallen for each level, in rising order.
class ZombieCollectionLevelKillsTablesContainerSO : public Asset {
public:
    std::vector<int> zombieNormalKills, zombieBossKills;

    int GetNextLevelKills(const ZombieCollectionInstance& entry) const;  // 0 at the last level
    int GetNextLevel(const ZombieCollectionInstance& entry) const;       // the one that its kills reach

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// Counts the fallen by their looks. The levels that they add up to wait until the player takes them.
class CollectionManager : public Component {
public:
    Event<> OnChanged;

    static const ZombieCollectionLevelKillsTablesContainerSO& GetTables();
    static bool HasLevelToTake(const ZombieCollectionInstance& entry);
    static bool HasAnyLevelToTake();

    void AddZombieKill(ModularZombieSkinSO& skin);
    void UpgradeAll();

    void Start() override;

private:
    void CheckIfShowButtonNotification();
};

void BuildCollection();
