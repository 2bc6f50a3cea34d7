#pragma once

#include <array>
#include <cstdint>

#include "engine/objects/event.h"
#include "engine/objects/object.h"

class ResourceConfigurationSO;

// Gems, pickaxes, shards and energy can be had for a video: a few times a day, with a rest after each. This
// tells which of them may be offered now. Of any other kind there is no offer.
class PromoResourcesAdCooldownManager : public Component {
public:
    Event<> OnTimerEnded;  // whether or not a try is left

    // All offers begin as not available; one whose rest is over follows a second later.
    void Start() override { RefreshTimers(); }

    bool IsAdAvailable(const ResourceConfigurationSO* kind) const;
    // A video of this offer was paid: takes a try, and begins the rest.
    void UseTry(const ResourceConfigurationSO* kind);
    // Counts down for every offer that is neither available nor counted down already.
    void RefreshTimers();

    // A new day: as many tries as the remote values say.
    static void ResetNotEnoughResourcesAdTries();

private:
    struct Timer {
        bool isAvailable = false;
        RoutineHandle counting;
    };
    Routine AdAvailabilityTimer(int offer, std::int64_t seconds);

    std::array<Timer, 4> timers;
};

// False where the manager is not loaded.
bool IsResourceAdAvailable(const ResourceConfigurationSO* kind);

// What the main screen keeps about videos: these rests, and the count of those watched in other modes.
void BuildVideoOffers();
