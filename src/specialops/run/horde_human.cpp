#include "specialops/run/horde_human.h"

#include <algorithm>
#include <cmath>

#include "battle/draw_order.h"
#include "engine/clock.h"
#include "engine/figures/world_figure.h"
#include "engine/interface/frame.h"
#include "engine/interface/theme.h"
#include "engine/objects/tween.h"
#include "engine/random.h"
#include "framework/game_speed.h"
#include "records/specialops/survivors.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_character_unit.h"
#include "specialops/run/horde_enemy_manager.h"
#include "specialops/run/horde_manager.h"
#include "specialops/special_ops_settings.h"
#include "visuals/human_animation_executor.h"
#include "visuals/skin_setup_executor.h"
#include "widgets/sounds.h"
#include "widgets/vibration_manager.h"

namespace {

constexpr float checkSeconds = 0.1f, signFadeSeconds = 0.5f;
constexpr float bodySize = 0.92f, shadowWidth = 1.6f;
constexpr float rounding = 0.0001f;  // fifty steps may add up to slightly less than 1

const Sound callSound("survivor_call"), rescueSound("survivor_saved"), turnSound("zombie_bite");

}  // namespace

// Above the survivor's head: a cry for help, and a bar that shows how infected he is.
class RescueSign : public Visual {
public:
    float alpha = 0, fill = 0;
    bool isRescued = false;

    void Draw(Painter& painter) override {
        painter.transform = TurnedForPictures(painter.transform);
        painter.alpha = alpha;
        const Rect meter = {{-0.8f, -3.05f}, {1.6f, 0.3f}};
        DrawDisc(painter, meter, theme::ink);
        Rect bar = meter.Inset(0.05f);
        DrawDisc(painter, bar, theme::well);
        bar.size.x = std::max(bar.size.x * fill, bar.size.y);
        if (fill > 0) DrawDisc(painter, bar, isRescued ? theme::buy : theme::rare);

        const float bob = 0.12f * static_cast<float>(std::sin(Now().gameTime * 7));
        painter.Draw(FindPicture("horde/bubble"), {{-1.4f, -5 + bob}, {2.8f, 2.1f}});
        const TextStyle style = {0.56f, isRescued ? Color::Hex(0x3E9A2E) : theme::danger, Font::Normal, 0};
        painter.Write(isRescued ? "Thanks!" : "HELP!", {0, -3.92f + bob}, style, Align::Center);
    }
};

void HordeHuman::Start() {
    humanUnit = RandomItem(GetSpecialOps().avatarList);
    body = Create("Body", &GetObject(), [this](Object& object) {
        object.scale = {bodySize, bodySize};
        object.Add<SkinSetupExecutor>();
        humanAnimationExecutor = object.Add<HumanAnimationExecutor>();
        humanAnimationExecutor->SetSkeleton(object.Add<WorldFigure>("soldier").figure,
                                            *humanUnit->ModularSkinSO, *humanUnit->AnimationConstraintSO);
    });
    AddGroundShadow(GetObject(), shadowWidth);
    sign = GetObject().Add<RescueSign>();
    sign->order = draw_order::healthBars;
    tween::To(*sign, &RescueSign::alpha, 1.0f, signFadeSeconds);
    Create(Prefab("horde_dust"), GetObject().GetWorldPosition());
    PlayOneShotMiddle(callSound);

    coming = StartRoutine(Come());
    StartRoutine(SaveZoneSequence());
}

void HordeHuman::SetDirection(float side) { body->scale.x = std::copysign(bodySize, side); }

Routine HordeHuman::SaveZoneSequence() {
    const HordeManager& run = GetRun();
    Rhythm checks;
    while (HumanInfectAmount < 1 - rounding) {
        if (run.CanRescue() && Distance(PlaceOf(*this), PlaceOf(*run.startingCharacter)) < HumanSavingRange) {
            Rescue();
            co_await GoToBase();
            co_return;
        }
        if (IsBeingInfected()) {
            HumanInfectAmount += HumanInfectRate;
            tween::To(*sign, &RescueSign::fill, HumanInfectAmount, checkSeconds);
        }
        co_await checks.Next(checkSeconds);
    }
    if (!run.AreTimersRunning()) co_await Until([&run] { return run.AreTimersRunning(); });
    Create(Prefab("horde_turning"), GetObject().GetWorldPosition() + Vec3{0, 1, 0});
    PlayOneShotMiddle(turnSound);
    OnHumanTransformed.Raise();
    Destroy(GetObject());
}

bool HordeHuman::IsBeingInfected() const {
    return GetRun().AreTimersRunning() &&
           std::ranges::any_of(GetRun().GetEnemies().HordeDefenseEnemiesList, [this](const auto& zombie) {
               return !zombie->enemyModelSO->IsRanged &&
                      Distance(PlaceOf(*zombie), PlaceOf(*this)) < HumanInfectRange;
           });
}

void HordeHuman::Rescue() {
    coming.Stop();
    sign->isRescued = true;
    tween::Kill(*sign);
    sign->alpha = 1;
    tween::To(*sign, &RescueSign::fill, 1.0f, checkSeconds);
    tween::To(*sign, &RescueSign::alpha, 0.0f, signFadeSeconds).SetDelay(signFadeSeconds);
    humanAnimationExecutor->Smile();
    PlayOneShotHigh(rescueSound);
    VibrationManager::Medium();
    OnHumanSaved.Raise();
}
