#include "engine/objects/tracked.h"

#include <vector>

namespace {

// Slot 0 always holds 1, so that an empty handle, with generation 0, is never alive. In all other slots, an
// odd generation means that the slot is in use, an even one that it is free.
constexpr std::uint32_t noLives[] = {1};

struct Lives {
    std::vector<std::uint32_t> generations = {noLives[0]};
    std::vector<std::uint32_t> freeSlots;
};

// Never destroyed: when the program ends, static variables of other files may still destroy tracked things.
Lives& AllLives() {
    static Lives& lives = *new Lives;
    return lives;
}

}  // namespace

constinit const std::uint32_t* lifeGenerations = noLives;

Tracked::Tracked() {
    Lives& lives = AllLives();
    if (lives.freeSlots.empty()) {
        life.slot = static_cast<std::uint32_t>(lives.generations.size());
        lives.generations.push_back(0);
        lifeGenerations = lives.generations.data();
    } else {
        life.slot = lives.freeSlots.back();
        lives.freeSlots.pop_back();
    }
    life.generation = ++lives.generations[life.slot];
}

void Tracked::EndLife() {
    if (!IsAlive()) return;
    ++AllLives().generations[life.slot];
    AllLives().freeSlots.push_back(life.slot);
}
