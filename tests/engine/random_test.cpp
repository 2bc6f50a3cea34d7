#include "engine/random.h"

#include <gtest/gtest.h>

#include <array>
#include <cmath>

TEST(RandomSpread, FiveInARowLieApartAndAllPlacesAreTaken) {
    RandomSpread spread;
    std::array<float, 1000> draws{};
    std::array<int, 10> counts{};
    for (float& draw : draws) {
        draw = spread.Draw(2, 4);
        ASSERT_TRUE(draw >= 2 && draw <= 4);
        ++counts[static_cast<int>((draw - 2) * 4.999f)];
    }
    for (std::size_t i = 4; i < draws.size(); ++i) {
        for (std::size_t before = i - 4; before < i; ++before) {
            EXPECT_GT(std::abs(draws[i] - draws[before]), 0.28f) << i;
        }
    }
    for (int count : counts) EXPECT_NEAR(count, 100, 5);
}
