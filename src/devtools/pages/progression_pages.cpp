// Pages for the player's progress and belongings.

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "devtools/pages/dev_page.h"
#include "engine/content/named_asset.h"
#include "modes/collection/collection_manager.h"
#include "platform/log.h"
#include "records/characters/characters.h"
#include "records/modes/zombie_collection.h"
#include "records/player/player.h"
#include "records/player/player_cards.h"
#include "records/specialops/special_ops.h"
#include "records/stats/statistics.h"
#include "stats/owned_effects_manager.h"

namespace {

constexpr int givenVeteranPoints = 9999, givenCopies = 15, lastCollectionLevel = 100, allStars = 3;

const NamedAsset<RaritySO> nftRarity("unique");

struct StatisticButton {
    const char* caption;
    NamedAsset<StatisticSO> statistic;
};
using NamedStatistic = NamedAsset<StatisticSO>;
const StatisticButton statistics[] = {
    {"Set ATK", NamedStatistic("attack")},
    {"Set HP", NamedStatistic("health")},
    {"Set HP Recovery", NamedStatistic("health_recovery")},
    {"Set ATK Speed", NamedStatistic("attack_speed")},
    {"Set CRIT Chance", NamedStatistic("critical_chance")},
    {"Set CRIT Damage", NamedStatistic("critical_damage")},
    {"Set DOUBLE SHOT", NamedStatistic("double_shot")},
    {"Set TRIPLE SHOT", NamedStatistic("triple_shot")},
    {"Set ADV ATK", NamedStatistic("advanced_attack")},
    {"Set NORMAL DMG", NamedStatistic("normal_enemy_damage")},
};

struct Preset {
    int tier, round, stage;
    std::array<int, 6> levels;  // of the first six statistics above; `Jump` adds one more level
};
constexpr std::array lateLevels = {1000, 1000, 1000, 198, 799, 1299};
constexpr Preset presets[] = {
    {1, 3, 1, {199, 124, 124, 74, 64, 64}},
    {1, 5, 1, {349, 299, 299, 134, 198, 249}},
    {1, 7, 1, {649, 649, 599, 198, 249, 499}},
    {1, 9, 1, lateLevels},
    {2, 5, 1, lateLevels},
    {2, 9, 1, lateLevels},
    {3, 5, 1, lateLevels},
    {3, 10, 10, lateLevels},
    {4, 5, 1, lateLevels},
    {4, 10, 10, lateLevels},
    {5, 5, 1, lateLevels},
    {5, 10, 10, lateLevels},
};

void RecountAndSave() {
    OnRecalculateTotalPower().Raise();
    SaveAll();
}

class AdvanceLevel : public PlayerPage {
public:
    AdvanceLevel() : PlayerPage("Advance Level") {}

private:
    void Draw(DevToolLayout& layout, PlayerGameplayDataInstance& player) override {
        const GlobalLevelProgression& now = player.globalLevelProgression;
        layout.Label(fmt::format("Current Level: {}-{}", now.currentRound, now.currentStage));
        if (layout.Button("Next Stage")) Move(player, 0, 1);
        if (layout.Button("Previous Stage")) Move(player, 0, -1);
        if (layout.Button("Next Round")) Move(player, 1, 0);
        if (layout.Button("Previous Round")) Move(player, -1, 0);
    }

    // Moves the current and the best position separately. Neither can leave the campaign.
    static void Move(PlayerGameplayDataInstance& player, int rounds, int stages) {
        for (auto* position : {&player.globalLevelProgression, &player.maxGlobalLevelProgression}) {
            const int round = position->currentRound + rounds, stage = position->currentStage + stages;
            if (round < 1 || round > roundsPerDifficulty || stage < 1 || stage > stagesPerRound) {
                LogWarning(fmt::format("There is no level {}-{}", round, stage));
                continue;
            }
            position->currentRound = round;
            position->currentStage = stage;
        }
    }
};

class GetLastQuestID : public PlayerPage {
public:
    GetLastQuestID() : PlayerPage("Get Last Quest ID") {}

private:
    // Logs the mission's place in the chain, because its ID is a name and not a number.
    void Draw(DevToolLayout& layout, PlayerGameplayDataInstance& player) override {
        if (!layout.Button("Get Last Quest ID")) return;
        const auto& chain = player.questConfiguration.instances;
        LogInfo(fmt::format("Last Quest ID: {}", chain.empty() ? 0 : chain.back()->questIndex));
    }
};

class GetMaxVeteranPoints : public PlayerPage {
public:
    GetMaxVeteranPoints() : PlayerPage("Get Max Veteran Points") {}

private:
    void Draw(DevToolLayout& layout, PlayerGameplayDataInstance& player) override {
        if (!layout.Button("Get Max Veteran Points")) return;
        for (const auto& character : player.charactersList) character->VeteranPoints = givenVeteranPoints;
        LogInfo("Veteran Points Added");
    }
};

class JumpToProgression : public PlayerPage {
public:
    JumpToProgression() : PlayerPage("Jump To Progression") {}

private:
    void Draw(DevToolLayout& layout, PlayerGameplayDataInstance& player) override {
        layout.Label("Jump To progression");
        const auto difficulties = AllAssets<GlobalLevelDifficultySO>();
        for (const Preset& preset : presets) {
            const auto found =
                std::ranges::find(difficulties, preset.tier, &GlobalLevelDifficultySO::difficultyTier);
            if (found == difficulties.end()) continue;
            if (layout.Button(
                    fmt::format("{} {}-{}", (*found)->difficultyName, preset.round, preset.stage))) {
                Jump(player, preset, **found);
            }
        }
    }

