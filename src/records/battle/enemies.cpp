#include "records/battle/enemies.h"

#include <fmt/format.h>

#include <map>

#include "engine/random.h"
#include "engine/sound/audio_clip.h"
#include "records/battle/drawn_skin.h"
#include "records/battle/environments.h"
#include "records/battle/weapons.h"
#include "records/visuals/figure_animations.h"
#include "records/visuals/skins.h"

const AssetClasses<EnemyUnitModelSO, RoundData, SkinStyleSO> enemyClasses;

void EnemyUnitModelSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("ModularSkinSO", ModularSkinSO);
    fields("ModularZombieAnimationSO", ModularZombieAnimationSO);
    fields("AppearSoundsList", AppearSoundsList);
    fields("DeathSoundsList", DeathSoundsList);
    fields.Optional("ModularBattleUnitPrefab", ModularBattleUnitPrefab);
    fields.Optional("ModularHordeDefenseUnitPrefab", ModularHordeDefenseUnitPrefab);
    fields.Optional("ModularHordeSurvivalUnitPrefab", ModularHordeSurvivalUnitPrefab);
    fields.Optional("BlockadePrefab", BlockadePrefab);
    fields("SwarmUnitSOList", SwarmUnitSOList);
    fields("IsRanged", IsRanged);
    fields("IsBoss", IsBoss);
    fields("IsBlockade", IsBlockade);
    fields("IsGoldRushBoss", IsGoldRushBoss);
    fields("IsGunDropped", IsGunDropped);
    fields("bossExtraSizeValue", bossExtraSizeValue);
    fields("walkingSpeed", walkingSpeed);
    fields("stopDistanceToPlayer", stopDistanceToPlayer);
    fields("stopDistanceMinOffset", stopDistanceMinOffset);
    fields("stopDistanceMaxOffset", stopDistanceMaxOffset);
    fields("stopDistanceOffset", stopDistanceOffset);
    fields("AttackSpeed", AttackSpeed);
    fields("HPMinorMultiplier", HPMinorMultiplier);
    fields("zombieSpawnQuantity", zombieSpawnQuantity);
    fields("atkPowerMultiplier", atkPowerMultiplier);
    fields("hpPowerMultiplier", hpPowerMultiplier);
}

void EnemyUnitModelSO::Check(const ContentComplaint& complain) const {
    if (HPMinorMultiplier.value <= 0) complain("HPMinorMultiplier must be above 0: it would have no health");
    if (!IsBlockade && ModularSkinSO.empty()) complain("ModularSkinSO is empty");
    std::map<const SkinStyleSO*, float> shares;
    for (const ModularZombieSkinSO* skin : ModularSkinSO) {
        if (!skin) continue;
        float& share = shares[skin->skinStyleSO];
        if (share > 0.999f) {
            complain(
                "ModularSkinSO: " + skin->ID +
                " would never come: the earlier skins of its style have a skinProbability of 1 together");
        }
        share += skin->skinProbability;
    }
    if (AttackSpeed <= 0) complain("AttackSpeed must be above 0 seconds");
    if (ModularBattleUnitPrefab && stopDistanceToPlayer + stopDistanceMaxOffset >= longestShot) {
        complain(fmt::format(
            "stopDistanceToPlayer and stopDistanceMaxOffset reach {:.1f}: the soldier shoots only "
            "{:.1f} far, and the fight would stand still",
            stopDistanceToPlayer + stopDistanceMaxOffset, longestShot));
    }
    if (IsSwarm() && zombieSpawnQuantity < 1) complain("zombieSpawnQuantity must be at least 1");
    const bool hasBody =
        ModularBattleUnitPrefab || ModularHordeDefenseUnitPrefab || ModularHordeSurvivalUnitPrefab;
    if (IsBlockade ? !BlockadePrefab : !IsSwarm() && !hasBody)
        complain("has no prefab: ModularBattleUnitPrefab, or BlockadePrefab for a blockade");
}

void EnemyProbablityData::Fields(FieldList& fields) {
    fields("enemyType", enemyType);
    fields("probablity", probablity);
}

EnemyUnitModelSO* RoundData::GiveRandomPonderedEnemyModel() const {
    const float draw = 1 - RandomFloat(0, 1);
    for (const EnemyProbablityData& data : enemyProbablityData) {
        if (draw <= data.probablity) return data.enemyType;
    }
    return enemyProbablityData.back().enemyType;
}

void RoundData::Fields(FieldList& fields) {
    fields("Environment", Environment);
    fields("bossTypeEnemy", bossTypeEnemy);
    fields("enemyProbablityData", enemyProbablityData);
}

void RoundData::Check(const ContentComplaint& complain) const {
    if (bossTypeEnemy.size() != 10) complain("bossTypeEnemy needs one for each of 10 stages");
    for (const EnemyUnitModelSO* boss : bossTypeEnemy) {
        if (boss && !boss->IsBoss && !boss->IsSwarm())
            complain("bossTypeEnemy: " + boss->ID + " is not a boss: its stage would never end");
    }
    if (enemyProbablityData.empty()) complain("enemyProbablityData is empty");
    float threshold = 0;
    for (const EnemyProbablityData& data : enemyProbablityData) {
        if (data.probablity <= threshold)
            complain("enemyProbablityData must rise: this enemy would never come");
        threshold = data.probablity;
    }
    if (threshold != 1) complain("enemyProbablityData must end at 1");
}

void SkinStyleProbabilityData::Fields(FieldList& fields) {
    fields("skinStyleType", skinStyleType);
    fields("probablity", probablity);
}

DrawnSkin DrawSkin(const EnemyUnitModelSO& model, const std::vector<SkinStyleProbabilityData>& styles,
                   float styleDraw, float skinDraw) {
    std::vector<ModularZombieSkinSO*> skins;
    SkinStyleSO* style = nullptr;
    auto collect = [&](const SkinStyleProbabilityData& odds) {
        style = odds.skinStyleType;
        for (ModularZombieSkinSO* skin : model.ModularSkinSO) {
            if (skin->skinStyleSO == odds.skinStyleType) skins.push_back(skin);
        }
    };
    bool isAnyStyleDrawn = false;
    for (const SkinStyleProbabilityData& odds : styles) {
        if (1 - styleDraw > odds.probablity) continue;
        isAnyStyleDrawn = true;
        collect(odds);
        if (!skins.empty()) break;
    }
    if (!isAnyStyleDrawn && !styles.empty()) collect(styles.back());
    if (skins.empty()) return {nullptr, style};

    float sum = 0;
    for (ModularZombieSkinSO* skin : skins) {
        sum += skin->skinProbability;
        if (skinDraw <= sum) return {skin, style};
    }
    return {skins.back(), style};
}

ModularZombieSkinSO* GiveRandomEnemySkin(const EnemyUnitModelSO& model,
                                         const std::vector<SkinStyleProbabilityData>& styles) {
    const float styleDraw = RandomFloat(0, 1), skinDraw = RandomFloat(0, 1);
    ModularZombieSkinSO* skin = DrawSkin(model, styles, styleDraw, skinDraw).skin;
    return skin ? skin : model.ModularSkinSO.front();
}
