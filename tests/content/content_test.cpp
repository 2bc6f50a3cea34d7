#include "engine/content/content.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

TEST(Content, HasNoFaults) {
    LoadContent("content");
    EXPECT_THAT(GetContentErrors(), testing::IsEmpty());
}
