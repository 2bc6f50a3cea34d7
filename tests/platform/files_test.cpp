#include "platform/files.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <future>

#include "platform/device.h"
#include "platform/fingerprint.h"
#include "platform/finished_work.h"
#include "platform/preferences.h"

namespace {

struct FilesTest : testing::Test {
    const std::string folder = testing::TempDir() + "files_test";
    const std::string file = folder + "/save.txt";

    void SetUp() override { std::filesystem::remove_all(folder); }
    void TearDown() override { FailFileStep(0); }
};

TEST_F(FilesTest, AnyStepOfWritingMayFailAndTheOldTextStays) {
    ASSERT_TRUE(WriteFile(file, "old"));
    int step = 1;
    for (;; ++step) {
        FailFileStep(step);
        const bool written = WriteFile(file, "new");
        FailFileStep(0);
        const FileContent content = ReadFile(file);
        ASSERT_EQ(content.state, FileContent::State::Read) << "step " << step;
        if (written) break;
        EXPECT_TRUE(content.text == "old" || content.text == "new") << "step " << step;
        EXPECT_FALSE(std::filesystem::exists(file + ".new")) << "step " << step;
        ASSERT_TRUE(WriteFile(file, "old"));
    }
    EXPECT_GT(step, 6);
    EXPECT_EQ(ReadFile(file).text, "new");
    EXPECT_EQ(ReadPreviousFile(file).text, "old");
}

TEST_F(FilesTest, OnAFullDiskTheNewTextTakesTheRoomOfTheCopy) {
    ASSERT_TRUE(WriteFile(file, "first") && WriteFile(file, "second"));
    FailFileStep(2, ENOSPC);
    EXPECT_TRUE(WriteFile(file, "third"));
    EXPECT_EQ(ReadFile(file).text, "third");
    EXPECT_EQ(ReadPreviousFile(file).text, "second");

    std::filesystem::remove(file);  // as after a kill between two steps: only the copy is left
    FailFileStep(2, ENOSPC);
    EXPECT_FALSE(WriteFile(file, "fourth"));
    EXPECT_EQ(ReadFile(file).text, "second");

    const std::string zeros(2, '\0');  // as after a power loss
    ASSERT_TRUE(WriteFile(file, "whole") && WriteFile(file, zeros));
    FailFileStep(2, ENOSPC);
    EXPECT_FALSE(WriteFile(file, "fifth"));
    EXPECT_EQ(ReadPreviousFile(file).text, "whole");
}

TEST_F(FilesTest, OnlyAFileThatIsNotThereCountsAsMissing) {
    EXPECT_EQ(ReadFile(file).state, FileContent::State::Missing);
    EXPECT_TRUE(DeleteFile(file));
    ASSERT_TRUE(WriteFile(file, "text"));
    FailFileStep(1);
    EXPECT_EQ(ReadFile(file).state, FileContent::State::Broken);
    FailFileStep(2);
    EXPECT_EQ(ReadFile(file).state, FileContent::State::Broken);
    ASSERT_TRUE(WriteFile(file, "more"));
    ASSERT_TRUE(DeleteFile(file));
    EXPECT_EQ(ReadFile(file).state, FileContent::State::Missing);
}

TEST_F(FilesTest, AReadWaitsOnlyForItsOwnFile) {
    const std::string drawing = folder + "/drawing.svg";
    ASSERT_TRUE(WriteFile(drawing, "a line"));
    ASSERT_EQ(mkfifo((file + ".new").c_str(), 0600), 0);  // blocks the writer until somebody reads from it
    WriteFileInBackground(file, "text");
    const auto readDrawing = std::async(std::launch::async, ReadFile, drawing);
    const auto readSave = std::async(std::launch::async, ReadFile, file);
    readDrawing.wait();
    EXPECT_EQ(readSave.wait_for(std::chrono::milliseconds(20)), std::future_status::timeout);
    const std::ifstream listener(file + ".new");
    FinishWriting();
}

TEST_F(FilesTest, AFolderBelongsToOneGame) {
    std::filesystem::create_directories(folder);
    EXPECT_TRUE(ClaimFolder(folder));
    EXPECT_FALSE(ClaimFolder(folder));
    FailFileStep(1);
    EXPECT_TRUE(ClaimFolder(folder)) << "on a disk that knows no locks";
}

TEST_F(FilesTest, ADeviceWithAnInvalidIdentifierGetsANewOneForGood) {
    for (const char* damaged :
         {"{", "{}", R"({"uniqueIdentifier": 5})", R"({"uniqueIdentifier": "abc def"})"}) {
        ASSERT_TRUE(WriteFile(file, damaged));
        TheDevice().uniqueIdentifier.clear();
        OpenDevice(file);
        const std::string identifier = TheDevice().uniqueIdentifier;
        EXPECT_TRUE(IsIdentifier(identifier)) << damaged;
        OpenDevice(file);
        EXPECT_EQ(TheDevice().uniqueIdentifier, identifier) << damaged;
    }
}

TEST_F(FilesTest, FingerprintsAreTheSameInEveryBuild) { EXPECT_EQ(Fingerprint("a"), "12638187200555641996"); }

TEST_F(FilesTest, PreferencesKeepTheirKindsAndOutliveADamagedFile) {
    preferences::Open(file);
    preferences::SetInt("NoAds", 1);
    preferences::SetText("ShowHelmet", "True");
    preferences::Flush();
    preferences::SetText("ShowHelmet", "False");
    preferences::Flush();

    preferences::Open(file);
    EXPECT_EQ(preferences::GetInt("NoAds"), 1);
    EXPECT_EQ(preferences::GetText("NoAds", "no text"), "no text");
    EXPECT_EQ(preferences::GetText("ShowHelmet"), "False");
    EXPECT_FALSE(preferences::Has("RateApp"));

    std::ofstream(file) << "{\"NoAds\": 1, \"Sho";
    preferences::Open(file);
    EXPECT_EQ(preferences::GetText("ShowHelmet"), "True");
    preferences::DeleteAll();
    preferences::Flush();
    preferences::Open(file);
    EXPECT_FALSE(preferences::Has("NoAds"));

    std::ofstream(file) << R"({"RateApp": 1, "MarksBySave": 0})";
    preferences::Open(file);
    preferences::SetWithSave("Paid", 1);
    preferences::TakeMarks("save");
    preferences::Flush();
    preferences::Open(file);
    EXPECT_TRUE(preferences::Has("RateApp"));
    preferences::Open("");
}

TEST_F(FilesTest, APreferenceThatCouldNotBeWrittenIsWrittenLater) {
    preferences::Open(file);
    preferences::SetInt("RateApp", 1);
    FailFileStep(1);
    preferences::Flush();
    FinishWriting();
    FinishWork(1000);
    FinishWork(1010);
    preferences::Flush();
    preferences::Open(file);
    EXPECT_TRUE(preferences::Has("RateApp"));
    preferences::Open("");
}

}  // namespace
