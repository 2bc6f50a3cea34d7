#include "framework/instance.h"

#include <fmt/format.h>

#include <random>

namespace {

// Really random, unlike all that the game rolls: records of an earlier run may still carry their texts.
std::string CreateGuid() {
    static std::mt19937_64 random{std::random_device{}()};
    const std::uint64_t high = random(), low = random();
    // The digit 4 and the two bits 10 mark a random one.
    return fmt::format("{:08x}-{:04x}-4{:03x}-{:04x}-{:012x}", high >> 32, high >> 16 & 0xFFFF, high & 0xFFF,
                       0x8000 | (low >> 48 & 0x3FFF), low & 0xFFFFFFFFFFFF);
}

}  // namespace

const std::string& IUniqueIdentified::UID() {
    if (uid == "0") uid = CreateGuid();
    return uid;
}
