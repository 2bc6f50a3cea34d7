#include "framework/unused/visual_effects.h"

#include "platform/log.h"

namespace {

const AssetClasses<VisualEffectAssetSO, VisualEffectsListSO> classes;

constexpr int framesBeforeEffects = 6;  // the scene's first frames have enough to do

}  // namespace

void VisualEffectAssetSO::Fields(FieldList& fields) {
    fields("prefab", prefab);
    fields("poolSize", poolSize);
}

void VisualEffectAssetSO::Check(const ContentComplaint& complain) const {
    if (poolSize < 1) complain("poolSize must be at least 1");
}

void VisualEffectsListSO::Complete() {
    if (effectsList.empty()) effectsList = AllAssets<VisualEffectAssetSO>();
}

void FXManager::Start() { StartRoutine(DelayedStart()); }

Routine FXManager::DelayedStart() {
    co_await Frames(framesBeforeEffects);
    if (gameplayVisualEffects) {
        for (const VisualEffectAssetSO* asset : gameplayVisualEffects->effectsList) {
            if (asset) visualEffectPools[asset].resize(asset->poolSize);
        }
    }
    isReady = true;
}

ParticleSystem* FXManager::MakeCopy(const VisualEffectAssetSO& asset) {
    Object& copy = Create(asset.ID, &GetObject(), [&](Object& object) {
        object.SetActive(false);
        asset.prefab.Furnish(object);
    });
    auto* particles = copy.Get<ParticleSystem>();
    if (!particles) {
        LogError("The effect \"" + asset.ID + "\" has no particles");
        Destroy(copy);
    }
    return particles;
}

ParticleSystem* FXManager::SpawnEffect(const VisualEffectAssetSO* asset, Vec3 position, Object* parent) {
    StartRoutine(DelayedSpawnEffect(asset, position, parent));
    return lastUsedParticles.Get();
}

Routine FXManager::DelayedSpawnEffect(const VisualEffectAssetSO* asset, Vec3 position, Ref<Object> parent) {
    if (!asset) {
        LogError("[TARSEL FX ERROR] Someone is spawning a null visual effect.");
        co_return;
    }
    if (!isReady) co_return;
    const auto pool = visualEffectPools.find(asset);
    if (pool == visualEffectPools.end()) {
        LogError("[TARSEL FX ERROR] You should assign the visual effects to the list of pools");
        co_return;
    }
    Copies& copies = pool->second;
    if (copies.empty()) co_return;

    Ref<ParticleSystem> particles = copies.front();
    copies.pop_front();
    if (!particles) particles = MakeCopy(*asset);
    if (particles) {
        lastUsedParticles = particles;
        Object& effect = particles->GetObject();
        effect.SetParent(parent.Get());
        effect.SetWorldPosition(position);
        effect.SetActive(false);
        co_await Frames(1);
        co_await EndOfFrame();
    }
    if (particles) {
        particles->GetObject().SetActive(true);
        particles->Restart();
    }
    copies.push_back(particles);
}

ParticleSystem* FXPool::PlayEffectOn(Vec3 position, Vec2 direction) {
    if (particles.empty()) return nullptr;
    ParticleSystem* effect = particles[next].Get();
    next = (next + 1) % particles.size();
    if (!effect) return nullptr;
    Object& object = effect->GetObject();
    object.SetActive(true);
    object.SetWorldPosition(position);
    object.angle = Vec2{direction.y, -direction.x}.Angle();
    effect->Restart();
    return effect;
}
