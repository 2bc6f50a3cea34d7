#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "framework/idle_number.h"
#include "records/modes/zombie_king_summon_data.h"

class PlayerProfilesInstanceListSO;

// Converts the player's state to a text and back (records/save_text.h), and reads some of the game server's
// replies, which have the same format. It does not store or send saves itself, and it survives scene changes.
class OptimizedPersistenceManager : public Component {
public:
    std::string oldData;               // the last save that was loaded or sent; empty if sending it failed
    int newPlayerSeed = 0;             // the random seed that the server gave a new player
    bool firstTimeDataLoaded = false;  // true once the player's state is in memory
    Event<> OnPersistenceDataGenerated, OnPersistenceDataLoaded;

    // --- The player's state (save_groups.cpp describes it) ---
    // Also counts the time played since the last call, and dates the save.
    std::string GeneratePersistanceSaveDataString();
    // Records that are missing from the text are set as for a new player. So the game can go on after any
    // text, but check with `IsSaveText` before you give up the current state.
    void SetDataInstances(const std::string& globalData);
    // Replaces the state with that of a new player (new_player.cpp).
    void SetDefaultDataInstances();
    static PlayerProfilesInstanceListSO& GetPlayerDataContainer();
    // The power by which players are ranked. The gun's damage does not include the attack blessing, which
    // only lasts for a while.
    static IdleNumber CalculateTotalPower();

    // --- Texts from the server (server_texts.cpp) ---
    // Empty if the text cannot be used. Single numbers that cannot be read get default values.
    static std::optional<IdleNumber> ImportGoldRushReward(std::string_view dataFromServer);
    static std::optional<ZombieKingSummonData> ImportZombieKingSummonData(std::string_view dataFromServer);
    // Each replaces a whole table of summon odds. A text without a single row changes nothing.
    static void ImportSummonProbabilities(std::string_view dataFromServer);
    static void ImportTagsProbabilities(std::string_view dataFromServer);

    // --- Which mails are claimed or deleted (mailbox_flags.cpp) ---
    // Makes all mails available again, except those that come only once.
    static void RefreshMailBox();
    // Marks mails that come only once as claimed and deleted, until the server lists them.
    static void SetExcludedMailboxPrefs();
};
