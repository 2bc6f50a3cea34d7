#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>
#include <utility>

#include "engine/frame.h"
#include "engine/objects/scenes.h"
#include "framework/server_session.h"
#include "framework/variables_validation_manager.h"
#include "platform/application.h"
#include "platform/files.h"
#include "platform/log.h"
#include "platform/preferences.h"
#include "records/liveops/calendars.h"
#include "records/modes/mine.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "same_state.h"
#include "savecodec/kept_saves.h"
#include "savecodec/optimized_persistence_manager.h"
#include "saved_state.h"
#include "small_game.h"

namespace {

// Keeps the log in memory, and prints it only if the test fails. Bad saves fill thousands of lines. The
// sanitizers do not use `stderr`, so their reports are printed in any case.
class QuietLog {
public:
    ~QuietLog() {
        std::fclose(std::exchange(stderr, terminal));
        if (testing::Test::HasFailure()) std::fwrite(text, 1, size, stderr);
        std::free(text);
    }
    void Clear() { std::rewind(stderr); }

private:
    char* text = nullptr;
    std::size_t size = 0;
    std::FILE* terminal = std::exchange(stderr, open_memstream(&text, &size));
};

struct SaveCodec : testing::Test {
    QuietLog log;
    OptimizedPersistenceManager* codec = nullptr;
    VariablesValidationManager* seeds = nullptr;

    void SetUp() override {
        codec = &StartSmallGame();
        seeds = Singleton<VariablesValidationManager>::get();
    }
    void TearDown() override {
        preferences::Delete("NoAds");
        UnloadEverything();
        StepFrame(0);
    }

