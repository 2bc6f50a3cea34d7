#pragma once

#include <algorithm>

#include "records/cards/cards.h"
#include "records/player/resources.h"

class AnimationConstraintSO;
class AudioClip;
class GearSO;
class ModularCharacterAnimationSO;
class ModularSkinSO;
class PlayerInstance;
class StatisticSO;
class UniqueSkillSO;

// A bonus that a character gives: for a level, for a promotion, or bought with veteran points.
class OwnedEffectCharacter {
public:
    StatisticSO* statisticModel = nullptr;
    IdleNumber percentageToMultiplier;  // 10 is +10 %; for a veteran effect, this much for each level
    int levelToUnlock = 0;

    void Fields(FieldList& fields);
};

// How far the player has raised one veteran effect of a character.
class OwnedEffectVeteranInstance {
public:
    const OwnedEffectCharacter* OwnedEffectCharacterReference = nullptr;
    int OwnedEffectVeteranLevel = 0;

    bool IsMaxLevel() const { return OwnedEffectVeteranLevel >= 100; }
    // The price in veteran points: 10 up to level 20, and 10 more for every further 20 levels.
    int GetUpgradeCost() const { return 10 * (1 + std::clamp((OwnedEffectVeteranLevel - 1) / 20, 0, 4)); }
};

// Assault, heavy, scout or medic.
class RoleSO : public Asset {
public:
    std::string nameRole;
    Color colorRole;
    std::string spriteRole;
    ResourceConfigurationSO* promotionResource = nullptr;  // what a promotion costs besides gold
    std::string materialSpriteParticlesRole;               // particles on platforms that boost this role

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// The role that is boosted at the moment. Not saved.
class RoleBoostSO : public Asset {
public:
    RoleSO* boostedRole = nullptr;
    std::vector<RoleSO*> roles;  // in the order of the server's numbers, which start at 1

    void Fields(FieldList& fields) override;
};

enum class UnlockingMethod { Gems, SeasonPass, IAP, BonusFirstIAP, ProgressionRewards, DailyLogin };
EnumNames NamesOf(UnlockingMethod);

// How a player gets a character. To give a player one, call `GetNewCharacter`
// (characters/player_character_gear_manager.h).
class CharacterUnlockingMethodSO : public Asset {
public:
    UnlockingMethod method = UnlockingMethod::Gems;
    Specification gemsToUnlock;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// A character that the player can fight as. Its pictures are made from its figure:
// visuals/player_ui_avatar.h.
class CharacterUnitSO : public ModelSO<PlayerInstance> {
public:
    std::string nameCharacter;
    RankSO* rankCharacter = nullptr;  // shown as the character's rarity
    RoleSO* roleCharacter = nullptr;
    bool defaultUnlocked = false;
    CharacterUnlockingMethodSO* characterUnlockingMethodSO = nullptr;  // null: cannot be unlocked
    ModularSkinSO* modularSkinSO = nullptr;
    ModularCharacterAnimationSO* modularAnimationCharacterSO = nullptr;
    AnimationConstraintSO* animationConstraintSO = nullptr;
    GearSO* portraitWeapon = nullptr;  // what the character holds in portraits
    class LevelAttributeSO* LevelAttributeSO = nullptr;
    std::vector<OwnedEffectCharacter> ownedCharacterEffects;
    std::vector<OwnedEffectCharacter> ownedCharacterEffectsPromotions;  // entry 0 is for the first promotion
    std::vector<OwnedEffectCharacter> veteranOwnedCharacterEffects;
    UniqueSkillSO* uniqueSkill = nullptr;
    AudioClip* deadSoundAudioClip = nullptr;

    std::shared_ptr<PlayerInstance> GetInstance() override;
    std::vector<OwnedEffectVeteranInstance> CreateOwnedEffectVeteranInstancesList() const;
    void Fields(FieldList& fields) override;
};

// The player's state of one character.
class PlayerInstance : public Instance<CharacterUnitSO> {
public:
    std::shared_ptr<LevelAttributeInstance> levelAttributeInstance;  // its amounts are experience
    int VeteranPoints = 0;
    std::vector<OwnedEffectVeteranInstance> OwnedEffectVeteranInstancesList;  // in the model's order
    bool IsUnlocked = false;

    const std::string& CharacterName() const { return GetModel()->nameCharacter; }
    int GetLevel() const { return levelAttributeInstance->currentLevel; }
    // The level at which the character's next promotion is due.
    int GetPromotionCap() const;
    bool IsAtLastLevel() const;
    bool WaitsForPromotion() const { return !IsAtLastLevel() && GetLevel() >= GetPromotionCap(); }
};
