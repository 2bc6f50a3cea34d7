#include "records/characters/gear.h"

#include "engine/content/named_asset.h"
#include "records/battle/weapons.h"
#include "records/cards/card_grades.h"
#include "records/player/unlocking.h"
#include "records/stats/statistics.h"
#include "records/visuals/helmet_drawing.h"

const AssetClasses<GearTypeSO, GearSO, GearSlotSO> gearClasses;
const NamedAsset<GearTypeSO> weaponType("weapon");

void GearTypeSO::Fields(FieldList& fields) {
    fields("GearTypeSprite", GearTypeSprite);
    fields("UnequippdGearTypeSprite", UnequippdGearTypeSprite);
    fields("GearTypeValue", GearTypeValue);
}

void GearCardModel::GearCardFields(FieldList& fields) {
    CardFields(fields);
    fields("levelAttributeSO", levelAttributeSO);
    fields("percentageEquippedStatsMultiplier", percentageEquippedStatsMultiplier);
    fields("statsToRise", statsToRise);
}

ICardModel::Facts GearSO::GetCardFacts() const {
    if (!gearType) return {CardKind::Gear, nameGear, gearSprite, "", gearFormulaSO};
    return {CardKind::Gear,           nameGear,      gearSprite,
            gearType->GearTypeSprite, gearFormulaSO, gearType->GearTypeValue};
}

std::shared_ptr<ICard> GearSO::GetNewCard() { return GetNewInstance(); }

const WeaponSO* GearSO::GetWeapon() const { return FindAsset<WeaponSO>(gearTemplate.GetName()); }

std::shared_ptr<GearInstance> GearSO::GetInstance() {
    auto gear = std::make_shared<GearInstance>();
    gear->Level = MakeLevel(levelAttributeSO);
    return gear;
}

void GearSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    GearCardFields(fields);
    fields("nameGear", nameGear);
    fields("gearSprite", gearSprite);
    fields("gearType", gearType);
    fields("gearFormulaSO", gearFormulaSO);
    fields.Optional("gearTemplate", gearTemplate);
    fields.Optional("helmet", helmet);
}

void GearSO::Check(const ContentComplaint& complain) const {
    if (gearType && gearType == weaponType && !GetWeapon()) complain("gearTemplate names no WeaponSO");
    CheckGrade(*this, complain);
}

IdleNumber GearInstance::GetEquippedEffectAmount() const {
    return GetModel()->GrowWithLevel(GetModel()->percentageEquippedStatsMultiplier, *Level);
}

void GearSlotSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("gearType", gearType);
    fields.Optional("unlockeableSlotSO", unlockeableSlotSO);
    fields.Optional("GearDefault", GearDefault);
}

void GearSlotSO::Check(const ContentComplaint& complain) const {
    for (const GearSlotSO* other : AllAssets<GearSlotSO>()) {
        if (other != this && other->gearType == gearType) complain("gearType is also that of " + other->ID);
    }
}

std::vector<std::shared_ptr<GearInstance>> GearPlayerConfiguration::GetGearInstancesFilteredByType(
    const GearTypeSO* type) const {
    std::vector<std::shared_ptr<GearInstance>> found;
    std::ranges::copy_if(instances, std::back_inserter(found),
                         [&](const auto& gear) { return gear->GearType() == type; });
    return found;
}

std::shared_ptr<GearSlotInstance> GearPlayerConfiguration::GetGearSlotInstanceFilteredByType(
    const GearTypeSO* type) const {
    const auto found =
        std::ranges::find_if(slots, [&](const auto& slot) { return slot->GearType() == type; });
    return found == slots.end() ? nullptr : *found;
}

void GearPlayerConfiguration::Equip(const std::shared_ptr<GearInstance>& gear) {
    const auto slot = GetGearSlotInstanceFilteredByType(gear->GearType());
    if (!slot) return;
    if (slot->isFilled) EmptySlot(*slot);
    FillSlot(*slot, gear);
    OnRecalculateTotalPower().Raise();
}

std::shared_ptr<GearInstance> GearPlayerConfiguration::CalculateStrongestGear(const GearTypeSO* type) const {
    const auto slot = GetGearSlotInstanceFilteredByType(type);
    auto owned = GetGearInstancesFilteredByType(type);
    std::erase_if(owned, [](const auto& gear) { return gear->IsLocked(); });
    if (!slot || owned.empty()) return nullptr;
    std::shared_ptr<GearInstance> best = slot->gearInstance;
    IdleNumber bestAmount = best ? best->GetEquippedEffectAmount() : IdleNumber();
    for (const auto& gear : owned) {
        const IdleNumber amount = gear->GetEquippedEffectAmount();
        if (best && amount <= bestAmount) continue;
        best = gear;
        bestAmount = amount;
    }
    return best;
}
