#pragma once

#include <vector>

#include "battle/units/battle_entity_controller.h"
#include "battle/weapons/ranged_bullet_shell_drop.h"
#include "engine/sound/audio_channel.h"

class ParticleSystem;
class PlayerAnimationExecutor;

enum class EndSound { Silent, Heard };

// One hit of a continuous weapon, as calculated by the soldier's gun.
struct ContinuousImpact {
    IdleNumber attackDamage;
    bool isCritical = false;
    Ref<BattleEntityController> enemyToHit;
    Facing facing = Facing::Right;
    Ref<Object> muzzlePoint;
    int muzzleIndex = 0;
};

// The effects and hits of a continuous weapon. The soldier's gun decides when it fires, and how hard it hits.
class ContinuousWeaponImplementation : public Component {
public:
    Ref<PlayerAnimationExecutor> playerAnimationExecutor;
    Ref<AudioChannel> loopAudioSource;
    AudioClip *startAudioClip = nullptr, *loopAudioClip = nullptr, *endAudioClip = nullptr;
    float volumeOriginal = 1;
    std::vector<Ref<ParticleSystem>> overheatVFXList;

    void Wake() override;

    // Called before every hit. A weapon that is already firing just goes on.
    virtual void StartWeapon(PlayerAnimationExecutor& animation);
    void OverheatWeapon();
    virtual void StopWeapon(EndSound sound);
    virtual void HideEffect() {}  // until the next hit; the sound goes on

    void DealDamage(const ContinuousImpact& impact) { Deal(impact, 1); }
    void DealDamageDoubleShoot(const ContinuousImpact& impact) { Deal(impact, 2); }
    void DealDamageTripleShoot(const ContinuousImpact& impact) { Deal(impact, 3); }

protected:
    // `shots`: 1, 2 or 3 at once.
    virtual void Deal(const ContinuousImpact& impact, int shots) = 0;
    virtual void ShowEffect() {}

    void StopOverheating();

    Ref<BattleEntityController> enemy;
    bool isWeaponStarted = false;

private:
    void FollowVolume(float share);
};
