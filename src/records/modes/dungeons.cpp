#include "records/modes/dungeons.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/content/content.h"
#include "engine/interface/window_names.h"
#include "engine/sound/audio_clip.h"
#include "framework/number_text.h"
#include "records/battle/campaign.h"
#include "records/battle/enemies.h"
#include "records/battle/environments.h"
#include "records/cards/summons.h"
#include "records/player/player.h"
#include "records/player/resources.h"
#include "records/player/unlocking.h"
#include "records/startup/game_scenes.h"
#include "records/visuals/skins.h"

const AssetClasses<DungeonSO, BossRushDungeonSO, GoldRushDungeonSO, ZombieKingDungeonSO> dungeonClasses;

namespace {

// Returns a row for each round of the campaign, taken from the round's last stage.
std::vector<IdleNumber> FollowCampaign(const CampaignPaceSO& pace,
                                       IdleNumber CampaignPaceSO::Strength::* column, double factor,
                                       std::size_t levels) {
    std::vector<IdleNumber> table;
    for (int tier = 1; tier <= static_cast<int>(pace.growthByTier.size()); ++tier) {
        const std::vector<CampaignPaceSO::Strength> stages = pace.GetStages(tier);
        for (std::size_t row = stagesPerRound - 1; row < stages.size(); row += stagesPerRound)
            table.push_back(stages[row].*column * Big(factor));
    }
    table.resize(std::min(table.size(), levels));
    return table;
}

int ReadCount(const std::string& text) {
    int count = 0;
    return ReadAmount(text, count) ? count : 0;
}

}  // namespace

// --- All dungeons ---

std::string DungeonSO::GetCodeName() const {
    std::string name = dungeonName;
    std::erase(name, ' ');
    return name;
}

void DungeonSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("dungeonName", dungeonName);
    fields("unlockeableSlotSO", unlockeableSlotSO);
    fields("dungeonKeySO", dungeonKeySO);
    fields.Optional("rewardCurrencySO", rewardCurrencySO);
    fields("dungeonGameModeSO", dungeonGameModeSO);
    fields("dungeonEnvironmentSO", dungeonEnvironmentSO);
    fields("music", music);
    fields("secondsTimer", secondsTimer);
    fields("task", task);
    fields("color", color);
    fields("tarselRudoreBackgroundSprite", tarselRudoreBackgroundSprite);
    fields("tarselRudoreTypeSprite", tarselRudoreTypeSprite);
    fields("lineUp", lineUp);
}

void DungeonSO::CheckPlayable(const ContentComplaint& complain) const {
    CheckWindowName(complain, "dungeonName", dungeonName);
    if (lineUp.empty()) complain("lineUp is empty");
    if (secondsTimer < 1) complain("secondsTimer must be at least 1");
}

void LevelDungeonSO::Fields(FieldList& fields) {
    DungeonSO::Fields(fields);
    fields("pace", pace);
    fields("lifeFactor", lifeFactor);
    fields("bossLifeAmounts", bossLifeAmounts);
}

void LevelDungeonSO::CheckTable(const ContentComplaint& complain, std::string_view name,
                                const std::vector<IdleNumber>& table) const {
    if (table.empty() || table.size() != bossLifeAmounts.size())
        complain(fmt::format("{} has {} rows for {} levels", name, table.size(), CountLevels()));
}

// --- Boss rush ---

IdleNumber BossRushDungeonSO::GetBossLife(int level, int boss) const {
    const auto bosses = static_cast<double>(modularBossList.size());
    const double fromAverage = bosses > 1 ? 2 * boss / (bosses - 1) - 1 : 0;  // -1 to 1
    return bossLifeAmounts[level] / Big(bosses) * Percent(100 + fromAverage * bossLifePercentage);
}

void BossRushDungeonSO::Fields(FieldList& fields) {
    LevelDungeonSO::Fields(fields);
    fields("bossLifePercentage", bossLifePercentage);
    fields("modularBossList", modularBossList);
    fields("attackFactor", attackFactor);
    fields("bossATKAmounts", bossATKAmounts);
    fields("bossGemAmounts", bossGemAmounts);
}

