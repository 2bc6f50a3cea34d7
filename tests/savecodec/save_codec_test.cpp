#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/objects/scenes.h"
#include "framework/server_session.h"
#include "framework/variables_validation_manager.h"
#include "platform/preferences.h"
#include "records/mine.h"
#include "records/player.h"
#include "records/shared.h"
#include "savecodec/optimized_persistence_manager.h"
#include "saved_state.h"

namespace {

struct SaveCodec : testing::Test {
    OptimizedPersistenceManager* codec = nullptr;
    VariablesValidationManager* seeds = nullptr;

    void SetUp() override {
        LoadContent("tests/savecodec/small_game");
        for (const char* id : {"easy", "hard"}) {
            auto difficulty = std::make_unique<GlobalLevelDifficultySO>();
            difficulty->ID = id;
            AddAsset(std::move(difficulty));
        }
        FindAsset<PlayerGameplayDataSO>("new_player")->defaultDifficulty =
            FindAsset<GlobalLevelDifficultySO>("easy");
        GetServerSession().networkTime = *DateTime::From({2026, 3, 15, 14, 5, 9});
        GetServerSession().userID = "device-123456";
        preferences::SetInt("NoAds", 1);
        Create("Managers", nullptr, [&](Object& object) {
            seeds = &object.Add<VariablesValidationManager>();
            codec = &object.Add<OptimizedPersistenceManager>();
        });
        StepFrame(0);
        codec->SetDefaultDataInstances();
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
        ASSERT_EQ(codec->GeneratePersistanceSaveDataString(), text);
    }
}

TEST_F(SaveCodec, EachValueStandsInItsGroupAlone) {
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
            // Two groups also repeat for the makers and the leaderboards what others hold.
            const bool repeats =
                name == SaveGroup::PlayerName || name == SaveGroup::TrackeablePlayerVariables;
            if (name == value.group) {
                EXPECT_NE(old[name], fresh[name]) << "group " << group + 1;
            } else if (!repeats) {
                EXPECT_EQ(old[name], fresh[name]) << "changed by group " << static_cast<int>(value.group) + 1;
            }
        }
    }
}

TEST_F(SaveCodec, ACutTextGivesWhatItHoldsAndANewPlayersStateBehind) {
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

// Written by hand: this is what the server, old saves and the game agree on.
constexpr std::string_view writtenByHand[saveGroupCount] = {
    "5~|",
    "03/15/2026 14:05:09~v7~|",
    "gold~IDL~2.5~3~|gems~INT~40~0~|world_boss_tickets~INT~1~0~|",
    "gear_section~4~2~12~1~T~T~F~03/16/2026 00:00:00~7~|tag_section~1~0~11~0~F~F~F~03/15/2026 14:05:09~0~|",
    "attack~7~F~|health~1~F~|",
    "vera~|",
    "stick~1~0~|gun~3~5~|vest~1~1~|",
    "bomb~2~1~|drone~1~0~|turret~1~0~|",
    "dog~1~0~|robot~1~0~|cat~4~1~|",
    "ring~5~2~0.25~|",
    "weapon_slot~gun~|armor_slot~NULL~|",
    "skill_1~NULL~|skill_2~bomb~|",
    "companion_1~cat~|companion_2~NULL~|",
    "rook~T~3~20~100~1~4~2~0~|vera~T~1~0~4~0~0~|",
    "quest_1~T~T~100~|quest_2~F~F~3~|",
    "hard~3~7~F~|",
    "hard~4~1~|",
    "03/15/2026 08:00:00~12.5~01/01/0001 00:00:00~|",
    "rage~3~T~120.5~F~|vip_rage~0~T~0~F~|",
    "daily_1~100~T~F~|daily_2~5~F~F~|",
    "RESET~03/15/2026 14:05:09~|",
    "perk_1~2~|perk_2~0~|",
    "lesson_1~T~|lesson_2~F~|",
    "season~T~04/01/2026 00:00:00~|",
    "season_quest~F~F~8~|",
    "season_gems~0~T~T~|season_gold~1~T~F~|season_gems~2~F~F~|",
    "season_gold~0~T~F~|season_gold~1~F~F~|",
    "boss_rush~4~3~1~|gold_rush~0~0~2~|",
    "offer_1~1~F~2~|offer_2~0~F~0~|",
    "optics~1~0~03/15/2026 15:00:00~|",
    "S~2~|D~0~|D~1~|D~1~|D~1~|S~3~|",
    "9~31~|",
    "map~F~|",
    "zone_1~T~F~F~|zone_2~F~F~F~|",
    "level_1~T~3~|level_2~F~0~|level_3~F~1~|level_1~T~3~|",
    "T~90~4~F~|",
    "depth_10~T~F~|depth_20~F~F~|",
    "PICKREC~03/15/2026 13:00:00~|",
    "ENERGYREC~03/15/2026 13:30:00~|",
    "YNA~05/01/2026 00:00:00~|",
    "login~3~False~|",
    "tiles_50~31~F~F~|",
    "RTTE~4~03/15/2026 18:00:00~VIPRTTE~1~|",
    "stage_10~T~|stage_20~F~|",
    "challenge~2~T~|",
    "day_1~T~|day_2~F~|",
    "challenge_quest_1~1~T~F~|challenge_quest_2~0~F~F~|",
    "challenge_reward~F~F~|",
    "FIAP~T~F~|",
    "season_chest~10~1~F~F~|",
    "NAME~Jo Doe~vera~|",
    "ranks~31~12~0~1.5B~9~|",
    "TRACK~3.75~2~5~True~6~4~2~2~4~|",
    "PROMOADS~03/15/2026 14:00:00~03/15/2026 14:00:00~03/15/2026 14:00:00~03/16/2026 00:00:00~3~2~1~0~|",
    "shambler~250~2~|charger~3~0~|",
    "king~1~0~|",
};

std::string JoinGroups() {
    std::string text;
    for (const std::string_view group : writtenByHand) text += std::string(group) + "*";
    return text;
}

TEST_F(SaveCodec, ReadsAndWritesTheAgreedLayout) {
    codec->SetDataInstances(JoinGroups());
    const PlayerGameplayDataInstance& player = *GetPlayerData();
    EXPECT_EQ(player.currentPlayerCharacter, player.charactersList[1]);
    EXPECT_EQ(player.globalLevelProgression.GetCurrentDifficultyString(), "hard-3-7");
    EXPECT_EQ(player.gearPlayerConfiguration.slots[0]->gearInstance,
              player.gearPlayerConfiguration.instances[1]);
    EXPECT_FALSE(player.gearPlayerConfiguration.instances[0]->isEquiped);
    EXPECT_EQ(player.gearPlayerConfiguration.instances[1]->Level->targetAmount, 4);
    EXPECT_EQ(Shared<MineInstanceListSO>().GetUnique()->mineTilesInstanceListSO.GetCount(), 6);

    const std::string text = codec->GeneratePersistanceSaveDataString();
    const SaveGroups written(text);
    for (int i = 0; i < saveGroupCount; ++i)
        EXPECT_EQ(written.texts[i], writtenByHand[i]) << "group " << i + 1;
}

}  // namespace
