#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <png.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "devtools/authoring/build_automation.h"
#include "devtools/authoring/snapshot_manager.h"
#include "devtools/builders/color_picker_control.h"
#include "devtools/builders/skin_files.h"
#include "devtools/pages/dev_page.h"
#include "engine/content/content.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/screens.h"
#include "engine/keys.h"
#include "engine/objects/scenes.h"
#include "platform/application.h"
#include "platform/files.h"
#include "platform/log.h"
#include "play_on.h"
#include "records/battle/campaign.h"
#include "records/battle/enemies.h"
#include "records/characters/gear.h"
#include "records/visuals/skins.h"

namespace {

namespace fs = std::filesystem;
using testing::HasSubstr;
using testing::Not;

struct ToolsTest : testing::Test {
    void SetUp() override {
        fs::remove_all(folder);
        fs::create_directories(folder);
        TheApplication().dataFolder = folder;
        SetScreenSize({1080, 1920});
    }
    void TearDown() override { UnloadEverything(); }

    const std::string folder = testing::TempDir() + "tools";
};

// --- Identifier checks ---

// Presses one button, on whichever page has it. Returns the log.
std::string PressOnPage(const std::string& wanted) {
    struct Finger : DevToolLayout {
        std::string wanted;
        void Label(const std::string&) override {}
        bool Button(const std::string& caption) override { return caption == wanted; }
        bool CheckBox(const std::string&, bool isOn) override { return isOn; }
        std::string TextField(const std::string&, const std::string& text) override { return text; }
        void Space() override {}
    } finger;
    finger.wanted = wanted;
    Object& pages = Create("Pages", nullptr, [](Object& object) {
        for (const Template& add : ListDevComponents()) add(object);
    });
    testing::internal::CaptureStderr();
    for (IDevTool* page : FindAll<IDevTool>()) page->DrawTool(finger);
    Destroy(pages);
    return testing::internal::GetCapturedStderr();
}

TEST_F(ToolsTest, ChecksFindPlantedFaults) {
    LoadContent("content");
    EXPECT_THAT(PressOnPage("Difficulties Check"), Not(HasSubstr("Missing")));
    EXPECT_THAT(PressOnPage("Check Everything"), Not(HasSubstr("is repeated")));

    for (const char* id : {"W1", "H2", "H2", "w1", "W1", "H2"}) AddAsset(std::make_unique<GearSO>()).ID = id;
    EXPECT_EQ(PressOnPage("Weapons, Helmets and Tags"),
              "ID W1 in Weapons, Helmets and Tags is repeated 2 times.\n\n"
              "ID H2 in Weapons, Helmets and Tags is repeated 3 times.\n\n");

    auto& rounds = FindAsset<GlobalLevelDifficultySO>("normal")->rounds;
    rounds.pop_back();
    rounds[1]->bossTypeEnemy[4] = nullptr;
    rounds[1]->enemyProbablityData.clear();
    const std::string log = PressOnPage("Difficulties Check");
    EXPECT_THAT(log, HasSubstr("error: normal-Normal: Missing or exeeding rounds elements."));
    EXPECT_THAT(log, HasSubstr("error: normal-Normal-Round 2: Missing a reference in the BossTypeEnemy"));
    EXPECT_THAT(log, HasSubstr("error: normal-Normal-Round 2: Missing EnemyProbabilityData elements."));
    EXPECT_THAT(log, Not(HasSubstr("normal-Normal-Round 2: All good")));
}

// --- Saving skins ---

constexpr char skinsFile[] = R"(// "ann": { is told of here.
{
  "SkinSO": {"ann": {"skinName": "a } in a \" text"}},
  "ModularSkinSO": {
    "bob": {"HairColor": "#111111"},  /* } */
    "ann": {
      "HairColor": "#111111",  // like her brother's
      "Hair": {"modularCategoryPiece": "Bun"}
    },
    "new": {}
  }
})";

