#pragma once

#include "engine/objects/object.h"
#include "framework/date_time.h"
#include "records/player/resources.h"

class FlyingChestAction;
class Group;

enum class FlyingChestType { gold, gem };
// Even odds; always gems during a mission that costs gems.
FlyingChestType GenerateRandomFlyingChest();

// Sends a winged chest across the fight now and then, one at a time, and pays it for a video.
class FlyingChestManager : public Component {
public:
    struct Offer {
        FlyingChestType type = FlyingChestType::gem;
        ResourceAmount reward;
        std::string text, picture;
    };
    const Offer& GetOffer() const { return offer; }  // of the last chest; it stays when that has flown

    void Spawn(FlyingChestType type);  // at once, due or not; nothing while one flies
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
    bool isOffered = false;  // and not paid yet
    int currentSecondsToSpawn = 0;
    DateTime targetDate;
};

void BuildFlyingChest();
