#include "platform/memory.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <span>

namespace {

TEST(Memory, OfAnySizeIsFullOfZerosEvenAfterOtherMemoryWasFreed) {
    constexpr std::size_t megabyte = 1 << 20;
    for (int round = 0; round < 3; ++round) {
        for (const std::size_t bytes :
             {megabyte - 1, megabyte, 2 * megabyte + 1, 3 * megabyte, 13 * megabyte}) {
            const std::span block(static_cast<char*>(AllocateZeroed(bytes)), bytes);
            EXPECT_EQ(std::ranges::count(block, 0), std::ssize(block));
            std::ranges::fill(block, 1);
            FreeZeroed(block.data(), bytes);
        }
    }
}

}  // namespace
