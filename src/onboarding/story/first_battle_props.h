#pragma once

#include <vector>

#include "engine/objects/object.h"

class AudioChannel;

// Props on the street that the first dialogue sets in motion. They are hidden until the dialogue shows them.

// The helicopter that brought the soldier.
class InitialHelicopterAction : public Component {
public:
    Ref<Object> helicopter;

    // Does nothing in the grandmother's cast.
    void ShowHelicopter();
    // Lets the helicopter fly off.
    void StartHelicopter();

    void Wake() override;

private:
    Ref<Object> dustVFX;
    Ref<AudioChannel> engineLoopAudioSource;
};

// A blast on the horizon that knocks the hero down. In the grandmother's cast, a pram then rolls away.
class InitialBabyAction : public Component {
public:
    Ref<Object> babyStrollerGroup;

    Routine StartNuke();
    Routine StartBabyStroller();

    void Wake() override;

private:
    std::vector<Ref<Object>> wheels;
};

void BuildFirstBattleProps();
