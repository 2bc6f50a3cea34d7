#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "framework/idle_number.h"
#include "records/modes/zombie_king_summon_data.h"

class PlayerProfilesInstanceListSO;

// Turns the player's whole state into one text and back (records/save_text.h), and reads the game server's
// tables, which are written in the same way. Stores and sends nothing itself. Lives through scene changes.
class OptimizedPersistenceManager : public Component {
public:
    std::string oldData;    // the last save text known to be on the server; empty: send the next one
    int newPlayerSeed = 0;  // the luck that the server gave a new player
    bool firstTimeDataLoaded = false;  // the player's state is in memory
    Event<> OnPersistenceDataGenerated, OnPersistenceDataLoaded;

    // --- The player's state (save_groups.cpp holds what it is made of) ---
    // Once for each save: the time played since the last one is added up on the way.
    std::string GeneratePersistanceSaveDataString();
    // What the text does not reach or tell is as a new player has it. Whatever the text is, the game can go
    // on afterwards; ask `IsSaveText` before giving up the state that was there.
    void SetDataInstances(const std::string& globalData);
    // A new player's state takes the place of all there was (new_player.cpp).
    void SetDefaultDataInstances();
    static PlayerProfilesInstanceListSO& GetPlayerDataContainer();
    // By which players are ranked: blessings, which run only for a while, do not count.
    static IdleNumber CalculateTotalPower();

    // --- Texts from the server (server_texts.cpp) ---
    // None for what cannot be read: the caller keeps what it has.
    static std::optional<IdleNumber> ImportGoldRushReward(std::string_view dataFromServer);
    static std::optional<ZombieKingSummonData> ImportZombieKingSummonData(std::string_view dataFromServer);
    // Replace the odds of all section levels; a text without a single row changes nothing.
    static void ImportSummonProbabilities(std::string_view dataFromServer);
    static void ImportTagsProbabilities(std::string_view dataFromServer);

    // --- Marks of the mails (mailbox_flags.cpp) ---
    // A new day: all mails are there again but those that come only once.
    static void RefreshMailBox();
    // Mails that come only once count as claimed and thrown away, until the server opens them.
    static void SetExcludedMailboxPrefs();
};
