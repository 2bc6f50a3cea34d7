#include "characters/player_profile_manager.h"

#include "records/characters/characters.h"
#include "records/player/player.h"
#include "startup/saving/persistency_manager.h"

void PlayerProfileManager::Rename(std::string typed) {
    std::erase(typed, ' ');
    PlayerProfileInstance& profile = *GetPlayerProfile();
    profile.SetName(typed);
    if (profile.GetName().empty()) profile.SetName("Soldier");
    ForceSaveAll();
}

int PlayerProfileManager::CountTotalLevels() {
    int total = 0;
    for (const auto& character : GetPlayerData()->charactersList) {
        if (character->IsUnlocked) total += character->GetLevel();
    }
    return total;
}
