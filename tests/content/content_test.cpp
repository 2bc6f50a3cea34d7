#include "engine/content/content.h"
#include "engine/art_files.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/content/named_asset.h"
#include "engine/content/prefab.h"
#include "engine/drawing/svg.h"
#include "engine/interface/window_names.h"
#include "platform/files.h"
#include "records/liveops/progression_rewards.h"
#include "records/player/unlocking.h"

namespace {

class ContentTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        ExpectAllWindows();
        LoadContent("content");
    }
};

TEST_F(ContentTest, HasNoFaults) {
    EXPECT_THAT(GetContentErrors(), testing::IsEmpty());
    EXPECT_THAT(FindMissingPrefabs(), testing::IsEmpty());
    EXPECT_THAT(AssetName::ListMissing(), testing::IsEmpty());
}

TEST_F(ContentTest, EveryAssetIsWrittenAsItIsRead) {
    for (const auto& asset : AllAssets()) {
        const auto visit = [&](FieldList& fields) { asset->Fields(fields); };
        const std::string written = WriteFields(visit);
        EXPECT_THAT(ReadFields(written, visit), testing::IsEmpty()) << asset->ID;
        EXPECT_EQ(WriteFields(visit), written) << asset->ID;
    }
}

// It names each feature like its lock: "Double Speed" is `double_speed`.
TEST_F(ContentTest, TheRewardTrackTellsWhatOpensThere) {
    for (const auto* reward : AllAssets<ProgressionRewardsLootSO>()) {
        for (std::string name : reward->unlockablesStrings) {
            std::ranges::replace(name, ' ', '_');
            std::ranges::transform(name, name.begin(), [](char letter) { return std::tolower(letter); });
            const auto* lock = FindAsset<UnlockeableSlotSO>(name);
            ASSERT_TRUE(lock) << name;
            EXPECT_EQ(lock->UnlockingSpecification.Level.GetCurrentDifficultyString(),
                      reward->RewardPanelProgression.GetCurrentDifficultyString())
                << name;
        }
    }
}

// Pictures are texts like "icons/coin".
TEST_F(ContentTest, NamesOnlyPicturesThatAreDrawn) {
    std::map<std::string, SvgDrawing> drawings;
    for (const std::string& name : ListArtFiles(".svg")) {
        drawings.try_emplace(name, ReadFile(FindArtFile(name + ".svg")).text);
    }
    for (const auto& asset : AllAssets()) {
        const std::string written = WriteFields([&](FieldList& list) { asset->Fields(list); });
        const auto fields = nlohmann::json::parse(written).flatten();
        for (const auto& [path, value] : fields.items()) {
            if (!value.is_string()) continue;
            const std::string text = value;
            const std::size_t slash = text.find('/');
            const auto drawing = drawings.find(text.substr(0, slash));
            if (slash == std::string::npos || drawing == drawings.end()) continue;
            EXPECT_TRUE(drawing->second.Has(text.substr(slash + 1))) << asset->ID << path << ": " << text;
        }
    }
}

TEST(WindowNames, ContentThatNamesAnUnknownWindowIsAFault) {
    ExpectAllWindows();
    LoadContent({{"doors.json", R"({
        "MainButtonSO": {"Sound": {"screen": "Settings", "icon": "i"}, "Door": {"screen": "Setings", "icon": "i"}},
        "PageSO": {"Page": {"window": "Loading", "screen": "Mastry"}},
        "CampPlaceSO": {"Pit": {"screen": "Pit"}}})"}});
    using testing::ContainsRegex;
    EXPECT_THAT(GetContentErrors(), testing::UnorderedElementsAre(
                                        ContainsRegex("doors.json.*Door.*screen.*Setings"),
                                        ContainsRegex("Page.*window.*Loading"),
                                        ContainsRegex("Page.*screen.*Mastry"), ContainsRegex("Pit.*screen")));
}

TEST(Cards, TwoOfOneGradeAreAFault) {
    LoadContent({{"gear.json", R"({
        "RaritySO": {"common": {}, "rare": {"tierRarity": 3}},
        "GearTypeSO": {"weapon": {"GearTypeValue": 1}, "tag": {"GearTypeValue": 2}},
        "GearSO": {
            "rifle": {"gearType": "weapon", "rarity": "common", "grade": 4},
            "bow": {"gearType": "weapon", "rarity": "common", "grade": 4},
            "other_rarity": {"gearType": "weapon", "rarity": "rare", "grade": 4},
            "other_type": {"gearType": "tag", "rarity": "common", "grade": 4},
            "never_drawn": {"gearType": "weapon", "grade": 4}},
        "CompanionSO": {"other_kind": {"rarity": "common", "grade": 4}}})"}});
    using testing::ContainsRegex;
    EXPECT_THAT(GetContentErrors(), testing::ElementsAre(ContainsRegex("gear.json.*rifle.*grade 4.*bow"),
                                                         ContainsRegex("gear.json.*bow.*grade 4.*rifle")));
}

}  // namespace
