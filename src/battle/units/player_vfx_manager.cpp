#include "battle/units/player_vfx_manager.h"

#include "battle/campaign/victory_vfx.h"
#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "engine/drawing/particle_system.h"
#include "engine/interface/screens.h"
#include "framework/game_speed.h"
#include "widgets/canvas_order.h"

namespace {

ParticleSystem& AddWind(Object& soldier, const std::string& name, float length) {
    return *Create(name, &soldier, [&](Object& object) {
                object.position = {2, 1.4f, 0};
                auto& wind = object.Add<ParticleSystem>();
                wind.picture = FindPicture("effects/tracer");
                wind.startColor = Color{}.WithAlpha(0.35f);
                wind.endColor = Color{}.WithAlpha(0);
                wind.rate = 9;
                wind.loops = true;
                wind.playsWhenShown = false;
                wind.direction = 180;
                wind.spread = 0;
                wind.speed = {14, 20};
                wind.size = {length, length * 1.4f};
                wind.lifetime = {0.25f, 0.4f};
                wind.area = {1, 2.6f};
            }).Get<ParticleSystem>();
}

void FurnishLevelUp(Object& object) {
    auto& sparks = object.Add<ParticleSystem>();
    sparks.picture = FindPicture("icons/arrow");
    sparks.burst = 4;
    sparks.direction = 90;
    sparks.spread = 20;
    sparks.speed = {2, 3.6f};
    sparks.size = {0.4f, 0.65f};
    sparks.lifetime = {0.5f, 0.8f};
    sparks.area = {2.2f, 0.6f};  // wider than the soldier, because nobody would see them on his uniform
    sparks.order = draw_order::bullets;
    sparks.destroysItself = true;
}

void FurnishVeteranPoint(Object& object) {
    FurnishLevelUp(object);
    object.Get<ParticleSystem>()->picture = FindPicture("icons/veteran");
    object.Get<ParticleSystem>()->burst = 1;
}

}  // namespace

PlayerVFXManager& AddPlayerEffects(Object& battle, Object& soldier) {
    auto& effects = battle.Add<PlayerVFXManager>();
    effects.playerTransform = soldier;
    effects.windShortVFX = AddWind(soldier, "Short wind", 0.8f);
    effects.windLongVFX = AddWind(soldier, "Long wind", 1.6f);
    effects.levelUpVFX = FurnishLevelUp;
    effects.veteranPointsUpVFX = FurnishVeteranPoint;
    effects.victoryVFX = CreateCanvas("Victory", canvas_order::fightDisplays, [](Object& canvas) {
                             AddBox(canvas, {Stretch(), Top(0, fightHeight)}).GetObject().Add<VictoryVFX>();
                         }).GetInChildren<VictoryVFX>();
    return effects;
}

void PlayerVFXManager::Start() {
    if (auto* stopper = Singleton<TarselTimeStopper>::get()) {
        stopper->OnTimeStop.Add(*this, &PlayerVFXManager::PauseWind);
        stopper->OnTimeResume.Add(*this, &PlayerVFXManager::PlayWind);
    }
}

// --- Wind ---

void PlayerVFXManager::StartPlayerWindVFX() {
    windShortVFX->playSpeed = 2 * GetTarselTimeScale();
    if (!IsGameRunning()) return;
    windShortVFX->Restart();
}

void PlayerVFXManager::StopPlayerWindVFX() {
    windShortVFX->Stop();
    windLongVFX->Stop();
}

void PlayerVFXManager::PauseWind() {
    for (const Ref<ParticleSystem>& wind : {windShortVFX, windLongVFX}) {
        if (!wind->IsPlaying()) continue;
        wind->Pause();
        pausedWinds.push_back(wind);
    }
}

// Resumes only the wind that was paused: around a soldier who stands still, there is none.
void PlayerVFXManager::PlayWind() {
    for (const Ref<ParticleSystem>& wind : pausedWinds) wind->Play();
    pausedWinds.clear();
}

// --- Victories, level-ups and veteran points ---

void PlayerVFXManager::TriggerPlayerVictoryVFX() {
    victoryVFX->StartVictorySequence();
    StartPlayerWindVFX();
    windLongVFX->Restart();
}

void PlayerVFXManager::TriggerLevelUpVFX() {
    const AllyController* soldier = PlayerBattleManager::GetSoldier();
    if (!soldier || !soldier->showParticlesPosition) return;
    const auto alive = static_cast<int>(soldier->showParticlesPosition->GetChildren().size());
    if (alive < maxLevelUParticles) ShowAtSoldier(levelUpVFX, -0.5f);
}

void PlayerVFXManager::TriggerPlayerVeteranPointVFX() { ShowAtSoldier(veteranPointsUpVFX, 0.5f); }

void PlayerVFXManager::ShowAtSoldier(const Template& effect, float height) {
    const AllyController* soldier = PlayerBattleManager::GetSoldier();
    if (!soldier || !soldier->showParticlesPosition || !effect) return;
    Object& anchor = *soldier->showParticlesPosition;
    Create(effect, anchor.GetWorldPosition() + Vec3{0, height, 0}, &anchor);
}
