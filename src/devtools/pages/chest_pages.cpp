// Pages for the idle chest, its bonus and the flying chest.

#include "cards/chests/flying_chest_manager.h"
#include "devtools/pages/dev_page.h"
#include "engine/content/content.h"
#include "platform/application.h"
#include "platform/files.h"
#include "platform/log.h"
#include "records/cards/chests.h"
#include "records/player/player.h"

namespace {

DateTime MinutesAgo(std::int64_t minutes) { return TarselDateTimeParser::DateTimeUtcNow() - minutes * 60; }

// Calculates the idle chest's gold at every stage of the campaign, without the player's bonuses.
class CalculateChestTool : public PlayerPage {
public:
    CalculateChestTool() : PlayerPage("Calculate Chest Gold") {}

private:
    void Draw(DevToolLayout& layout, PlayerGameplayDataInstance& player) override {
        stringToEditMin = layout.TextField("Minutes", stringToEditMin);
        if (layout.Button("Calculate Gold Chest")) CalculateGold(*player.currentChest->GetModel());
    }

    void CalculateGold(const ChestSO& chest) const {
        const std::string path = TheApplication().dataFolder + "/CalculateGold.json";
        if (ReadFile(path).state == FileContent::State::Missing)
            return LogError("File does not exist: " + path);
        const std::optional<int> minutes = ReadTypedNumber(stringToEditMin);
        if (!minutes) return;

        std::string table;
        for (const auto* difficulty : AllAssets<GlobalLevelDifficultySO>()) {
            const int enemies = (difficulty->minEnemiesPerWave + difficulty->maxEnemiesPerWave) / 2;
            const IdleNumber factor = difficulty->bossGoldMultiplierDifficulty *
                                      Big(difficulty->wavesPerMinute * enemies) *
                                      Big(chest.offlineMultiplier) * Big(*minutes);
            for (const IdleNumber gold : difficulty->bossGoldAmounts)
                table += (gold * factor).ToString() + "\n";
        }
        LogInfo(table);
        WriteFile(path, table);
    }

    std::string stringToEditMin = "60";
};

class ChestDevAction : public PlayerPage {
public:
    ChestDevAction() : PlayerPage("Chest test actions") {}

private:
    void Draw(DevToolLayout& layout, PlayerGameplayDataInstance& player) override {
        layout.Label("Chest");
        sessiontPlaytimeString = layout.TextField("Minutes in it", sessiontPlaytimeString);
        if (layout.Button("Set Chest session playtime")) ApplyDebugTime(*player.currentChest);

        layout.Label("Bonus Chest");
        bonusTimeToUnlockString = layout.TextField("Minutes left", bonusTimeToUnlockString);
        if (layout.Button("Set Bonus Chest time to unlock")) ApplyDebugBonusTime(*player.currentChest);

        auto* flying = Singleton<FlyingChestManager>::get();
        if (!flying) return;
        layout.Label("Flying Chest");
        if (layout.Button("Force Spawn Gold Flying Chest")) flying->Spawn(FlyingChestType::gold);
        if (layout.Button("Force Spawn Gem Flying Chest")) flying->Spawn(FlyingChestType::gem);
    }

    void ApplyDebugTime(ChestInstance& chest) {
        const std::optional<int> minutes = ReadTypedNumber(sessiontPlaytimeString);
        if (!minutes) return;
        if (*minutes != 0) customSessionPlaytime = *minutes;
        chest.oldDate = MinutesAgo(customSessionPlaytime);
    }

    void ApplyDebugBonusTime(ChestInstance& chest) const {
        const std::optional<std::int64_t> minutes = ReadTypedNumber(bonusTimeToUnlockString);
        if (minutes) chest.lastBonusDate = MinutesAgo(chest.GetModel()->bonusCooldownTime - *minutes);
    }

    std::string sessiontPlaytimeString = "10", bonusTimeToUnlockString = "60";
    int customSessionPlaytime = 0;  // the last number typed, used again if the developer types 0
};

const DevComponents<CalculateChestTool, ChestDevAction> pages;

}  // namespace
