#include "battle/weapons/tap_attack_input_manager.h"

#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "engine/content/prefab.h"
#include "engine/drawing/camera.h"
#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "engine/interface/touch.h"
#include "records/battle/tap_power.h"
#include "records/player/player.h"
#include "widgets/canvas_order.h"

namespace {

constexpr float feedbackSeconds = 0.5f;

// Returns the first finger if it came down in this frame, otherwise null.
const Touch* FindNewTouch() {
    const std::vector<Touch>& touches = GetTouches();
    return !touches.empty() && touches.front().phase == TouchPhase::Down ? &touches.front() : nullptr;
}

}  // namespace

void BuildTapAttacks() {
    CreateCanvas("Taps", canvas_order::taps, [](Object& canvas) {
        canvas.Add<TapAttackInputManager>();
        auto& feedback = canvas.Add<TapFeedbackManager>();
        feedback.tapFeedbackParticles = Prefab("tap_feedback");
        feedback.tapFeedbackUI = canvas;
    });
}

void TapAttackInputManager::Update() {
    const Touch* touch = FindNewTouch();
    const auto* camera = Singleton<Camera>::get();
    if (!touch || touch->onInterface || !camera || !camera->viewport.Contains(touch->position)) return;
    TapAttackPressed(camera->ToWorld(touch->position));
}

void TapAttackInputManager::TapAttackPressed(Vec3 worldPoint) {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    const TapPowerItemSO* tap = player ? player->tapPowerItem->GetModel() : nullptr;
    AllyController* soldier = PlayerBattleManager::GetSoldier();
    if (!tap || !soldier) return;
    soldier->WeaponBehaviourExecutor->DoAttackFromTap(worldPoint, tap->tapProjectile, tap->tapScreenFeedback,
                                                      tap->tapAttackMultiplier);
}

void TapFeedbackManager::Update() {
    const Touch* touch = FindNewTouch();
    if (!touch || !tapFeedbackUI) return;
    const Place place = At(touch->position.x, touch->position.y, 0, 0);
    Object& tap = AddBox(*tapFeedbackUI, place, "Tap").GetObject();
    tapFeedbackParticles(tap);
    DestroyAfter(tap, feedbackSeconds);
}
