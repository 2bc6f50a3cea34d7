#pragma once

class ModularZombieSkinSO;

// How many zombies of one look the player has beaten, and the collection level he took for it.
class ZombieCollectionInstance {
public:
    ModularZombieSkinSO* Model = nullptr;
    int defeatedTimes = 0;
    int Level = 0;

    explicit ZombieCollectionInstance(ModularZombieSkinSO* skin) : Model(skin) {}
    const ModularZombieSkinSO* GetModel() const { return Model; }
};
