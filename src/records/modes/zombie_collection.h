#pragma once

class ModularZombieSkinSO;

// How many zombies with this skin the player has defeated since the collection opened, and the level claimed
// for it there.
class ZombieCollectionInstance {
public:
    ModularZombieSkinSO* Model = nullptr;
    int defeatedTimes = 0;
    int Level = 0;

    explicit ZombieCollectionInstance(ModularZombieSkinSO* skin) : Model(skin) {}
    const ModularZombieSkinSO* GetModel() const { return Model; }
};
