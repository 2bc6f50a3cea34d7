#include "engine/objects/tracked.h"

#include <vector>

namespace {

// Slot 0 stays free, so that an empty handle is never alive. An odd generation is a life, an even one a free
// slot.
struct Lives {
    std::vector<std::uint32_t> generations = {0};
    std::vector<std::uint32_t> freeSlots;
};

// Never destroyed: content that lives for the whole run may end after this file's statics.
Lives& AllLives() {
    static Lives& lives = *new Lives;
    return lives;
}

}  // namespace

bool IsAlive(LifeHandle handle) {
    return handle.slot != 0 && AllLives().generations[handle.slot] == handle.generation;
}

Tracked::Tracked() {
    Lives& lives = AllLives();
    if (lives.freeSlots.empty()) {
        life.slot = static_cast<std::uint32_t>(lives.generations.size());
        lives.generations.push_back(0);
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
