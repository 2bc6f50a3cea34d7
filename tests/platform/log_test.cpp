#include "platform/log.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "platform/files.h"
#include "platform/log_file.h"

namespace {

TEST(Log, ItsFileNeverGrowsBeyondItsBoundAndKeepsTheLatest) {
    const std::string file = testing::TempDir() + "log_test.txt";
    OpenLogFile(file);
    for (int i = 0; i < 1000; ++i) LogInfo(std::string(999, 'x'));
    LogWarning("<color=red>the last</color>");
    OpenLogFile("");
    EXPECT_TRUE(ReadFile(file).text.ends_with("warning: the last\n"));
    EXPECT_LE(std::filesystem::file_size(file), mostLogBytes);
    EXPECT_NEAR(std::filesystem::file_size(file + ".previous"), mostLogBytes, 1000);
    DeleteFile(file);
}

}  // namespace
