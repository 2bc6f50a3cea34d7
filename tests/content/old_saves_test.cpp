// Saves that players have must load for ever. If this test fails, the content has lost a name or a level that
// is in these saves: bring it back, and do not change the saves.

#include <gtest/gtest.h>

#include "engine/content/content.h"
#include "engine/objects/scenes.h"
#include "framework/variables_validation_manager.h"
#include "platform/files.h"
#include "platform/log.h"
#include "records/liveops/quests.h"
#include "records/player/player.h"
#include "records/player/player_cards.h"
#include "records/save_text.h"
#include "records/specialops/special_ops.h"
#include "savecodec/kept_saves.h"
#include "savecodec/optimized_persistence_manager.h"
#include "server/user_records.h"

namespace {

// Parts of these groups are calculated when a save is written.
bool IsWorkedOutAnew(SaveGroup group) {
    return group == SaveGroup::DatetimeUTCnow || group == SaveGroup::DailyResetTime ||
           group == SaveGroup::RankableVariables || group == SaveGroup::TrackeablePlayerVariables;
}

// If a mission's target was lowered, an old save may have reached it: "zombies_4~F~F~112~". Returns an empty
// text if the mission is no longer in the chain.
std::string SettleMission(std::string_view element) {
    std::string mission(element);
    const std::size_t endOfName = mission.find('~');
    const auto* model = FindAsset<GameplayQuestSO>(mission.substr(0, endOfName));
    if (!model) return {};
    if (std::stoi(mission.substr(endOfName + 5)) >= model->targetAmount) mission[endOfName + 1] = 'T';
    return mission;
}

class OldSaves : public testing::Test {
protected:
    void SetUp() override {
        LoadContent("content");
        Object& managers = Create("Managers", nullptr);
        managers.Add<VariablesValidationManager>();
        codec = &managers.Add<OptimizedPersistenceManager>();
    }
    void TearDown() override { UnloadEverything(); }

    std::string Load(const std::string& file) {
        const std::string text = ReadKeptSave(file);
        EXPECT_TRUE(text.ends_with(groupsSeparator)) << file;
        codec->SetDataInstances(text);
        return text;
    }

    OptimizedPersistenceManager* codec = nullptr;
};

TEST_F(OldSaves, LoseNothing) {
    const int errorsBefore = CountLoggedErrors();
    for (const char* file :
         {"early.txt", "day_10.txt", "late.txt", "day_28.txt", "day_56.txt", "day_60.txt"}) {
        const std::string old = Load(file), written = codec->GeneratePersistanceSaveDataString();
        const SaveGroups oldGroups(old), writtenGroups(written);
        for (int group = 0; group < saveGroupCount; ++group) {
            if (IsWorkedOutAnew(static_cast<SaveGroup>(group))) continue;
            const std::string kept = "|" + std::string(writtenGroups.texts[group]);
            std::string_view elements = oldGroups.texts[group];
            while (auto element = CutPiece(elements, elementsSeparator)) {
                // The last value of a statistic is its lock, which the main screen opens.
                if (static_cast<SaveGroup>(group) == SaveGroup::Statistics) element->remove_suffix(2);
                const bool isMission = static_cast<SaveGroup>(group) == SaveGroup::Quests;
                const std::string expected = isMission ? SettleMission(*element) : std::string(*element);
                EXPECT_NE(kept.find("|" + expected), std::string::npos)
                    << file << ":" << group + 1 << ": " << *element;
            }
        }
    }
    EXPECT_EQ(CountLoggedErrors(), errorsBefore) << GetLastLoggedError();
    const std::string text = codec->GeneratePersistanceSaveDataString();
    EXPECT_TRUE(SaveGroups(text)[SaveGroup::RankableVariables].starts_with("ranked_counters~"));
}

TEST_F(OldSaves, GoOnWithTheFirstUnclaimedMission) {
    // The first player had reached what was then the last mission. The second one had a chain of which many
    // missions are gone, and some are now in other places.
    for (const char* file : {"day_28.txt", "day_60.txt"}) {
        SCOPED_TRACE(file);
        const std::string save = Load(file);
        const int current = GetCurrentQuest()->questIndex;
        for (const auto& quest : GetPlayerData()->questConfiguration.instances) {
            const bool wasClaimed = save.find("|" + quest->GetModel()->ID + "~T~T~") != std::string::npos;
            if (quest->questIndex > 1 && quest->questIndex <= current)
                EXPECT_EQ(wasClaimed, quest->questIndex < current) << quest->GetModel()->ID;
        }
    }
}

// The server refuses longer saves, so those of the best players would stay on their devices.
TEST_F(OldSaves, FitTheServerEvenWhenEverythingIsDone) {
    constexpr int many = 99999;
    Load("late.txt");
    const PlayerGameplayDataInstance& player = *GetPlayerData();
    for (const auto& quest : player.questConfiguration.instances) quest->SetCurrentAmount(many);
    for (const CardKind kind : {CardKind::Gear, CardKind::Skill, CardKind::Companion}) {
        for (const auto& card : GetPlayerCards(kind)) card->Level->currentAmount = many;
    }
    Database database(Database::inMemory);
    EXPECT_EQ(UserRecords(database).StoreSave("ann", codec->GeneratePersistanceSaveDataString()), 200);
}

TEST_F(OldSaves, KeepTheirZonesOfSpecialOps) {
    Load("late.txt");
    EXPECT_TRUE(GetSpecialOpsMap()->IsZoneUnlocked(1));
    // Other players have come further than this one, so no zone before the last may get more levels.
    const auto& zones = GetSpecialOpsMap()->MapZonesInstances;
    for (std::size_t zone = 0; zone + 1 < zones.size(); ++zone)
        EXPECT_EQ(zones[zone]->ZoneLevelsInstances.size(), 10u) << "only the last zone may grow";
}

TEST_F(OldSaves, OneOfOtherContentLoadsAsFarAsItsNamesAreKnown) {
    Load("played.txt");
    const std::string written = codec->GeneratePersistanceSaveDataString();
    EXPECT_EQ(SaveGroups(written).count, saveGroupCount);
    EXPECT_TRUE(SaveGroups(written)[SaveGroup::Resources].starts_with("gold~IDL~2.5~3~|gems~INT~40~"));
}

}  // namespace
