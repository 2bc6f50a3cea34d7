#include "records/characters/characters.h"

#include "engine/sound/audio_clip.h"
#include "records/characters/gear.h"
#include "records/skills/skills.h"
#include "records/stats/statistics.h"
#include "records/visuals/figure_animations.h"
#include "records/visuals/skins.h"

const AssetClasses<RoleSO, RoleBoostSO, CharacterUnlockingMethodSO, CharacterUnitSO> characterClasses;

void OwnedEffectCharacter::Fields(FieldList& fields) {
    fields("statisticModel", statisticModel);
    fields("percentageToMultiplier", percentageToMultiplier);
    fields("levelToUnlock", levelToUnlock);
}

void RoleSO::Fields(FieldList& fields) {
    fields("nameRole", nameRole);
    fields("colorRole", colorRole);
    fields("spriteRole", spriteRole);
    fields("promotionResource", promotionResource);
    fields("materialSpriteParticlesRole", materialSpriteParticlesRole);
}

void RoleSO::Check(const ContentComplaint& complain) const {
    if (materialSpriteParticlesRole.empty()) complain("has no materialSpriteParticlesRole");
}

void RoleBoostSO::Fields(FieldList& fields) {
    fields("boostedRole", boostedRole);
    fields("roles", roles);
}

EnumNames NamesOf(UnlockingMethod) {
    return {"Gems", "SeasonPass", "IAP", "BonusFirstIAP", "ProgressionRewards", "DailyLogin"};
}

void CharacterUnlockingMethodSO::Fields(FieldList& fields) {
    fields("method", method);
    fields.Optional("gemsToUnlock", gemsToUnlock);
}

void CharacterUnlockingMethodSO::Check(const ContentComplaint& complain) const {
    if (method == UnlockingMethod::Gems && !gemsToUnlock.specificationResource)
        complain("needs gemsToUnlock");
}

std::shared_ptr<PlayerInstance> CharacterUnitSO::GetInstance() {
    auto character = std::make_shared<PlayerInstance>();
    character->levelAttributeInstance = MakeLevel(LevelAttributeSO);
    character->OwnedEffectVeteranInstancesList = CreateOwnedEffectVeteranInstancesList();
    character->IsUnlocked = defaultUnlocked;
    return character;
}

std::vector<OwnedEffectVeteranInstance> CharacterUnitSO::CreateOwnedEffectVeteranInstancesList() const {
    std::vector<OwnedEffectVeteranInstance> effects;
    for (const OwnedEffectCharacter& effect : veteranOwnedCharacterEffects) effects.push_back({&effect});
    return effects;
}

void CharacterUnitSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("nameCharacter", nameCharacter);
    fields("rankCharacter", rankCharacter);
    fields("roleCharacter", roleCharacter);
    fields("defaultUnlocked", defaultUnlocked);
    fields.Optional("characterUnlockingMethodSO", characterUnlockingMethodSO);
    fields("portraitWeapon", portraitWeapon);
    fields("modularSkinSO", modularSkinSO);
    fields("modularAnimationCharacterSO", modularAnimationCharacterSO);
    fields("animationConstraintSO", animationConstraintSO);
    fields("uniqueSkill", uniqueSkill);
    fields("deadSoundAudioClip", deadSoundAudioClip);
    fields("LevelAttributeSO", LevelAttributeSO);
    fields("ownedCharacterEffects", ownedCharacterEffects);
    fields("ownedCharacterEffectsPromotions", ownedCharacterEffectsPromotions);
    fields("veteranOwnedCharacterEffects", veteranOwnedCharacterEffects);
}

int PlayerInstance::GetPromotionCap() const {
    const LevelAttributeSO& levels = *levelAttributeInstance->GetModel();
    return levels.maxLevel + levelAttributeInstance->promotionsApplied * levels.promotesLevelCap;
}

bool PlayerInstance::IsAtLastLevel() const {
    return GetLevel() >= levelAttributeInstance->GetModel()->maxPromotionLevel;
}
