#include "battle/units/player_vfx_manager.h"

#include "battle/campaign/global_level_manager.h"
#include "battle/campaign/victory_vfx.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "engine/drawing/particle_system.h"
#include "framework/game_speed.h"

void PlayerVFXManager::Start() {
    if (auto* campaign = Singleton<GlobalLevelManager>::get()) {
        campaign->OnStageCleared.Add(*this, &PlayerVFXManager::TriggerPlayerVictoryVFX);
    }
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

// Only what blew before: a soldier who stands feels none.
void PlayerVFXManager::PlayWind() {
    for (const Ref<ParticleSystem>& wind : pausedWinds) wind->Play();
    pausedWinds.clear();
}

// --- Moments ---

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
