#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "framework/date_time.h"

// The format of a save, which holds a player's whole state: 56 groups of elements, which consist of
// attributes. Each of these ends with its own separator. Nothing is escaped, so no attribute may contain a
// separator. The game server's tables use the same separators.
//
//     5~|*03/15/2026 14:05:09~v7~|*gold~IDL~2.5~3~|gems~INT~40~0~|* ...
constexpr char attributesSeparator = '~';
constexpr char elementsSeparator = '|';
constexpr char groupsSeparator = '*';

// The groups of a save, in the order in which they are written.
enum class SaveGroup {
    Seed,
    DatetimeUTCnow,
    Resources,
    ShopLevels,
    Statistics,
    CurrentCharacter,
    Gears,
    Skills,
    Companions,
    CurrentRing,
    CurrentGears,
    CurrentSkills,
    CurrentCompanions,
    Characters,
    Quests,
    Difficulty,
    MaxDifficulty,
    OfflineEarningsChest,
    Blessings,
    DailyQuests,
    DailyResetTime,
    MasteryPerks,
    Funels,
    SeasonPass,
    SeasonPassQuests,
    SeasonPassFreeRewards,
    SeasonPassPremiumRewards,
    DungeonData,
    ShopData,
    Research,
    MineTiles,
    MineDepth,
    InteractiveMap,
    InteractiveMapZone,
    InteractiveMapZoneLevel,
    TimeAcceleration,
    MineDepthRewards,
    PickaxeRecharge,
    EnergyRecharge,
    NoAdsYearlyRemainingTime,
    DailyLoginFirst,
    MinePickaxeRewards,
    Roulette,
    ProgressionRewards,
    DailyChallengeData,
    DailyChallengeDaysData,
    DailyChallengeQuestsData,
    DailyChallengeRewardsData,
    FirstPurchaseData,
    SeasonPassLoopableRewardData,
    PlayerName,
    RankableVariables,
    TrackeablePlayerVariables,
    PromoAdsVariables,
    ZombieCollection,
    ZombieCollectionBosses,
};
constexpr int saveGroupCount = static_cast<int>(SaveGroup::ZombieCollectionBosses) + 1;  // the last group

// Cuts the next piece off the front of `text` and returns it. Returns nothing if its separator is missing,
// because the rest is then incomplete: the text was cut off.
//
//     while (const auto element = CutPiece(group, elementsSeparator)) Read(*element);
std::optional<std::string_view> CutPiece(std::string_view& text, char separator);

// The groups of a save text, as views into it. Groups that the text does not have are empty.
struct SaveGroups {
    std::array<std::string_view, saveGroupCount> texts;
    int count = 0;  // number of complete groups

    explicit SaveGroups(std::string_view text);
    std::string_view operator[](SaveGroup group) const { return texts[static_cast<int>(group)]; }
};

// Returns the attribute of an element at this index, or an empty text if the element has fewer attributes.
std::string_view GetAttribute(std::string_view element, int index);

// When the save was written. If a player has two saves with the same number of groups, the later one is used.
// Empty for a text without a date.
std::optional<DateTime> GetSaveTime(const SaveGroups& save);

// Returns whether the text begins like a save: with a complete group that starts with a number. An error page
// does not.
bool IsSaveText(std::string_view text);

// The server's answer once a save is on its disk. No other answer counts: some networks reply with a page of
// their own, and a server that has the save only in memory sends an empty answer.
constexpr const char* saveStored = "stored";

// Writes a text in this format, piece by piece.
class SaveTextWriter {
public:
    explicit SaveTextWriter(std::size_t expectedLength = 0) : text(expectedLength, '\0') {}

    // Leaves out the three separators, which would break up the text.
    SaveTextWriter& Add(std::string_view attribute);
    SaveTextWriter& Add(int attribute);
    SaveTextWriter& EndElement() { return Close(elementsSeparator, MakeRoom(1)); }
    SaveTextWriter& EndGroup() { return Close(groupsSeparator, MakeRoom(1)); }
    std::string Take() {
        text.resize(length);
        return std::move(text);
    }

private:
    // Returns where to write the next `count` characters.
    char* MakeRoom(std::size_t count) {
        if (length + count > text.size()) text.resize(2 * (length + count));
        return text.data() + length;
    }
    SaveTextWriter& Close(char separator, char* end) {
        *end = separator;
        length = end + 1 - text.data();
        return *this;
    }

    std::string text;  // usually longer than `length`, so that it need not grow with every piece
    std::size_t length = 0;
};
