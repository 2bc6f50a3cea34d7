#include "engine/objects/tracked.h"

#include <vector>

namespace {

// Slot 0 stands at 1 for ever, so that an empty handle is never alive. Elsewhere an odd generation is a life,
// an even one a free slot.
constexpr std::uint32_t noLives[] = {1};

struct Lives {
    std::vector<std::uint32_t> generations = {noLives[0]};
    std::vector<std::uint32_t> freeSlots;
};

// Never destroyed: content that lives for the whole run may end after this file's statics.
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