struct SkinFileTest : ToolsTest {
    void SetUp() override {
        ToolsTest::SetUp();
        std::ofstream(file) << skinsFile;
        LoadContent(folder);
    }
    std::string Dye(const char* id) {
        ModularSkinSO& skin = *FindAsset<ModularSkinSO>(id);
        return SaveSkin(skin, folder, [&] {
            skin.colors[FindHumanColor("HairColor")] = Color::Hex(0xFF0000);
            skin.HeadAccessories = {{"Hats/", "Cap"}, {"Hats/", "Mask", true}};
        });
    }
    static std::string Describe(const char* id) {
        return WriteFields([&](FieldList& fields) { FindAsset<ModularSkinSO>(id)->Fields(fields); });
    }

    const std::string file = folder + "/skins.json";
};

TEST_F(SkinFileTest, OnlyWhatChangedIsWritten) {
    const fs::perms mayRead = fs::perms::owner_read | fs::perms::owner_write | fs::perms::others_read;
    fs::permissions(file, mayRead);
    ASSERT_EQ(Dye("ann"), "");
    EXPECT_EQ(fs::status(file).permissions(), mayRead);
    std::string wanted = skinsFile;
    wanted.replace(wanted.rfind("#111111"), 7, "#FF0000");
    wanted.insert(wanted.find("\"Bun\"}") + 6, R"(,
      "HeadAccessories": [
        {"modularCategoryID": "Hats/", "modularCategoryPiece": "Cap"},
        {"modularCategoryID": "Hats/", "modularCategoryPiece": "Mask", "headAccessoryHelmetOverride": true}])");
    EXPECT_EQ(ReadFile(file).text, wanted);

    ASSERT_EQ(Dye("new"), "");
    const std::string ann = Describe("ann"), bare = Describe("new");
    LoadContent(folder);
    EXPECT_THAT(GetContentErrors(), testing::IsEmpty());
    EXPECT_EQ(Describe("ann"), ann);
    EXPECT_EQ(Describe("new"), bare);
    EXPECT_EQ(std::distance(fs::directory_iterator(folder), {}), 1);
}

TEST_F(SkinFileTest, AFailedWriteChangesNothing) {
    const std::string before = Describe("ann");
    int step = 0;  // the first steps read the file
    for (std::string fault; fault != "skins.json cannot be written";) {
        FailFileStep(++step);
        ASSERT_NE(fault = Dye("ann"), "");
    }
    EXPECT_EQ(ReadFile(file).text, skinsFile);
    EXPECT_EQ(Describe("ann"), before);

    std::ofstream(file) << R"({"ModularSkinSO": {"ann": {)";  // somebody is editing it
    EXPECT_THAT(Dye("ann"), HasSubstr("no readable file"));
    EXPECT_EQ(Describe("ann"), before);
}

TEST(ColorPickerTest, ColoursSurviveTheWayThroughHsv) {
    for (std::uint32_t rgb = 0; rgb <= 0xFFFFFF; rgb += 997) {
        ASSERT_EQ(Hsv::From(Color::Hex(rgb)).ToColor(), Color::Hex(rgb)) << std::hex << rgb;
    }
    EXPECT_FLOAT_EQ(Hsv::From(Color::Hex(0x00FF00)).hue, 1.0f / 3);
}

// --- Snapshots ---

struct Png {
    explicit Png(const std::string& path) {
        if (!png_image_begin_read_from_file(&file, path.c_str())) return;
        file.format = PNG_FORMAT_RGBA;
        pixels.resize(std::size_t{file.width} * file.height);
        png_image_finish_read(&file, nullptr, pixels.data(), 0, nullptr);
    }
    png_image file = {.version = PNG_IMAGE_VERSION};
    std::vector<Color> pixels;
};

TEST_F(ToolsTest, BuildersTakePicturesWithCleanEdges) {
    LoadContent("content");
    for (const auto& [screen, name] : {std::pair("Soldier builder", "rook (ModularSkinSO)"),
                                       std::pair("Zombie builder", "shambler_1 (ModularZombieSkinSO)")}) {
        Object& builder = CreateScreen(screen);
        PlayOn(0.5f);
        SendKey("Space");
        PlayOn(0.1f);
        Destroy(builder);

        const Png picture(folder + "/Snapshots/" + name + ".png");
        ASSERT_EQ(picture.pixels.size(), 1920u * 1080) << name;
        // Half-transparent pixels must be as bright as opaque ones beside them, not darkened by their alpha.
        const auto brightness = [](Color color) { return color.r + color.g + color.b; };
        double halves = 0, wholes = 0;
        for (std::size_t i = 0; i < picture.pixels.size(); ++i) {
            const Color pixel = picture.pixels[i];
            const bool isAtRim = i < 1920 || i >= 1920 * 1079 || i % 1920 == 0 || i % 1920 == 1919;
            ASSERT_TRUE(!isAtRim || pixel.a == 0) << name;
            if (pixel.a < 100 || pixel.a > 180 || picture.pixels[i + 2].a < 255) continue;
            halves += brightness(pixel);
            wholes += brightness(picture.pixels[i + 2]);
        }
        ASSERT_GT(wholes, 5000) << name;
        EXPECT_NEAR(halves / wholes, 1, 0.15) << name;
    }
}

