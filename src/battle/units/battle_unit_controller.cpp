#include "battle/units/battle_unit_controller.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/color_text.h"
#include "engine/drawing/floating_text.h"

void BattleUnitController::Start() {
    if (entityCenterPosition) scaleOriginal = entityCenterPosition->scale;
}

void BattleUnitController::ShowDamage(IdleNumber damage, bool isCritical) {
    if (!textDamagePosition) return;
    std::string text = damage.ToWhole().ToString();
    if (damageColor != Color()) text = fmt::format("<color={}>{}", WriteColor(damageColor), text);
    Vec3 place = textDamagePosition->GetWorldPosition();
    if (highestNumbers) place.y = std::min(place.y, *highestNumbers);
    ShowFloatingText(std::move(text), place, "element", isCritical ? "critical" : "default",
                     damage < scratch ? TextSize::Small : TextSize::Full);
}

void BattleUnitController::ShowHealthBar() {
    if (healthBar) healthBar->GetObject().SetActive(true);
}

void BattleUnitController::HideHealthBar() {
    if (healthBar) healthBar->GetObject().SetActive(false);
}

void BattleUnitController::SetNumbersToHealthBar() {
    ShowHealthBar();
    if (healthBar)
        healthBar->UpdateHealth(healthInstance.CurrentValue, healthInstance.RealValue, showLifeText);
}
