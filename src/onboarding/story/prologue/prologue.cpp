#include "onboarding/story/prologue/prologue.h"

#include <algorithm>

#include "battle/battlefield.h"
#include "battle/mode_managers.h"
#include "engine/content/named_asset.h"
#include "liveops/doublespeed/time_acceleration_manager.h"
#include "onboarding/story/prologue/prologue_manager.h"
#include "platform/preferences.h"
#include "records/battle/enemies.h"
#include "records/battle/environments.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/player/player_cards.h"
#include "records/preference_names.h"
#include "records/stats/statistics.h"
#include "savecodec/optimized_persistence_manager.h"
#include "startup/saving/persistency_manager.h"
#include "startup/scenes/game_modes.h"
#include "widgets/unlock_information_display.h"

const AssetClasses<PrologueSO> prologueClasses;

void BorrowedStatistic::Fields(FieldList& fields) {
    fields("statistic", statistic);
    fields("level", level);
}

void PrologueSO::Fields(FieldList& fields) {
    fields("playerName", playerName);
    fields("character", character);
    fields("gear", gear);
    fields("skills", skills);
    fields("skillLevel", skillLevel);
    fields("statistics", statistics);
    fields("prologueEnvironmentSO", prologueEnvironmentSO);
    fields("difficultySO", difficultySO);
    fields("wavesEnemies", wavesEnemies);
    fields("bossWaveEnemies", bossWaveEnemies);
    fields("bossEnemy", bossEnemy);
    fields("waveEnemyAmount", waveEnemyAmount);
    fields("waveAmount", waveAmount);
    fields("delayBetweenWaves", delayBetweenWaves);
    fields("delayWaveToBossWave", delayWaveToBossWave);
    fields("delayToSpawnBoss", delayToSpawnBoss);
    fields("startDialogueText", startDialogueText);
    fields("endDialogueText", endDialogueText);
}

void PrologueSO::Check(const ContentComplaint& complain) const {
    if (wavesEnemies.empty()) complain("wavesEnemies is empty");
    const auto isNoCard = [](const ICardModel* model) { return model && !model->rarity; };
    if (std::ranges::any_of(gear, isNoCard) || std::ranges::any_of(skills, isNoCard))
        complain("gear and skills need a rarity: nobody can own them without");
}

namespace {

const NamedAsset<PrologueSO> prologue("prologue");
const NamedAsset<GameSceneSO> comicScene("Comic");
const NamedAsset<GameSceneEventSO> loadScene("loadScene");

void BecomeNewPlayer() {
    Singleton<OptimizedPersistenceManager>::get()->SetDefaultDataInstances();
    preferences::SetText(preferences::skillsOnAuto, "false");
}

template <class Card>
std::shared_ptr<Card> Borrow(const ICardModel* model) {
    const auto card = std::static_pointer_cast<Card>(FindPlayerCard(model));
    card->Level->currentAmount = 1;
    return card;
}

// Builds the soldier from a new player's records, so that nothing is left over from an earlier prologue.
void CreateProloguePlayer() {
    if (auto* speed = Singleton<TimeAccelerationManager>::get()) speed->StopAccelerating();
    PlayerGameplayDataInstance& player = *GetPlayerData();
    GetPlayerProfile()->SetName(prologue->playerName);
    player.currentPlayerCharacter = *std::ranges::find(player.charactersList, prologue->character,
                                                       [](const auto& hero) { return hero->GetModel(); });
    player.maxGlobalLevelProgression.currentLevelDifficulty = prologue->difficultySO;
    player.globalLevelProgression = player.maxGlobalLevelProgression;

    for (const auto& [statistic, level] : prologue->statistics) player.GetStatistic(statistic)->Setup(level);
    for (const GearSO* gear : prologue->gear)
        player.gearPlayerConfiguration.Equip(Borrow<GearInstance>(gear));
    SkillPlayerConfiguration& skills = player.skillPlayerConfiguration;
    for (std::size_t i = 0; i < std::min(prologue->skills.size(), skills.slots.size()); ++i) {
        skills.slots[i]->IsUnlocked = true;
        skills.FillSlot(*skills.slots[i], Borrow<SkillInstance>(prologue->skills[i]));
        skills.slots[i]->skillInstance->Level->currentLevel = prologue->skillLevel;
    }
    OnRecalculateTotalPower().Raise();
}

}  // namespace

void BuildPrologue() {
    PersistencyManager::get()->allowSave = false;
    BecomeNewPlayer();
    CreateProloguePlayer();
    if (auto* modes = Singleton<GlobalGameModeManager>::get(); modes && modes->loadingScreen) {
        modes->loadingScreen->Hide();
    }

    BuildModeManagers();
    BuildNotices();
    BuildBattlefield();
    BuildPrologueManager(*prologue).PrologueFinished.Add(*PersistencyManager::get(), EndPrologue);
}

void EndPrologue() {
    Singleton<OptimizedPersistenceManager>::get()->oldData.clear();
    BecomeNewPlayer();
    preferences::Delete(PersistencyManager::prologueDue);
    PersistencyManager::get()->allowSave = true;
    ForceSaveAll();
    loadScene->RaiseEvent(comicScene);
}
