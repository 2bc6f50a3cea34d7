#include "records/player/player.h"

#include "records/battle/tap_power.h"
#include "records/cards/card_operations.h"
#include "records/cards/chests.h"
#include "records/characters/alternative_cast.h"
#include "records/characters/characters.h"
#include "records/liveops/calendars.h"
#include "records/liveops/progression_rewards.h"
#include "records/liveops/vip.h"
#include "records/modes/dungeons.h"
#include "records/modes/zombie_collection.h"
#include "records/new_instances.h"
#include "records/onboarding/lessons.h"
#include "records/player/unlocking.h"
#include "records/shared.h"
#include "records/specialops/special_ops.h"
#include "records/stats/statistics.h"
#include "records/upgrades/perks.h"
#include "records/upgrades/research.h"
#include "records/visuals/skins.h"

namespace {

const AssetClasses<PlayerGameplayDataSO, PlayerProfileSO, PlayerProfilesInstanceListSO,
                   PlayerProfilesModelListSO>
    playerClasses;

// Returns one record for every model in the content files.
template <class Model>
auto GetInstancesOfAll() {
    return GetNewInstances(AllAssets<Model>());
}

}  // namespace

std::shared_ptr<PlayerGameplayDataInstance> PlayerGameplayDataSO::GetInstance() {
    auto player = std::make_shared<PlayerGameplayDataInstance>();
    player->Statistics = GetNewInstances(statistics);
    for (const auto& statistic : player->Statistics) statistic->Setup(1);
    player->UnlockedSlots = GetInstancesOfAll<UnlockeableSlotSO>();
    player->charactersList = GetInstancesOfAll<CharacterUnitSO>();
    if (!player->charactersList.empty()) player->currentPlayerCharacter = player->charactersList.front();
    for (const auto& character : player->charactersList) {
        if (!ModularGrannyEnabler::IsStartingHero(character->GetModel())) continue;
        player->currentPlayerCharacter = character;
        character->IsUnlocked = true;
    }
    if (tapPowerItemSO) player->tapPowerItem = tapPowerItemSO->GetNewInstance();
    player->globalLevelProgression.currentLevelDifficulty = defaultDifficulty;
    player->maxGlobalLevelProgression = player->globalLevelProgression;
    if (chest) player->currentChest = chest->GetNewInstance();

    player->gearPlayerConfiguration.instances = GetInstancesOfAll<GearSO>();
    player->gearPlayerConfiguration.slots = GetInstancesOfAll<GearSlotSO>();
    player->skillPlayerConfiguration.instances = GetInstancesOfAll<SkillSO>();
    for (const UltimateSkillSO* ultimate : AllAssets<UltimateSkillSO>()) {  // not a card that players can own
        std::erase_if(player->skillPlayerConfiguration.instances,
                      [&](const auto& skill) { return skill->GetModel() == ultimate->skill; });
    }
    player->skillPlayerConfiguration.slots = GetInstancesOfAll<SkillSlotSO>();
    player->companionPlayerConfiguration.instances = GetInstancesOfAll<CompanionSO>();
    player->companionPlayerConfiguration.slots = GetInstancesOfAll<CompanionSlotSO>();

    player->perkInstances = GetInstancesOfAll<PerkSO>();
    player->researchInstances = GetInstancesOfAll<ResearchSO>();
    player->questConfiguration.instances = GetInstancesOfAll<GameplayQuestSO>();
    int questIndex = 0;
    for (const auto& quest : player->questConfiguration.instances) quest->questIndex = ++questIndex;
    player->funelInstancesList = GetInstancesOfAll<FunelUnitSO>();
    player->dungeonInstancesList = GetInstancesOfAll<DungeonSO>();
    player->specialOpsMapsInstancesList = GetInstancesOfAll<InteractiveMapSO>();
    player->DailyLoginDataInstancesList = GetInstancesOfAll<DailyLoginDataSO>();
    player->ProgressionRewardsLootInstancesList = GetInstancesOfAll<ProgressionRewardsLootSO>();
    for (const bool isBoss : {false, true}) {
        for (ModularZombieSkinSO* skin : AllAssets<ModularZombieSkinSO>()) {
            if (skin->isBoss != isBoss) continue;
            player->ZombieCollectionInstanceList.push_back(std::make_shared<ZombieCollectionInstance>(skin));
        }
    }
    return player;
}

void PlayerGameplayDataSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("statistics", statistics);
    fields("defaultDifficulty", defaultDifficulty);
    fields("tapPowerItemSO", tapPowerItemSO);
    fields("chest", chest);
}

void PlayerGameplayDataSO::Complete() {
    const std::vector<GlobalLevelDifficultySO*> difficulties = AllAssets<GlobalLevelDifficultySO>();
    if (!defaultDifficulty && !difficulties.empty()) defaultDifficulty = difficulties.front();
}

void PlayerGameplayDataSO::Check(const ContentComplaint& complain) const {
    if (statistics.empty()) complain("statistics is empty");
    for (const StatisticSO* statistic : statistics) {
        if (statistic && !statistic->currencyPurchase)
            complain("statistics: " + statistic->ID + " has no currencyPurchase");
    }
}

PlayerGameplayDataInstance::PlayerGameplayDataInstance()
    : tapPowerItem(std::make_shared<TapPowerItemInstance>()),
      currentChest(std::make_shared<ChestInstance>()) {}

StatisticInstance* PlayerGameplayDataInstance::GetStatistic(const StatisticSO* model) const {
    for (const auto& statistic : Statistics) {
        if (statistic->GetModel() == model) return statistic.get();
    }
    return nullptr;
}

std::vector<std::shared_ptr<SkillInstance>> PlayerGameplayDataInstance::GetPlayerEquipedSkills() const {
    for (const auto& slot : skillPlayerConfiguration.slots) {
        if (slot->isFilled && slot->skillInstance) slot->skillInstance->slotUsed = slot->GetModel();
    }
    return skillPlayerConfiguration.GetEquiped();
}
std::vector<std::shared_ptr<CompanionInstance>> PlayerGameplayDataInstance::GetPlayerEquipedCompanions()
    const {
    return companionPlayerConfiguration.GetEquiped();
}

void PlayerGameplayDataInstance::AddCard(const std::shared_ptr<ICard>& card) { AddCard(Cards{card}); }

void PlayerGameplayDataInstance::AddCard(const Cards& cards) {
    for (const auto& card : cards) {
        CardOperations::CheckIfCardIsFrom(skillPlayerConfiguration.instances, card);
        CardOperations::CheckIfCardIsFrom(companionPlayerConfiguration.instances, card);
        CardOperations::CheckIfCardIsFrom(gearPlayerConfiguration.instances, card);
    }
    OnCardsAdded().Raise();
    OnCardsChanged().Raise();
}

std::shared_ptr<PlayerProfileInstance> PlayerProfileSO::GetInstance() {
    auto profile = std::make_shared<PlayerProfileInstance>();
    profile->playerName = _defaultPlayerName;
    profile->GameplayDataInstance =
        _playerDataSO ? _playerDataSO->GetNewInstance() : std::make_shared<PlayerGameplayDataInstance>();
    return profile;
}

void PlayerProfileSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("_defaultPlayerName", _defaultPlayerName);
    fields("_playerDataSO", _playerDataSO);
}

void PlayerProfileInstance::SetName(std::string_view name) {
    playerName.clear();
    int length = 0;
    for (const char letter : name) {
        const auto byte = static_cast<unsigned char>(letter);
        if (byte < 0x20 || byte == 0x7F || letter == '~' || letter == '|' || letter == '*') continue;
        const bool beginsCharacter = (byte & 0xC0) != 0x80;  // UTF-8
        if (beginsCharacter && ++length > longestName) break;
        playerName += letter;
    }
    onNameUpdated.Raise();
}

std::vector<std::shared_ptr<PlayerProfileInstance>> PlayerProfilesInstanceListSO::GetAllNotIn(
    const PlayerProfilesInstanceListSO& other) const {
    std::vector<std::shared_ptr<PlayerProfileInstance>> others;
    std::ranges::copy_if(GetItems(), std::back_inserter(others),
                         [&](const auto& profile) { return !other.ContainsPlayer(profile); });
    return others;
}

PlayerProfileInstance* GetPlayerProfile() {
    const auto& profiles = Shared<PlayerProfilesInstanceListSO>().GetItems();
    return profiles.empty() ? nullptr : profiles.front().get();
}
PlayerGameplayDataInstance* GetPlayerData() {
    PlayerProfileInstance* profile = GetPlayerProfile();
    return profile ? profile->GameplayDataInstance.get() : nullptr;
}
