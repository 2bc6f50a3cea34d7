#pragma once

#include <algorithm>
#include <string_view>

#include "engine/content/content.h"
#include "player/resources_manager.h"
#include "records/modes/zombie_collection.h"
#include "records/player/player.h"
#include "records/player/player_cards.h"
#include "records/shared.h"
#include "records/visuals/skins.h"
#include "stats/owned_effects_manager.h"

// Functions that change the player or return what he has, for the tests of many rooms.

// Creates a new player from the loaded content, without any scene.
inline PlayerGameplayDataInstance* BeginNewPlayer() {
    Shared<PlayerProfilesInstanceListSO>().SetUnique(AllAssets<PlayerProfileSO>().front()->GetNewInstance());
    return GetPlayerData();
}

// Makes this the furthest stage that the player has reached. He goes on fighting where he is.
inline void Reach(int round, int stage) {
    GetPlayerData()->maxGlobalLevelProgression.currentRound = round;
    GetPlayerData()->maxGlobalLevelProgression.currentStage = stage;
}

// Returns the record of this model, which must be in the list.
template <class Records>
const auto& RecordOf(const Records& records, std::string_view id) {
    return *std::ranges::find(records, id, [](const auto& record) { return record->GetModel()->ID; });
}

// Returns how much the player has, whether it is counted in whole numbers or in big ones.
inline double Owned(ResourceConfigurationSO* kind) {
    return GetOwned(kind).amountInteger + GetOwned(kind).amountIdleNumber.ToDouble();
}

// Returns how much a quest or a letter pays.
template <class Model>
int RewardOf(const char* id) {
    return FindAsset<Model>(id)->rewards.front().specificationNumberInteger;
}

// Gives the player this bonus from the zombie collection, in place of an earlier one.
inline void Raise(StatisticSO* statistic, float percent) {
    ZombieCollectionInstance& zombie = *GetPlayerData()->ZombieCollectionInstanceList.front();
    zombie.Level = 1;
    zombie.Model->StatisticToRise = statistic;
    zombie.Model->RiseAmountPerLevel = Big(percent);
}

// Counts the copies of all gear, skills and companions that the player has.
inline int CountCopies() {
    int copies = 0;
    for (const CardKind kind : {CardKind::Gear, CardKind::Skill, CardKind::Companion}) {
        for (const auto& card : GetPlayerCards(kind)) copies += card->Level->currentAmount;
    }
    return copies;
}

inline double GetAttack() {
    return Singleton<OwnedEffectsManager>::get()->CalculateTotalAttackOwnedAndEquippedEffect(true).ToDouble();
}
