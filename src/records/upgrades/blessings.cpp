#include "records/upgrades/blessings.h"

#include <algorithm>
#include <cmath>

namespace {

const AssetClasses<BlessingSO, BlessingsInstanceListSO> blessingClasses;

float FindLevelStep(int maxLevel, float level) {
    if (maxLevel == BlessingSO::lastMenuLevel) return level < 30 ? 0.5f : 0.25f;
    if (maxLevel != BlessingSO::lastVipLevel) return 0;
    if (level < 1) return 0.1f;
    if (level < 2) return 0.025f;
    return level < 9 ? 0.02f : 0.01f;
}

}  // namespace

float BlessingFormulaSO::CalculateBlessingValue(float currentLevel) const {
    const float level = std::floor(currentLevel);
    switch (formula) {
        case Kind::Atk:
            return (level >= 30 ? level : level - 1) * 0.1f + baseBlessingValue;
        case Kind::Cooldown:
            return (level - std::ceil(level * 0.5f)) * 0.01f + baseBlessingValue;
        case Kind::Gold:
            return (level - 1) * 0.1f + baseBlessingValue;
        case Kind::Vip:
            break;
    }
    if (levelValues.empty()) return 0;
    return levelValues[std::min(static_cast<std::size_t>(level), levelValues.size() - 1)] / 100;
}

void BlessingFormulaSO::Fields(FieldList& fields) {
    fields("formula", formula);
    fields("baseBlessingValue", baseBlessingValue);
    fields("levelValues", levelValues);
}

void BlessingRepresentationSO::Fields(FieldList& fields) {
    fields("nameBlessing", nameBlessing);
    fields("nameAbreviatedBlessing", nameAbreviatedBlessing);
    fields("description", description);
    fields("spriteBlessing", spriteBlessing);
    fields("color", color);
}

void BlessingSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("maxLevel", maxLevel);
    fields("blessingTime", blessingTime);
    fields("formula", formula);
    fields("blessingRepresentation", blessingRepresentation);
}

void BlessingSO::Check(const ContentComplaint& complain) const {
    if (!IsVip() && blessingTime <= 0) complain("blessingTime must be above 0");
    if (formula.formula == BlessingFormulaSO::Kind::Vip && std::ssize(formula.levelValues) <= maxLevel) {
        complain("levelValues needs an entry for each level from 0 on");
    }
}

void BlessingInstance::Initialize() {
    level = GetModel()->IsVip() ? 0 : 1;
    isActive = GetModel()->IsVip();
    autoBlessingActive = false;
    currentBlessingCooldown = GetModel()->blessingTime;
    SetCurrentBlessingValue();
}

void BlessingInstance::SetCurrentBlessingValue() {
    const float lastLevel = static_cast<float>(GetModel()->maxLevel);
    currentBlessingValue =
        GetModel()->formula.CalculateBlessingValue(level > 0 ? std::min(level, lastLevel) : 0);
}

void BlessingInstance::Upgrade() {
    if (level >= static_cast<float>(GetModel()->maxLevel)) return;
    level += FindLevelStep(GetModel()->maxLevel, level);
    SetCurrentBlessingValue();
}

BlessingInstance* BlessingsInstanceListSO::Find(const BlessingSO* model) const {
    for (const auto& blessing : GetItems()) {
        if (blessing->GetModel() == model) return blessing.get();
    }
    return nullptr;
}

Event<>& OnBlessingObtained() {
    static Event<> event;
    return event;
}
