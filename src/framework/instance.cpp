#include "framework/instance.h"

#include <cstdint>
#include <random>

namespace {

// Truly random, unlike the game's other random numbers: some saves bring back records with the ids of an
// earlier run.
std::string CreateGuid() {
    static std::mt19937_64 random{std::random_device{}()};
    std::string text = "xxxxxxxx-xxxx-4xxx-8xxx-xxxxxxxxxxxx";  // the 4 and the 8 mark it as random
    std::uint64_t bits = 0;
    int digits = 0;
    for (char& place : text) {
        if (place != 'x') continue;
        bits = digits++ % 16 == 0 ? random() : bits >> 4;
        place = "0123456789abcdef"[bits & 15];
    }
    return text;
}

}  // namespace

const std::string& IUniqueIdentified::UID() {
    if (uid == "0") uid = CreateGuid();
    return uid;
}
