#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "records/player/resources.h"
#include "records/upgrades/perks.h"

// A perk tree. It contains all perks that are bought with its points. Its ID is also the name of its tab.
class MasteryTreeSO : public Asset {
public:
    // Which levels of the heroes give points for this tree: one point for each level gained.
    enum class Levels { UpToTheCap, AboveTheCap };
    friend EnumNames NamesOf(Levels) { return {"UpToTheCap", "AboveTheCap"}; }

    ResourceConfigurationSO* points = nullptr;
    Levels countsLevels = Levels::UpToTheCap;
    int resetPerksCost = 10;  // gems
    Color color;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// Spends the points that heroes earn with their levels on perks, and returns them when perks are reset.
class MasteryTreeManager : public Component {
public:
    static std::vector<PerkInstance*> ListPerks(const MasteryTreeSO& tree);
    static bool IsUnlocked(const PerkInstance& perk);
    static bool IsFull(const PerkInstance& perk) { return perk.levelPerk == perk.GetModel()->maxPerkLevel; }
    static ResourceAmount GetCost(const PerkInstance& perk);
    static bool CanUpgrade(const PerkInstance& perk);
    static bool HasSpentPoints(const MasteryTreeSO& tree);

    // Both return whether they succeeded.
    bool UpgradePerk(PerkInstance& perk);
    bool ResetPerks(const MasteryTreeSO& tree);

    void Start() override;

private:
    Routine WatchPoints();
    static void CheckForNotification();
};

void BuildMastery();
