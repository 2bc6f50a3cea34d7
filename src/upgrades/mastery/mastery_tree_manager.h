#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "records/player/resources.h"
#include "records/upgrades/perks.h"

// A tree of perks: all that are paid with its points. Its ID names its tab.
class MasteryTreeSO : public Asset {
public:
    // Which levels of the heroes have paid its points, one each.
    enum class Levels { UpToTheCap, AboveTheCap };
    friend EnumNames NamesOf(Levels) { return {"UpToTheCap", "AboveTheCap"}; }

    ResourceConfigurationSO* points = nullptr;
    Levels countsLevels = Levels::UpToTheCap;
    int resetPerksCost = 10;  // gems
    Color color;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// Spends the points that heroes earn with their levels on perks, and gives them back.
class MasteryTreeManager : public Component {
public:
    static std::vector<PerkInstance*> ListPerks(const MasteryTreeSO& tree);
    static bool IsUnlocked(const PerkInstance& perk);
    static bool IsFull(const PerkInstance& perk) { return perk.levelPerk == perk.GetModel()->maxPerkLevel; }
    static ResourceAmount GetCost(const PerkInstance& perk);
    static bool CanUpgrade(const PerkInstance& perk);
    static bool HasSpentPoints(const MasteryTreeSO& tree);

    // Both answer whether it was done.
    bool UpgradePerk(PerkInstance& perk);
    bool ResetPerks(const MasteryTreeSO& tree);

    void Start() override;

private:
    Routine WatchPoints();
    static void CheckForNotification();
};

void BuildMastery();