TEST_F(ToolsTest, TheSnapshotToolPhotographsOneThingAtATime) {
    Object& studio = Create("Studio", nullptr);
    auto& tool = studio.Add<SnapshotManager>();
    tool.camera = studio.Add<Camera>();
    tool._targetParent = Create("Holder", &studio);
    const Template gem = [](Object& object) { object.Add<Sprite>("icons/gem", Vec2{4, 4}); };

    tool.SpawnAndTakeSnapshot(gem, "Assets/Snapshots/Gem");
    EXPECT_EQ(tool.SpawnAndTakeSnapshot(gem, "Assets/Snapshots/Gem"), "Assets/Snapshots/Gem.png");
    ASSERT_EQ(tool._targetParent->GetChildren().size(), 1u);
    EXPECT_NEAR(SnapshotManager::GetHighestMeshPoint(*tool._targetParent).y, 1.7, 0.4);
    const Png picture(folder + "/Snapshots/Gem.png");
    ASSERT_EQ(picture.pixels.size(), 512u * 512);
    EXPECT_EQ(picture.pixels[256 * 512 + 256].a, 255);
    EXPECT_EQ(picture.pixels[256 * 512 + 100].a, 0);
    EXPECT_EQ(tool.SpawnAndTakeSnapshot(gem, "Assets/Snapshots/Gem.png/Inside"), "");
}

// --- Commands ---

struct CommandTest : testing::Test {
    void SetUp() override {
        testing::internal::CaptureStdout();
        testing::internal::CaptureStderr();
    }
    void TearDown() override {
        EXPECT_THAT(testing::internal::GetCapturedStdout() + testing::internal::GetCapturedStderr(),
                    Not(HasSubstr("s3cret")));
    }
};

TEST_F(CommandTest, QuotesReachTheShellAsTheyStand) {
    const CommandResult result = ExecuteCommand(R"(printf '%s|' "a  b" 'c"d' "e\"f"; cat)");
    EXPECT_EQ(result.output, "a  b|c\"d|e\"f|");
    EXPECT_EQ(result.exitCode, 0);
}

TEST_F(CommandTest, MuchOutputOnBothStreamsDoesNotStall) {
    const CommandResult result =
        ExecuteShellCommand("for i in 1 2; do yes e | head -c 500000 >&2; yes o | head -c 300000; done");
    EXPECT_EQ(result.errors.size(), 1'000'000u);
    EXPECT_EQ(result.output.size(), 600'000u);
}

TEST_F(CommandTest, AFailureIsToldWithoutThePassword) {
    setenv("ANDROID_KEYSTORE_PASS", "s3cret", 1);
    const CommandResult result = ExecuteShellCommand("echo s3cret; echo wrong s3cret >&2; exit 3");
    unsetenv("ANDROID_KEYSTORE_PASS");
    EXPECT_EQ(result.exitCode, 3);
    EXPECT_EQ(result.output, "s3cret\n");
    EXPECT_THAT(GetLastLoggedError(), HasSubstr("exit code 3"));
    EXPECT_EQ(ExecuteShellCommand("kill -9 $$").exitCode, 137);
}

TEST(BuildSettingsTest, WindowsPathsGetDoubleBackslashes) {
    BuildAutomationSettingsSO settings;
    settings.windowsEnginePath = R"(C:\Tools/LLVM\)";
    EXPECT_EQ(settings.WindowsEnginePath(), R"(C:\\Tools\\LLVM\\)");
}

}  // namespace