    static std::vector<std::string> ReadState() {
        std::vector<std::string> state;
        for (const SavedValue& value : ListSavedValues()) {
            const std::string group = std::to_string(static_cast<int>(value.group) + 1);
            state.push_back("group " + group + ": " + value.read());
        }
        return state;
    }
};

TEST_F(SaveCodec, AnyStateComesBack) {
    std::mt19937 random(20260315);
    for (int round = 0; round < 50; ++round) {
        for (const SavedValue& value : ListSavedValues()) value.change(random);
        seeds->SetSeed(round);
        const std::vector<std::string> state = ReadState();
        const std::string text = codec->GeneratePersistanceSaveDataString();
        codec->newPlayerSeed = -1;
        codec->SetDefaultDataInstances();
        ASSERT_NE(ReadState(), state);

        codec->SetDataInstances(text);
        ASSERT_THAT(ReadState(), testing::ElementsAreArray(state));
        ASSERT_EQ(seeds->GetSeedString(), std::to_string(round));
        ASSERT_TRUE(HoldTheSameState(codec->GeneratePersistanceSaveDataString(), text));
    }
}

TEST_F(SaveCodec, EachValueIsInItsGroupAlone) {
    std::mt19937 random(1);
    const std::size_t count = ListSavedValues().size();
    for (std::size_t i = 0; i < count; ++i) {
        codec->SetDefaultDataInstances();
        const std::string before = codec->GeneratePersistanceSaveDataString();
        const SavedValue value = ListSavedValues()[i];
        for (const std::string old = value.read(); value.read() == old;) value.change(random);
        const std::string after = codec->GeneratePersistanceSaveDataString();

        const SaveGroups old(before), fresh(after);
        for (int group = 0; group < saveGroupCount; ++group) {
            const auto name = static_cast<SaveGroup>(group);
            // Two groups repeat values of others, for the developers and the leaderboards, and each save has
            // a different time.
            const bool repeats = name == SaveGroup::PlayerName ||
                                 name == SaveGroup::TrackeablePlayerVariables ||
                                 name == SaveGroup::DatetimeUTCnow;
            if (name == value.group) {
                EXPECT_NE(old[name], fresh[name]) << "group " << group + 1;
            } else if (!repeats) {
                EXPECT_EQ(old[name], fresh[name]) << "changed by group " << static_cast<int>(value.group) + 1;
            }
        }
    }
}

TEST_F(SaveCodec, ACutTextGivesItsWholeGroupsAndANewPlayersStateForTheRest) {
    const std::vector<std::string> fresh = ReadState();
    std::mt19937 random(2);
    for (const SavedValue& value : ListSavedValues()) value.change(random);
    const std::vector<std::string> played = ReadState();
    const std::string text = codec->GeneratePersistanceSaveDataString();

    std::size_t end = 0;
    for (int count = 0; count <= saveGroupCount; ++count) {
        codec->SetDataInstances(text.substr(0, end) + "cut off");
        const std::vector<std::string> state = ReadState();
        const std::vector<SavedValue> values = ListSavedValues();
        for (std::size_t i = 0; i < values.size(); ++i) {
            const bool isHeld = static_cast<int>(values[i].group) < count;
            ASSERT_EQ(state[i], isHeld ? played[i] : fresh[i]) << count << " groups";
        }
        end = text.find('*', end) + 1;
    }
}

// The format that the server, old saves and the game agree on. Written by hand, with a line for each group.
std::string ReadAgreedSave() { return ReadKeptSave("played.txt"); }

TEST_F(SaveCodec, ReadsAndWritesTheAgreedLayout) {
    const std::string agreed = ReadAgreedSave();
    codec->SetDataInstances(agreed);
    const PlayerGameplayDataInstance& player = *GetPlayerData();
    EXPECT_EQ(player.currentPlayerCharacter, player.charactersList[1]);
    EXPECT_EQ(player.globalLevelProgression.GetCurrentDifficultyString(), "hard-3-7");
    EXPECT_EQ(player.gearPlayerConfiguration.slots[0]->gearInstance,
              player.gearPlayerConfiguration.instances[1]);
    EXPECT_FALSE(player.gearPlayerConfiguration.instances[0]->isEquiped);
    EXPECT_EQ(player.gearPlayerConfiguration.instances[1]->Level->targetAmount, 4);
    EXPECT_EQ(Shared<MineInstanceListSO>().GetUnique()->mineTilesInstanceListSO.GetCount(), 6);

    const std::string text = codec->GeneratePersistanceSaveDataString();
    const SaveGroups written(text), wanted(agreed);
    ASSERT_EQ(wanted.count, saveGroupCount);
    EXPECT_EQ(written[SaveGroup::DatetimeUTCnow], "03/15/2026 14:05:10~v" + TheApplication().version + "~|");
    for (int i = 0; i < saveGroupCount; ++i) {
        // The time was checked above: the new save is a second later than the agreed one.
        if (static_cast<SaveGroup>(i) == SaveGroup::DatetimeUTCnow) continue;
        EXPECT_EQ(written.texts[i], wanted.texts[i]) << "group " << i + 1;
    }
}

// `becomes` is the group's text after it was read and written again.
struct Odd {
    SaveGroup group;
    const char* text;
    std::string_view becomes;
};

TEST_F(SaveCodec, OddValuesBecomeValuesThatTheGameCanUse) {
    using enum SaveGroup;
    const Odd cases[] = {
        // Missing attributes
        {ShopLevels, "tag_section~|",
         "gear_section~1~0~11~0~F~F~F~03/15/2026 14:05:09~0~|"
         "tag_section~1~0~11~3~F~F~F~03/15/2026 14:05:09~0~|"},
        {ShopLevels, "gear_section~1~0~2147483647~3~|",
         "gear_section~1~0~1000~3~F~F~F~03/15/2026 14:05:09~0~|"
         "tag_section~1~0~11~0~F~F~F~03/15/2026 14:05:09~0~|"},
        {Characters, "rook~F~9~|", "rook~F~9~0~0~0~0~0~0~|vera~F~1~0~10~0~0~|"},
        {Characters, "rook~F~9~0~0~0~0~3~4|", "rook~F~9~0~0~0~0~3~4~|vera~F~1~0~10~0~0~|"},
        {Research, "optics~2~|", "optics~2~0~N~|"},
        {DungeonData, "boss_rush~|", "boss_rush~0~0~0~|gold_rush~0~0~0~|"},
        {TimeAcceleration, "T~|", "T~0~6~F~|"},
        {DailyLoginFirst, "login~4~|", "login~4~True~|"},
        {SeasonPass, "season~T~|", "season~T~NULL~01/01/0001 00:00:00~|"},
        // Unreadable attributes
        {Resources, "gold~IDL~1e999~x~|gems~INT~-2147483649~0~|",
         "gold~IDL~0~0~|gems~INT~0~0~|world_boss_tickets~INT~2~0~|"},
        {ShopLevels, "tag_section~x~x~x~x~x~x~x~02/30/2026 00:00:00~x~|",
         "gear_section~1~0~11~0~F~F~F~03/15/2026 14:05:09~0~|"
         "tag_section~1~0~35~0~F~F~F~03/15/2026 14:05:09~0~|"},
        {Characters, "rook~T~x~x~x~x~x~x~1~|", "rook~T~1~0~100~0~0~0~1~|vera~F~1~0~10~0~0~|"},
        {Blessings, "rage~x~T~x~F~|", "rage~1~T~1~F~|vip_rage~0~T~0~F~|"},
        {TimeAcceleration, "F~x~x~True~|", "F~0~0~F~|"},
        {DailyLoginFirst, "login~x~maybe~|", "login~7~False~|"},
        {PickaxeRecharge, "PICKREC~yesterday~|", "PICKREC~03/15/2026 14:05:09~|"},
        {ZombieCollection, "shambler~x~2~|", "shambler~0~2~|charger~0~0~|"},
        // Levels above a maximum that was lowered
        {Statistics, "attack~150~F~|", "attack~150~F~|health~1~F~|"},
        {Gears, "gun~101~12~|", "stick~1~0~|gun~101~12~|vest~1~0~|"},
        {Companions, "dog~250~0~|", "dog~250~0~|robot~1~0~|cat~1~0~|"},
        {ShopLevels, "gear_section~300~5~11~3~F~F~F~03/15/2026 14:05:09~0~|",
         "gear_section~300~5~11~3~F~F~F~03/15/2026 14:05:09~0~|"
         "tag_section~1~0~11~0~F~F~F~03/15/2026 14:05:09~0~|"},
        {Characters, "rook~T~999~0~9~300~0~0~0~|", "rook~T~999~0~9~300~0~0~0~|vera~F~1~0~10~0~0~|"},
        {Research, "optics~3~0~N~|", "optics~3~0~N~|"},
        {Blessings, "rage~61~T~1~F~|vip_rage~11~T~0~F~|", "rage~61~T~1~F~|vip_rage~11~T~0~F~|"},
        // Values that are impossible
        {Skills, "bomb~250~0~|drone~-3~2147483647~|", "bomb~100~0~|drone~1~1000000000~|turret~1~0~|"},
        {Resources, "gems~INT~-2147483648~0~|",
         "gold~IDL~0~0~|gems~INT~-1000000000~0~|world_boss_tickets~INT~2~0~|"},
        {Statistics, "attack~2147483647~F~|health~-5~F~|", "attack~1000000~F~|health~1~F~|"},
        {Gears, "stick~0~1~|gun~2147483647~0~|", "stick~1~1~|gun~1000000~0~|vest~1~0~|"},
        {Companions, "dog~0~1~|", "dog~1~1~|robot~1~0~|cat~1~0~|"},
        {Characters, "rook~T~2147483647~0~9~-1~0~-2~2147483647~|",
         "rook~T~1000000~0~9~0~0~0~1000000~|vera~F~1~0~10~0~0~|"},
        {MasteryPerks, "perk_1~11~|perk_2~-1~|", "perk_1~10~|perk_2~0~|"},
        {MineDepth, "2147483647~-4~|", "100000000~0~0~|"},
        {Research, "optics~2147483647~2147483647~N~|", "optics~1000000~1000000~N~|"},
        {Blessings, "rage~1e9~T~1~F~|vip_rage~-1~T~0~F~|", "rage~1000000~T~1~F~|vip_rage~0~T~0~F~|"},
        {CurrentRing, "ring~5~9~0~|", "ring~5~5~0~|"},
        {Difficulty, "nowhere~99~0~maybe~|", "easy~10~1~T~|"},
        {CurrentCharacter, "nobody~|", "rook~|"},
        {CurrentGears, "weapon_slot~lost~|armor_slot~lost~|", "weapon_slot~stick~|armor_slot~NULL~|"},
        {SeasonPassFreeRewards, "other~2~T~T~|other~99~T~T~|",
         "season_gems~0~F~F~|season_gold~1~F~F~|season_gems~2~T~T~|"},
        {MineTiles, "S~2~|?~1~|S~2~|S~2~|S~2~|S~2~|S~2~|", "S~2~|D~1~|S~2~|S~2~|S~2~|S~2~|"},
        {MineTiles, "S~2~|", "D~1~|D~1~|S~3~|D~1~|D~1~|D~1~|S~3~|S~3~|S~3~|S~3~|S~3~|S~3~|"},
        // Quests that have reached their target
        {Quests, "quest_1~F~F~100~|", "quest_1~T~F~100~|quest_2~F~F~0~|"},
        {DailyQuests, "daily_1~500~F~F~|", "daily_1~100~F~F~|daily_2~0~F~F~|"},
        {SeasonPassQuests, "season_quest~F~F~500~|", "season_quest~T~F~500~|"},
        // A level that is in two zones, and a boss among the normal zombies
        {InteractiveMapZoneLevel, "level_1~T~3~|", "level_1~T~3~|level_2~F~0~|level_3~F~0~|level_1~T~3~|"},
        {ZombieCollection, "king~5~1~|charger~2~1~|", "shambler~0~0~|charger~2~1~|"},
    };
    for (const Odd& odd : cases) {
        const std::string before(static_cast<std::size_t>(odd.group), '*');
        codec->SetDataInstances(before + odd.text + "*");
        const std::string text = codec->GeneratePersistanceSaveDataString();
        EXPECT_EQ(SaveGroups(text)[odd.group], odd.becomes) << odd.text;
    }
}

TEST_F(SaveCodec, MissingAmountsAreLoggedAndABadResetDateChangesNothing) {
    const auto read = [&](SaveGroup group, const std::string& text) {
        const int before = CountLoggedErrors();
        codec->SetDataInstances(std::string(static_cast<std::size_t>(group), '*') + text + "*");
        return CountLoggedErrors() - before;
    };
    EXPECT_EQ(read(SaveGroup::Resources, "gems~INT~|"), 1);
    EXPECT_EQ(read(SaveGroup::Characters, "rook~F~9~0~0~0~0~3~|"), 1);
    EXPECT_EQ(read(SaveGroup::DungeonData, "boss_rush~1~1~|"), 1);
    EXPECT_EQ(read(SaveGroup::DailyResetTime, "RESET~soon~|"), 1);
    EXPECT_EQ(Shared<DailyResetDataContainerInstanceListSO>().GetInstanceByID("RESET")->resetTime.WriteText(),
              "03/16/2026 14:05:09");
}

struct HostileTexts : SaveCodec {
    int loads = 0;

