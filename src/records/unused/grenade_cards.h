#pragma once

#include "records/characters/gear.h"
#include "records/new_instances.h"

class GrenadeInstance;

// A fourth kind of card, built like gear. No feature uses them yet: they have no slot and are not saved.
class GrenadeSO : public ModelSO<GrenadeInstance>, public GearCardModel {
public:
    std::string nameGrenade;
    std::string grenadeSprite, grenadeSpriteView;
    GearTypeSO* grenadeType = nullptr;
    CardFormulaSO* grenadeFormulaSO = nullptr;
    Prefab explosionParticlesTemplate;

    Facts GetCardFacts() const override;
    std::shared_ptr<ICard> GetNewCard() override;
    std::shared_ptr<GrenadeInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class GrenadeInstance : public Instance<GrenadeSO>, public ICard {
public:
    ICardModel* Model() const override { return GetModel(); }
    IdleNumber GetEquippedEffectAmount() const;
};

class GrenadeModelListSO : public ModelListSO<GrenadeSO> {};
