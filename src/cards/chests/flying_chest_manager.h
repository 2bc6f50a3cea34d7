#pragma once

#include "engine/objects/object.h"
#include "framework/date_time.h"
#include "records/player/resources.h"

class FlyingChestAction;
class Group;

enum class FlyingChestType { gold, gem };
// Returns gold or gems with equal odds, but always gems during a mission that costs gems.
FlyingChestType GenerateRandomFlyingChest();

// Sends a winged chest across the fight now and then, one at a time. Its contents are paid for a video.
class FlyingChestManager : public Component {
public:
    struct Offer {
        FlyingChestType type = FlyingChestType::gem;
        ResourceAmount reward;
        std::string text, picture;
    };
    const Offer& GetOffer() const { return offer; }  // what the last chest offers, even after it has left

    void Spawn(FlyingChestType type);  // immediately, even if none is due, but never a second chest
    void TakeForVideo();
    void MoveOut();
    bool ChestIsFlying() const;

    void Wake() override;
    void Start() override;
    void Update() override;

private:
    Routine Poll();
    void CollectReward(const ResourceAmount& reward);

    Group* sky = nullptr;
    FlyingChestAction* flyingChestAction = nullptr;
    Offer offer;
    bool isOffered = false;  // a chest has appeared, and has not been paid out yet
    int currentSecondsToSpawn = 0;
    DateTime targetDate;
};

void BuildFlyingChest();