    // Checks that the player can play, whatever text was read.
    void Read(const std::string& text) {
        log.Clear();
        codec->SetDataInstances(text);
        ++loads;
        const PlayerGameplayDataInstance& player = *GetPlayerData();
        ASSERT_NE(player.currentPlayerCharacter, nullptr);
        for (const auto* position : {&player.globalLevelProgression, &player.maxGlobalLevelProgression}) {
            ASSERT_NE(position->currentLevelDifficulty, nullptr);
            ASSERT_TRUE(position->currentRound >= 1 && position->currentRound <= 10);
            ASSERT_TRUE(position->currentStage >= 1 && position->currentStage <= 10);
        }
        const int tiles = Shared<MineInstanceListSO>().GetUnique()->mineTilesInstanceListSO.GetCount();
        ASSERT_TRUE(tiles > 0 && tiles % 6 == 0);
        ASSERT_EQ(SaveGroups(codec->GeneratePersistanceSaveDataString()).count, saveGroupCount);
    }
};

TEST_F(HostileTexts, LeaveAPlayerWhoCanPlay) {
    int heard = 0;
    codec->OnPersistenceDataLoaded.Add(*codec, [&] { ++heard; });
    const std::string million(1 << 20, '|');
    for (const std::string& text :
         {std::string(), std::string("<html>*|~*</html>"), million, "5~|*" + million})
        Read(text);

    const std::string valid = ReadAgreedSave();
    const std::string bytes = "~|*-.0T\0\xFF";
    std::mt19937 random(3);
    for (int i = 0; i < 2000; ++i) {
        std::string text = valid;
        for (int changes = 1 + i % 4; changes > 0; --changes) {
            const std::size_t place = random() % text.size();
            switch (random() % 3) {
                case 0:
                    text.erase(place, 1);
                    break;
                case 1:
                    text.insert(place, 1, bytes[random() % bytes.size()]);
                    break;
                default:
                    std::swap(text[place], text[random() % text.size()]);
            }
        }
        ASSERT_NO_FATAL_FAILURE(Read(text)) << testing::PrintToString(text);
    }
    EXPECT_EQ(heard, loads);
}

TEST_F(SaveCodec, SeparatorsAreRemovedFromThePlayersName) {
    GetPlayerProfile()->playerName = "Jo*~|*x~";
    const std::string text = codec->GeneratePersistanceSaveDataString();
    EXPECT_EQ(SaveGroups(text)[SaveGroup::PlayerName], "NAME~Jox~rook~|");
}

TEST_F(SaveCodec, ASaveIsDatedAfterTheLoadedOneEvenIfTheClockGoesBack) {
    std::string last = codec->GeneratePersistanceSaveDataString();
    for (const int secondsBack : {0, 3600}) {
        GetServerSession().networkTime = GetServerSession().networkTime - secondsBack;
        codec->SetDataInstances(last);
        const std::string next = codec->GeneratePersistanceSaveDataString();
        EXPECT_GT(GetSaveTime(SaveGroups(next)), GetSaveTime(SaveGroups(last)));
        last = next;
    }
}

TEST_F(SaveCodec, ANewPlayersNameDoesNotContainHisId) {
    const std::string text = codec->GeneratePersistanceSaveDataString();
    EXPECT_EQ(GetPlayerProfile()->GetName(), "Soldier_021125")
        << "other players see this name, but must not see the id";
    EXPECT_EQ(codec->oldData, text);
}

}  // namespace