    static void Jump(PlayerGameplayDataInstance& player, const Preset& preset,
                     GlobalLevelDifficultySO& difficulty) {
        player.globalLevelProgression.currentRound = preset.round;
        player.globalLevelProgression.currentStage = preset.stage;
        player.globalLevelProgression.currentLevelDifficulty = &difficulty;
        for (std::size_t i = 0; i < preset.levels.size(); ++i) {
            StatisticInstance* statistic = player.GetStatistic(statistics[i].statistic);
            if (!statistic) continue;
            statistic->level = std::min(preset.levels[i], statistic->GetModel()->maxLevel - 1);
            statistic->Upgrade();
        }
        SaveAll();
    }
};

class SaveAllAction : public DevPage {
public:
    SaveAllAction() : DevPage("Save All") {}
    void DrawTool(DevToolLayout& layout) override {
        if (layout.Button("Save All")) SaveAll();
    }
};

class TurnOnOffCollectionOwnedEffects : public PlayerPage {
public:
    TurnOnOffCollectionOwnedEffects() : PlayerPage("Turn On/Off Collection Bonus") {}

private:
    void Draw(DevToolLayout& layout, PlayerGameplayDataInstance& player) override {
        layout.Label("Turn On/Off Collection Bonus");
        for (const bool counts : {true, false}) {
            if (!layout.Button(counts ? "Turn On" : "Turn Off")) continue;
            if (auto* effects = Singleton<OwnedEffectsManager>::get()) effects->collectionCounts = counts;
            RecountAndSave();
        }
        if (!layout.Button("Level Up All Zombies")) return;
        for (const auto& entry : player.ZombieCollectionInstanceList) {
            if (entry->Level < lastCollectionLevel) ++entry->Level;
        }
        if (auto* collection = Singleton<CollectionManager>::get()) collection->UpgradeAll();
        RecountAndSave();
    }
};

class UnlockSpecialOpsLevels : public PlayerPage {
public:
    UnlockSpecialOpsLevels() : PlayerPage("Unlock SpecialOps Levels") {}

private:
    void Draw(DevToolLayout& layout, PlayerGameplayDataInstance& player) override {
        layout.Label("Unlock SpecialOps Levels");
        if (layout.Button("Unlock All")) ChangeAll(player, [](auto& level) { level.isCompleted = true; });
        if (layout.Button("Complete All"))
            ChangeAll(player, [](auto& level) { level.starsGetted = allStars; });
    }

    static void ChangeAll(PlayerGameplayDataInstance& player, void (*change)(InteractiveLevelInstance&)) {
        for (const auto& map : player.specialOpsMapsInstancesList) {
            for (const auto& zone : map->MapZonesInstances) {
                for (const auto& level : zone->ZoneLevelsInstances) change(*level);
            }
        }
        SaveAll();
    }
};

class UpgradeAllItemsOneLevel : public PlayerPage {
public:
    UpgradeAllItemsOneLevel() : PlayerPage("Upgrade All Items One Level") {}

private:
    void Draw(DevToolLayout& layout, PlayerGameplayDataInstance&) override {
        layout.Label("Upgrade Companions, Gears, Skills 1 Level");
        if (layout.Button("Upgrade Items")) ChangeAll(GiveCopies);
        layout.Label("Reduce Companions, Gears, Skills 1 Level");
        if (layout.Button("Downgrade Items")) ChangeAll(Downgrade);
    }

    static void GiveCopies(ICard& card) {
        if (!card.Level->IsMaxLevel() && card.CardRarity() != nftRarity)
            card.Level->currentAmount += givenCopies;
    }

    static void Downgrade(ICard& card) {
        LevelAttributeInstance& level = *card.Level;
        if (level.currentLevel < 2) return;
        --level.currentLevel;
        // At level 1, a card without a copy would count as never obtained, even if it is equipped.
        level.currentAmount = level.currentLevel == 1 ? 1 : 0;
        if (card.CardFormula())
            level.targetAmount = card.CardFormula()->CheckNextLevelCards(level.currentLevel);
    }

    static void ChangeAll(void (*change)(ICard&)) {
        for (const CardKind kind : {CardKind::Gear, CardKind::Skill, CardKind::Companion}) {
            for (const auto& card : GetPlayerCards(kind)) change(*card);
        }
        RecountAndSave();
        OnCardsChanged().Raise();
    }
};

class UpgradeStats : public PlayerPage {
public:
    UpgradeStats() : PlayerPage("Statistics Debug Upgrades") {}

private:
    void Draw(DevToolLayout& layout, PlayerGameplayDataInstance& player) override {
        layout.Label("Statistics Upgrade");
        statisticLevel = layout.TextField("Level", statisticLevel);
        maxLevel = layout.CheckBox("Is Level Maxed?", maxLevel);
        for (const auto& [caption, model] : statistics) {
            StatisticInstance* statistic = player.GetStatistic(model);
            if (statistic && layout.Button(caption)) SetLevel(*statistic);
        }
    }

    void SetLevel(StatisticInstance& statistic) const {
        statistic.locked = false;
        const int last = statistic.GetModel()->maxLevel;
        const std::optional<int> wanted = maxLevel ? last : ReadTypedNumber(statisticLevel);
        if (!wanted) return;
        statistic.level = std::clamp(*wanted, 1, last) - 1;
        statistic.Upgrade();
        SaveAll();
    }

    std::string statisticLevel;
    bool maxLevel = false;
};

const DevComponents<AdvanceLevel, GetLastQuestID, GetMaxVeteranPoints, JumpToProgression, SaveAllAction,
                    TurnOnOffCollectionOwnedEffects, UnlockSpecialOpsLevels, UpgradeAllItemsOneLevel,
                    UpgradeStats>
    pages;

}  // namespace
