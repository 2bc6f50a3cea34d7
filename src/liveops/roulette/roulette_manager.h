#pragma once

#include <array>
#include <optional>

#include "engine/objects/object.h"
#include "records/player/resources.h"

constexpr int prizeSlots = 8;
constexpr float rouletteSpinSeconds = 2.5f;

// A wheel's prizes, clockwise from the top.
class RouletteSO : public Asset {
public:
    std::array<Specification, prizeSlots> slotPrices;

    void Fields(FieldList& fields) override;
};

enum class Roulette { Daily, Vip };
enum class SpinOffer { Free, Video, Resting, None };

// Runs both wheels. The daily one has five spins: the first is free, the others cost a video each, with a
// pause in between. The VIP wheel has as many spins as the VIP level gives. Slots are counted from 1.
class RouletteManager : public Component {
public:
    Event<int> OnSpinStarted, OnSpinStopped;  // with the winning slot
    Event<> OnChanged;

    void Start() override;

    static const RouletteSO& GetPrizes(Roulette wheel);
    static int CountSpinsLeft(Roulette wheel);
    static SpinOffer GetOffer(Roulette wheel);
    // `draw` is from 0 to 100.
    static int ChoosePrizeSlot(Roulette wheel, float draw);

    // Spins the wheel, or shows the video for a spin. Does nothing if no spin is available, or during a spin.
    void RequestSpin(Roulette wheel);
    std::optional<Roulette> GetSpinning() const { return spinning; }

private:
    void StartSpin(Roulette wheel);
    Routine ShowSpin(Roulette wheel, int prizeSlot);
    Routine WatchOffers();
    void Refresh();

    std::optional<Roulette> spinning;
};

void BuildRoulettes();