void BossRushDungeonSO::Complete() {
    if (!pace) return;
    bossLifeAmounts =
        FollowCampaign(*pace, &CampaignPaceSO::Strength::life, lifeFactor, bossGemAmounts.size());
    bossATKAmounts =
        FollowCampaign(*pace, &CampaignPaceSO::Strength::attack, attackFactor, bossGemAmounts.size());
}

void BossRushDungeonSO::Check(const ContentComplaint& complain) const {
    CheckPlayable(complain);
    CheckTable(complain, "bossATKAmounts", bossATKAmounts);
    CheckTable(complain, "bossGemAmounts", bossGemAmounts);
    if (modularBossList.empty()) complain("modularBossList is empty");
    if (bossLifePercentage >= 100) complain("bossLifePercentage leaves the first boss no life");
    if (!rewardCurrencySO || rewardCurrencySO->resourceType != ResourceDataType::isInteger)
        complain("rewardCurrencySO must be counted in whole numbers");
}

// --- Gold rush ---

void GoldRushDungeonSO::Fields(FieldList& fields) {
    LevelDungeonSO::Fields(fields);
    fields("modularBoss", modularBoss);
    fields("bossGoldAmounts", bossGoldAmounts);
}

void GoldRushDungeonSO::Complete() {
    if (pace)
        bossLifeAmounts =
            FollowCampaign(*pace, &CampaignPaceSO::Strength::life, lifeFactor, bossGoldAmounts.size());
}

void GoldRushDungeonSO::Check(const ContentComplaint& complain) const {
    CheckPlayable(complain);
    CheckTable(complain, "bossGoldAmounts", bossGoldAmounts);
    if (!rewardCurrencySO || rewardCurrencySO->resourceType != ResourceDataType::isIdleNumber)
        complain("rewardCurrencySO must be counted in big numbers");
}

// --- Zombie king ---

void ZombieKingDungeonSO::Fields(FieldList& fields) {
    DungeonSO::Fields(fields);
    fields("zombieKingEnemy", zombieKingEnemy);
    fields("lifeMultiplierBase", lifeMultiplierBase);
    fields("atkMultiplierBase", atkMultiplierBase);
    fields("infiniteLifeFactor", infiniteLifeFactor);
    fields("infiniteAtkFactor", infiniteAtkFactor);
    fields("allowedRarities", allowedRarities);
    fields("permitedShopSections", permitedShopSections);
}

void ZombieKingDungeonSO::Check(const ContentComplaint& complain) const {
    CheckPlayable(complain);
    if (lifeMultiplierBase.value <= 0) complain("lifeMultiplierBase must be above 0");
    if (infiniteLifeFactor <= Big(1)) complain("infiniteLifeFactor must be above 1");
    if (allowedRarities.empty() || permitedShopSections.empty())
        complain("allowedRarities or permitedShopSections is empty");
}

// --- The player's record ---

int DungeonInstance::GetRecord() const { return ReadCount(record); }

int DungeonInstance::GetHighestOpenLevel() const {
    const auto* levels = dynamic_cast<const LevelDungeonSO*>(GetModel());
    return levels ? std::min(GetRecord(), levels->CountLevels() - 1) : 0;
}

int DungeonInstance::GetSelectedLevel() const {
    return std::min(ReadCount(selectedRecord), GetHighestOpenLevel());
}

void DungeonInstance::SelectLevel(int level) {
    selectedRecord = std::to_string(std::clamp(level, 0, GetHighestOpenLevel()));
}

void DungeonInstance::ClearSelectedLevel() {
    const int level = GetSelectedLevel();
    if (level != GetRecord()) return;
    record = std::to_string(level + 1);
    SelectLevel(level + 1);
}

// This always finds one: players have a record of every dungeon, even of those that are newer than their
// save.
DungeonInstance& GetDungeonInstance(const DungeonSO& dungeon) {
    return **std::ranges::find_if(GetPlayerData()->dungeonInstancesList,
                                  [&](const auto& record) { return record->GetModel() == &dungeon; });
}

Event<>& OnDungeonExitted() {
    static Event<> event;
    return event;
}

Event<>& OnUpDungeon() {
    static Event<> event;
    return event;
}

Event<>& OnBossRushCompleted() {
    static Event<> event;
    return event;
}

Event<>& OnGoldRushCompleted() {
    static Event<> event;
    return event;
}

Event<>& OnZombieKingCompleted() {
    static Event<> event;
    return event;
}
