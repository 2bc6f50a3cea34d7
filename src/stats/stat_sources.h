#pragma once

#include "framework/serializable_data_asset.h"

class BlessingSO;
class GearTypeSO;
class PopulationBonusDataSO;
class StatisticSO;

// What the soldier's totals are made of. A card, a perk or a research names one of these statistics to say
// what it raises.
class StatSourcesSO : public SerializableDataAsset {
public:
    StatisticSO* attackStatistic = nullptr;
    StatisticSO* advancedAttackStatistic = nullptr;
    StatisticSO* lifeStatistic = nullptr;
    StatisticSO* lifeRecoveryStatistic = nullptr;
    StatisticSO* criticalDamageStatistic = nullptr;
    StatisticSO* ASPDStatistic = nullptr;
    StatisticSO* critChanceStatistic = nullptr;
    StatisticSO* doubleShotStatistic = nullptr;
    StatisticSO* tripleShotStatistic = nullptr;
    StatisticSO* enemyNormalDamageStatistic = nullptr;
    StatisticSO* enemyBossDamageStatistic = nullptr;
    StatisticSO* skillDamageStatistic = nullptr;
    StatisticSO* companionAttackStatistic = nullptr;
    StatisticSO* companionASPDStatistic = nullptr;
    StatisticSO* goldEarningStatistic = nullptr;
    StatisticSO* evasionStatistic = nullptr;
    StatisticSO* expStatistic = nullptr;
    StatisticSO* oreObtainAmountStatistic = nullptr;
    StatisticSO* pickaxeLimitStatistic = nullptr;
    StatisticSO* pickaxeChargeSpeedStatistic = nullptr;
    StatisticSO* researchSpeedStatistic = nullptr;

    GearTypeSO* gearWeapon = nullptr;
    GearTypeSO* gearArmor = nullptr;
    GearTypeSO* gearTags = nullptr;
    BlessingSO* atkBlessing = nullptr;
    BlessingSO* vipAtkBlessing = nullptr;
    BlessingSO* vipHpBlessing = nullptr;
    BlessingSO* goldBlessing = nullptr;
    PopulationBonusDataSO* popDataSO = nullptr;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;

private:
    void CheckBonuses(const ContentComplaint& complain) const;
    // Calls `visit` with the name of each statistic and the statistic itself.
    template <class Self, class Visit>
    static void VisitStatistics(Self& self, Visit visit);
};
