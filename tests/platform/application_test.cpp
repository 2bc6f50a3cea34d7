#include "platform/application.h"

#include <gtest/gtest.h>
#include <pwd.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

namespace {

TEST(ApplicationTest, WithoutHOMEThePlayersFilesAreStillInTheHomeFolder) {
    if (std::filesystem::exists(FindGameFile("data"))) GTEST_SKIP() << "somebody plays in this checkout";
    const passwd* user = getpwuid(getuid());
    ASSERT_TRUE(user);
    unsetenv("XDG_DATA_HOME");
    unsetenv("HOME");
    EXPECT_EQ(FindUsualDataFolder(), std::string(user->pw_dir) + "/.local/share/rotvane");
}

}  // namespace
