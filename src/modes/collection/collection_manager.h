#pragma once

#include "engine/content/asset.h"
#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "records/modes/zombie_collection.h"

// How many zombies of one look must be killed for each level, in ascending order.
class ZombieCollectionLevelKillsTablesContainerSO : public Asset {
public:
    std::vector<int> zombieNormalKills, zombieBossKills;

    int GetNextLevelKills(const ZombieCollectionInstance& entry) const;  // 0 at the last level
    int GetNextLevel(const ZombieCollectionInstance& entry) const;  // the level that the kills have earned

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// Counts killed zombies by their looks. The levels that this earns wait until the player claims them.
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
