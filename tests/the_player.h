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

// What the tests of many rooms do to the player, and ask about him.

// Of the content that is loaded, without any scene.
inline PlayerGameplayDataInstance* BeginNewPlayer() {
    Shared<PlayerProfilesInstanceListSO>().SetUnique(AllAssets<PlayerProfileSO>().front()->GetNewInstance());
    return GetPlayerData();
}

// Makes it the furthest that he came; he goes on fighting where he is.
inline void Reach(int round, int stage) {
    GetPlayerData()->maxGlobalLevelProgression.currentRound = round;
    GetPlayerData()->maxGlobalLevelProgression.currentStage = stage;
}

// The record of this model, which must be among them.
template <class Records>
const auto& RecordOf(const Records& records, std::string_view id) {
    return *std::ranges::find(records, id, [](const auto& record) { return record->GetModel()->ID; });
}

// Of a resource that is counted in whole numbers, or in big ones.
inline double Owned(ResourceConfigurationSO* kind) {
    return GetOwned(kind).amountInteger + GetOwned(kind).amountIdleNumber.ToDouble();
}

// His only bonus from the zombie collection.
inline void Raise(StatisticSO* statistic, float percent) {
    ZombieCollectionInstance& zombie = *GetPlayerData()->ZombieCollectionInstanceList.front();
    zombie.Level = 1;
    zombie.Model->StatisticToRise = statistic;
    zombie.Model->RiseAmountPerLevel = Big(percent);
}

// Of all the gear, skills and companions that the player has.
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
