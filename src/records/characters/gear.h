#pragma once

#include "engine/content/prefab.h"
#include "records/cards/cards.h"
#include "records/equipment.h"

class GearInstance;
class GearSlotInstance;
class HelmetDrawingSO;
class StatisticSO;
class UnlockeableSlotSO;
class WeaponSO;

// Weapon, armour or tag.
class GearTypeSO : public Asset {
public:
    std::string GearTypeSprite, UnequippdGearTypeSprite;
    int GearTypeValue = 0;

    void Fields(FieldList& fields) override;
};

// A card that gives an additional bonus while it is equipped.
class GearCardModel : public ICardModel {
public:
    LevelAttributeSO* levelAttributeSO = nullptr;
    IdleNumber percentageEquippedStatsMultiplier;  // bonus at level 1
    std::vector<StatisticSO*> statsToRise;

protected:
    ~GearCardModel() = default;
    void GearCardFields(FieldList& fields);
};

class GearSO : public ModelSO<GearInstance>, public GearCardModel {
public:
    std::string nameGear;
    std::string gearSprite;
    GearTypeSO* gearType = nullptr;
    CardFormulaSO* gearFormulaSO = nullptr;
    Prefab gearTemplate;                // for a weapon: what the soldier holds
    HelmetDrawingSO* helmet = nullptr;  // for armour: what the soldier wears

    Facts GetCardFacts() const override;
    std::shared_ptr<ICard> GetNewCard() override;
    const WeaponSO* GetWeapon() const;  // what `gearTemplate` builds, or null

    std::shared_ptr<GearInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class GearInstance : public Instance<GearSO>, public ICard {
public:
    ICardModel* Model() const override { return GetModel(); }
    IdleNumber GetEquippedEffectAmount() const;  // extra bonus while it is equipped, in percent
    GearTypeSO* GearType() const { return GetModel()->gearType; }
};

// Where one type of gear is equipped.
class GearSlotSO : public ModelSO<GearSlotInstance> {
public:
    GearTypeSO* gearType = nullptr;
    UnlockeableSlotSO* unlockeableSlotSO = nullptr;
    GearSO* GearDefault = nullptr;  // worn while nothing else is equipped

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class GearSlotInstance : public Instance<GearSlotSO> {
public:
    std::shared_ptr<GearInstance> gearInstance;
    bool isFilled = false, IsUnlocked = false;

    std::shared_ptr<GearInstance>& Content() { return gearInstance; }
    // What the soldier wears in this slot, or null.
    const GearSO* GetWorn() const {
        return isFilled && gearInstance ? gearInstance->GetModel() : GetModel()->GearDefault;
    }
    GearTypeSO* GearType() const { return GetModel()->gearType; }
};

class GearPlayerConfiguration : public PlayerConfiguration<GearInstance, GearSlotInstance> {
public:
    std::vector<std::shared_ptr<GearInstance>> GetGearInstancesFilteredByType(const GearTypeSO* type) const;
    std::shared_ptr<GearSlotInstance> GetGearSlotInstanceFilteredByType(const GearTypeSO* type) const;

    // Puts the gear into the slot of its type, replacing what was there. Does nothing if there is no such
    // slot.
    void Equip(const std::shared_ptr<GearInstance>& gear);
    // Returns the gear with the highest bonus when equipped; if several are equal, the one that is worn.
    // Returns null if there is no slot for this type or the player owns nothing of it.
    std::shared_ptr<GearInstance> CalculateStrongestGear(const GearTypeSO* type) const;
};
