#pragma once

#include <array>
#include <optional>

#include "engine/objects/object.h"
#include "records/player/resources.h"

constexpr int prizeSlots = 8;
constexpr float rouletteSpinSeconds = 2.5f;

// A wheel's prizes: the first lies on top, the others follow clockwise.
class RouletteSO : public Asset {
public:
    std::array<Specification, prizeSlots> slotPrices;

    void Fields(FieldList& fields) override;
};

enum class Roulette { Daily, Vip };
enum class SpinOffer { Free, Video, Resting, None };

// Both wheels. The daily one has five spins, the first free and the others for a video, with a rest between
// them; the other has as many as the VIP level gives. Slots are counted from 1.
class RouletteManager : public Component {
public:
    Event<int> OnSpinStarted, OnSpinStopped;  // with the slot that wins
    Event<> OnChanged;

    void Start() override;

    static const RouletteSO& GetPrizes(Roulette wheel);
    static int CountSpinsLeft(Roulette wheel);
    static SpinOffer GetOffer(Roulette wheel);
    // `draw` from 0 to 100.
    static int ChoosePrizeSlot(Roulette wheel, float draw);

    // Spins, or asks for the video that does; nothing while there is no offer or a wheel turns.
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
