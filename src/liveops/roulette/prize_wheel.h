#pragma once

#include <array>

#include "engine/interface/build.h"
#include "liveops/roulette/roulette_manager.h"

class ParticleImage;

// Draws and animates the wheel, its pointer and its bulbs. `RouletteManager` decides where it stops.
class PrizeWheel : public Component {
public:
    static constexpr float size = 900;

    void Wake() override;
    void Update() override;

    void Show(Roulette wheel);
    // Turns the wheel about four times, and stops it at the middle of this slot.
    void SpinTo(int slot);
    void HighlightSlot(int slot);

private:
    enum class Mood { Idle, Spinning, Won };
    static constexpr int bulbCount = 24;

    void Turn(float degrees);
    int GetSlotOnTop() const;
    void Clack();
    bool IsLit(int bulb) const;

    Mood mood = Mood::Idle;
    double moodSeconds = 0;
    float turned = 0;  // degrees, counter-clockwise: slot 2 is on top at 45
    Image *face = nullptr, *rim = nullptr, *shade = nullptr, *highlight = nullptr;
    Object *prizes = nullptr, *pointer = nullptr, *hub = nullptr;
    std::array<Object*, prizeSlots> prizeIcons = {};
    std::array<Image*, bulbCount> bulbs = {};
    ParticleImage* sparkles = nullptr;
};
