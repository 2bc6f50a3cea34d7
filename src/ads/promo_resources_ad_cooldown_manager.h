#pragma once

#include <array>
#include <cstdint>

#include "engine/objects/event.h"
#include "engine/objects/object.h"

class ResourceConfigurationSO;

// Players can get gems, pickaxes, shards and energy for watching a video, a few times a day, with a cooldown
// after each. This manager knows which of them can be offered now. Other resources have no such offer.
class PromoResourcesAdCooldownManager : public Component {
public:
    Event<> OnTimerEnded;  // raised even if no try is left

    // At first, no offer is available. Those with tries left and no cooldown become available a second later.
    void Start() override { RefreshTimers(); }

    bool IsAdAvailable(const ResourceConfigurationSO* kind) const;
    // Call this once a video has paid its reward: uses up one try and starts the cooldown.
    void UseTry(const ResourceConfigurationSO* kind);
    // Starts the countdown of every offer that is not available and not yet counting down.
    void RefreshTimers();

    // Call this when a new day begins: gives each offer as many tries as the remote configuration says.
    static void ResetNotEnoughResourcesAdTries();

private:
    struct Timer {
        bool isAvailable = false;
        RoutineHandle counting;
    };
    Routine AdAvailabilityTimer(int offer, std::int64_t seconds);

    std::array<Timer, 4> timers;
};

// Returns whether the player can get this resource for a video now. Returns false if the manager is not
// loaded.
bool IsResourceAdAvailable(const ResourceConfigurationSO* kind);

// Adds the main screen's part of the videos: these cooldowns, and the count of videos watched in other modes.
void BuildVideoOffers();
