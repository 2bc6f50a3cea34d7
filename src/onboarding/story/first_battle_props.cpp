#include "onboarding/story/first_battle_props.h"

#include "battle/map/dynamic_map_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "engine/drawing/particle_system.h"
#include "onboarding/story/story_props.h"
#include "records/characters/alternative_cast.h"
#include "skills/skill_effects.h"
#include "visuals/player_animation_executor.h"
#include "widgets/audio_manager.h"
#include "widgets/sounds.h"

namespace {

constexpr Vec3 hoverPlace = FightPlace(840, 350), targetPosition = FightPlace(1700, -60);
constexpr Vec3 strollerPlace = FightPlace(520, 640), nukePlace = FightPlace(560, 480);
constexpr float flightSeconds = 3;
constexpr int farLayer = 3;

const Sound engineLoop("helicopter_loop"), nukeSound("ultimate_blast");

void FurnishDust(Object& object) {
    auto& dust = object.Add<ParticleSystem>();
    dust.picture = FindPicture("effects/dust_1");
    dust.order = draw_order::scorch;
    dust.rate = 14;
    dust.loops = true;
    dust.area = {3, 0.3f};
    dust.size = {0.7f, 1.2f};
    dust.endSize = 1.8f;
}

PlayerAnimationExecutor& Soldier() { return *PlayerBattleManager::GetSoldier()->PlayerAnimationExecutor; }

// The health bar is hidden while the soldier lies on the road, as it would hang in the air where he stood.
void ShowSoldiersLife(bool isShown) { PlayerBattleManager::GetSoldier()->healthBar->SetEnabled(isShown); }

}  // namespace

void BuildFirstBattleProps() {
    Create("First battle props", nullptr, [](Object& props) {
        props.Add<InitialHelicopterAction>();
        props.Add<InitialBabyAction>();
    });
}

// --- The helicopter ---

void InitialHelicopterAction::Wake() { engineLoopAudioSource = GetObject().Add<AudioChannel>(); }

void InitialHelicopterAction::ShowHelicopter() {
    if (helicopter || ModularGrannyEnabler::GetGrannyStatus()) return;
    helicopter = AddProp(*this, escortHelicopter, hoverPlace).GetObject();
    dustVFX = Create(FurnishDust, {hoverPlace.x, 0, 0}, &GetObject());
}

void InitialHelicopterAction::StartHelicopter() {
    if (!helicopter) return;
    AudioChannel& engine = *engineLoopAudioSource;
    engine.loop = true;
    if (auto* audio = Singleton<AudioManager>::get()) {
        audio->OnSetSoundsVolume.Add(engine, [&engine](float setting) { engine.volume = setting; });
        audio->PlayLoop(engine, engineLoop);
    }
    tween::MoveLocalX(*dustVFX, targetPosition.x, flightSeconds).SetEase(Ease::InQuad);
    tween::MoveLocal(*helicopter, targetPosition, flightSeconds).SetEase(Ease::InQuad).OnComplete([this] {
        engineLoopAudioSource->Stop();
        Destroy(*dustVFX);
        Destroy(*helicopter);
    });
}

// --- The blast and the pram ---

void InitialBabyAction::Wake() {
    babyStrollerGroup =
        AddScenery(GetObject(), "first_battle/stroller", strollerPlace, draw_order::units).GetObject();
    for (const float x : {-0.5f, 0.5f}) {
        wheels.push_back(
            AddScenery(*babyStrollerGroup, "first_battle/wheel", {x, 0.32f}, draw_order::units + 1)
                .GetObject());
    }
    babyStrollerGroup->SetActive(false);
}

Routine InitialBabyAction::StartNuke() {
    co_await Seconds(0.1f);
    const auto raise = [this](const char* picture) -> Object& {
        Scenery& cloud = AddScenery(GetObject(), picture, nukePlace, draw_order::sky + 25);
        Singleton<DynamicMapManager>::get()->SetParentMostNearLayerToObject(cloud.GetObject(), farLayer);
        tween::To(cloud, cloud.color, cloud.color.WithAlpha(0), 5).SetDelay(25);
        DestroyAfter(cloud.GetObject(), 30);
        return cloud.GetObject();
    };
    Object& mushroom = raise("first_battle/mushroom");
    mushroom.scale = {0.2f, 0.2f};
    tween::Scale(mushroom, 0.6f, 0.4f).OnComplete([&mushroom] { tween::Scale(mushroom, 0.9f, 10); });
    tween::MoveLocalY(mushroom, mushroom.position.y + 0.3f, 10);
    for (const float way : {-4.0f, 5.0f}) {
        Object& dust = raise("first_battle/dust");
        tween::MoveLocalX(dust, dust.position.x + way, 30);
    }
    PlayOneShotMiddle(nukeSound);
    Soldier().CustomAnim("ANIM_Death", Play::Once);
    ShowSoldiersLife(false);
    ShakeCamera(2, 2, 5);
    co_await Seconds(2);
}

Routine InitialBabyAction::StartBabyStroller() {
    co_await Frames(1);
    for (const Ref<Object>& wheel : wheels) tween::Rotate(*wheel, -360, 1.2f).SetEase(Ease::Linear).Loop();
    tween::MoveLocalX(*babyStrollerGroup, 80, 10).SetEase(Ease::InSine).OnComplete([this] {
        for (const Ref<Object>& wheel : wheels) tween::Kill(*wheel);
    });
    co_await Seconds(2);
    Soldier().CustomAnim("ANIM_DeathReverse", Play::Once);
    co_await Seconds(0.5f);
    ShowSoldiersLife(true);
    if (ModularGrannyEnabler::GetGrannyStatus()) {
        Soldier().CustomAnim("Granny/ANIM_Melee_Idle_Granny", Play::Looped);
    } else {
        Soldier().Idle(Force::Yes);
    }
}
