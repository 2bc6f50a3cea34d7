#include "skills/ultimate_skill_ui_controller.h"

#include "engine/interface/particle_image.h"
#include "engine/objects/tween.h"
#include "records/battle/tap_power.h"
#include "skills/ultimate_skill_manager.h"
#include "widgets/celebration.h"
#include "widgets/sounds.h"
#include "widgets/unlock_information_display.h"
#include "widgets/vibration_manager.h"

namespace {

constexpr float buttonSize = 184, buttonTop = 892;
constexpr float barTop = 1042, barHeight = 26, halfWidth = 452, halfShift = 290;
constexpr float dotRadius = 78, dotSize = 24, dotStep = 19;  // `dotStep` is in degrees
constexpr float chargeSeconds = 0.15f, ringSeconds = 0.25f;

constexpr Color lit = Color::Hex(0xF2602C), unlit = Color::Hex(0x5E658E), unlitRing = Color::Hex(0x454B78);
constexpr Color litDot = Color::Hex(0xFFF1A8), dimmed = Color::Hex(0x7F86B4, 0.8f);

const Sound levelSound("ultimate_level");

ParticleImage& AddSparks(Parent parent, const Place& place, float size, float speed) {
    auto& sparks = AddBox(parent, place, "Sparks").GetObject().Add<ParticleImage>();
    sparks.picture = "effects/sparkle";
    sparks.size = {size, size};
    sparks.speed = speed;
    sparks.seconds = 0.45f;
    return sparks;
}

void GlideTo(Tracked& owner, float& field, float value, float seconds) {
    tween::Kill(owner);
    tween::To(owner, field, value, seconds);
}

}  // namespace

UltimateSkillUIController::UltimateSkillUIController(UltimateSkillManager& manager) : manager(manager) {}

// --- Layout ---

void UltimateSkillUIController::Build() {
    halves[0] = BuildHalf({Middle(halfWidth, -halfShift), Top(barTop, barHeight)}, Side::Left);
    halves[1] = BuildHalf({Middle(halfWidth, halfShift), Top(barTop, barHeight)}, Side::Right);
    BuildButton();
    Follow(manager->OnChargeChanged);
    manager->OnLevelUp.Add(*this, &UltimateSkillUIController::ShowLevelUpParticles);
}

UltimateSkillUIController::Half UltimateSkillUIController::BuildHalf(const Place& place, Side from) {
    Slider& fill = AddSlider(*this, place, theme::number);
    fill.fromRight = from == Side::Right;
    ParticleImage& sparks = AddSparks(fill, Center(1, 1), 60, 130);
    sparks.burst = 2;
    return {&fill, &sparks};
}

void UltimateSkillUIController::BuildButton() {
    const Place place = {Middle(buttonSize), Top(buttonTop, buttonSize)};
    glow = &AddImage(AddBox(*this, place, "Glow"), Fill(-230), "effects/glow");
    tween::Scale(glow->GetObject(), 1.18f, 0.6f).SetEase(Ease::InOutSine).Yoyo();

    Button& press = AddBareButton(*this, "Ultimate", place);
    button = &press.GetObject();
    AddFrame(press, Fill(), frames::disc, theme::ink);
    ring = &AddFrame(press, Fill(6), frames::disc, unlitRing);
    AddFrame(press, Fill(14), frames::disc, theme::ink);
    disc = &AddFrame(press, Fill(18), frames::disc, unlit);
    icon = &AddImage(press, {Middle(118), Middle(118, -6)}, "");

    const UltimateSkillSO* ultimate = UltimateSkillManager::GetUltimate();
    if (ultimate && ultimate->skill) icon->picture = ultimate->skill->modularSkillSprite;
    const int levels = ultimate ? static_cast<int>(ultimate->ultimateSkillDamageMultiplier.size()) : 0;
    for (int i = 0; i < levels; ++i) {
        const float angle = static_cast<float>(2 * i + 1 - levels) / 2 * dotStep * radiansPerDegree;
        const Place dot = {Middle(dotSize, std::sin(angle) * dotRadius),
                           Middle(dotSize, std::cos(angle) * dotRadius)};
        skillLevelDots.push_back(
            &AddFrame(AddFrame(press, dot, frames::disc, theme::ink), Fill(4), frames::disc, {}));
    }

    levelUpParticles = &AddSparks(press, Center(1, 1), 130, 480);
    levelUpParticles->burst = 14;
    fullChargeParticles = &AddSparks(press, Center(1, 1), 90, 300);
    fullChargeParticles->rate = 12;
    press.OnClick.Add(*this, &UltimateSkillUIController::Press);
}

// --- What it shows ---

void UltimateSkillUIController::Refresh() {
    const TapPowerItemInstance* item = UltimateSkillManager::GetItem();
    if (!item || !item->GetModel()) return;
    const UltimateSkillInstance& charge = *item->ultimateSkillInstance;
    const bool isFull = !UltimateSkillManager::CheckContinueRecharging();
    const Color color = isFull ? item->GetModel()->maxChargeColor : item->GetModel()->rechargeColor;

    // Charge that taps add during the strike is shown, but lost when the strike ends.
    ShowCharge(manager->IsEmptied() ? 0 : charge.currentChargeUltimateSkill, color);
    ShowLevel(manager->IsInUse() ? 0 : charge.rechargeLevel, color);
    isFull && manager->CanBeUsed() ? fullChargeParticles->Play() : fullChargeParticles->Stop();
}

void UltimateSkillUIController::ShowCharge(float charge, Color color) {
    const bool hasGrown = charge > std::exchange(shownCharge, charge);
    for (const auto& [fill, sparks] : halves) {
        fill->color = color;
        GlideTo(*fill, fill->value, charge, chargeSeconds);
        const float head = fill->fromRight ? 1 - charge : charge;
        sparks->GetObject().Get<Box>()->SetPlace({{head, 0, head, 1}, Middle(1)});
        if (hasGrown) sparks->Play();
    }
}

void UltimateSkillUIController::ShowLevel(int level, Color color) {
    const auto paint = [](Image& image, Color to) {
        tween::Kill(image);
        tween::To(image, image.color, to, ringSeconds);
    };
    const bool isLit = level > 0;
    paint(*ring, isLit ? color : unlitRing);
    paint(*disc, isLit ? lit : unlit);
    paint(*icon, isLit ? Color{} : dimmed);
    paint(*glow, color.WithAlpha(isLit ? 0.9f : 0));
    for (int i = 0; i < std::ssize(skillLevelDots); ++i)
        paint(*skillLevelDots[i], i < level ? litDot : theme::well);
}

void UltimateSkillUIController::ShowLevelUpParticles() {
    PlayOneShotUI(levelSound);
    VibrationManager::Light();
    levelUpParticles->Play();
    SpringFrom(*button, 1.25f, 0.4f);
}

// --- Reactions ---

void UltimateSkillUIController::Press() {
    if (manager->CanBeUsed()) return manager->UseSkill();
    if (!manager->IsInUse()) ShowNotice("Tap the battlefield to charge it!");
}
