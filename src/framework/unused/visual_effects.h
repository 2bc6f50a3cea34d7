#pragma once

#include <deque>
#include <map>
#include <vector>

#include "engine/content/content.h"
#include "engine/content/prefab.h"
#include "engine/drawing/particle_system.h"

// Effects that are made once, and played again and again. No feature uses this yet: fights create each effect
// anew, with `Create(Prefab("boss_hit"), place)`.
//
//     // content: {"VisualEffectAssetSO": {"blood": {"prefab": "blood", "poolSize": 8}}}
//     Singleton<FXManager>::get()->SpawnEffect(blood, enemy.GetObject().GetWorldPosition());
class VisualEffectAssetSO : public Asset {
public:
    Prefab prefab;     // furnishes an object with a ParticleSystem
    int poolSize = 1;  // how many can be seen at once

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class VisualEffectsListSO : public Asset {
public:
    std::vector<VisualEffectAssetSO*> effectsList;

    void Fields(FieldList& fields) override { fields("effectsList", effectsList); }
    void Complete() override;  // lists all effects, unless the file names some
};

class FXManager : public Component {
public:
    VisualEffectsListSO* gameplayVisualEffects = nullptr;  // the scene sets it

    // Plays the next copy at the end of the next frame, below `parent` if there is one. Returns that copy, or
    // the last one that was played if none is free. Returns null in the scene's first six frames.
    ParticleSystem* SpawnEffect(const VisualEffectAssetSO* asset, Vec3 position, Object* parent = nullptr);

    void Start() override;

private:
    // The next copy to play is in front. It is null if it has never been played, or was destroyed with the
    // enemy on which it was shown.
    using Copies = std::deque<Ref<ParticleSystem>>;

    Routine DelayedStart();
    Routine DelayedSpawnEffect(const VisualEffectAssetSO* asset, Vec3 position, Ref<Object> parent);
    ParticleSystem* MakeCopy(const VisualEffectAssetSO& asset);

    bool isReady = false;
    std::map<const VisualEffectAssetSO*, Copies> visualEffectPools;  // only looked up, never iterated
    Ref<ParticleSystem> lastUsedParticles;
};

// A few particle systems that are played in turn.
class FXPool : public Component {
public:
    std::vector<Ref<ParticleSystem>> particles;

    // Plays the next effect, with its top towards `direction`. Returns null if the pool is empty.
    ParticleSystem* PlayEffectOn(Vec3 position, Vec2 direction = {0, 1});

private:
    std::size_t next = 0;
};
