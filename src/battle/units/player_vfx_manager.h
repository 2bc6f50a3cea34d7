#pragma once

#include <vector>

#include "engine/objects/object.h"

class AllyController;
class ParticleSystem;
class VictoryVFX;

// The soldier's effects: wind while he runs, the victory lettering, level-ups and veteran points.
class PlayerVFXManager : public Component {
public:
    Ref<Object> playerTransform;
    Ref<ParticleSystem> windShortVFX, windLongVFX;  // the long one is for the run to the next stage
    Ref<VictoryVFX> victoryVFX;
    Template levelUpVFX, veteranPointsUpVFX;
    int maxLevelUParticles = 10;

    void Start() override;

    void StartPlayerWindVFX();
    void StopPlayerWindVFX();
    void TriggerPlayerVictoryVFX();
    // Shows at most `maxLevelUParticles` of these effects at the same time.
    void TriggerLevelUpVFX();
    void TriggerPlayerVeteranPointVFX();

private:
    void PauseWind();
    void PlayWind();
    void ShowAtSoldier(const Template& effect, float height);

    std::vector<Ref<ParticleSystem>> pausedWinds;
};

PlayerVFXManager& AddPlayerEffects(Object& battle, Object& soldier);
