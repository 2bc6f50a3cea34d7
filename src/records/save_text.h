#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "framework/date_time.h"

// The text in which a player's whole state is kept, and in which the game server writes its tables: 56 groups
// of elements of attributes, each closed by its own sign. Nothing is escaped, so no attribute may hold such a
// sign.
//
//     5~|*03/15/2026 14:05:09~v7~|*gold~IDL~2.5~3~|gems~INT~40~0~|* ...
constexpr char attributesSeparator = '~';
constexpr char elementsSeparator = '|';
constexpr char groupsSeparator = '*';

// In the order of the text.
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
constexpr int saveGroupCount = static_cast<int>(SaveGroup::ZombieCollectionBosses) + 1;  // the last one

// Cuts the next piece off the front of `text`. None when its closing sign is missing: what is left then is no
// piece, only the trace of a cut text.
//
//     while (const auto element = CutPiece(group, elementsSeparator)) Read(*element);
std::optional<std::string_view> CutPiece(std::string_view& text, char separator);

// The groups of a save text, as views into it; those that it does not reach are empty.
struct SaveGroups {
    std::array<std::string_view, saveGroupCount> texts;
    int count = 0;  // complete ones

    explicit SaveGroups(std::string_view text);
    std::string_view operator[](SaveGroup group) const { return texts[static_cast<int>(group)]; }
};

// The attribute at this place, from 0, of an element; empty when the element ends before it.
std::string_view GetAttribute(std::string_view element, int index);

// Of two saves of a player, the later one is played on. None for a text that has no date.
std::optional<DateTime> GetSaveTime(const SaveGroups& save);

// False for all that is no save: an error page, a text cut off before its first group ended.
bool IsSaveText(std::string_view text);

// The server's answer once a save is on its disk. A page that some network sends in its place says something
// else, and a server that only remembers the save says nothing.
constexpr const char* saveStored = "stored";

// Writes such a text, piece by piece.
class SaveTextWriter {
public:
    explicit SaveTextWriter(std::size_t expectedLength = 0) : text(expectedLength, '\0') {}

    // The three signs are left out of `attribute`: they would tear the text apart.
    SaveTextWriter& Add(std::string_view attribute);
    SaveTextWriter& Add(int attribute);
    SaveTextWriter& EndElement() { return Close(elementsSeparator, MakeRoom(1)); }
    SaveTextWriter& EndGroup() { return Close(groupsSeparator, MakeRoom(1)); }
    std::string Take() {
        text.resize(length);
        return std::move(text);
    }

private:
    // Where the next `count` characters belong.
    char* MakeRoom(std::size_t count) {
        if (length + count > text.size()) text.resize(2 * (length + count));
        return text.data() + length;
    }
    SaveTextWriter& Close(char separator, char* end) {
        *end = separator;
        length = end + 1 - text.data();
        return *this;
    }

    std::string text;  // longer than what is written: adding to a text bit by bit would take twice the time
    std::size_t length = 0;
};
