#pragma once

#include <vector>

#include "engine/objects/object.h"

class AudioChannel;

// What the first dialogue sets in motion on the street. All of it is hidden until the lesson shows it.

// The helicopter that has brought the soldier.
class InitialHelicopterAction : public Component {
public:
    Ref<Object> helicopter;

    // Never in the grandmother's cast.
    void ShowHelicopter();
    // It flies off.
    void StartHelicopter();

    void Wake() override;

private:
    Ref<Object> dustVFX;
    Ref<AudioChannel> engineLoopAudioSource;
};

// A blast on the horizon that knocks the hero down, and the pram that rolls away meanwhile.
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
