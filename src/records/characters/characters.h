#pragma once

#include "records/cards/cards.h"

class AnimationConstraintSO;
class AudioClip;
class ModularCharacterAnimationSO;
class ModularSkinSO;
class PlayerInstance;
class StatisticSO;

// A bonus that a character brings: with its level, with a promotion, or raised with veteran points.
class OwnedEffectCharacter {
public:
    StatisticSO* statisticModel = nullptr;
    IdleNumber percentageToMultiplier;  // 10 is +10 %; of a veteran effect: for each of its levels
    int levelToUnlock = 0;

    void Fields(FieldList& fields);
};

// How far the player has raised one veteran effect of a character.
class OwnedEffectVeteranInstance {
public:
    const OwnedEffectCharacter* OwnedEffectCharacterReference = nullptr;
    int OwnedEffectVeteranLevel = 0;
};

// Someone the player can fight as.
class CharacterUnitSO : public ModelSO<PlayerInstance> {
public:
    std::string nameCharacter;
    bool defaultUnlocked = false;
    ModularSkinSO* modularSkinSO = nullptr;
    ModularCharacterAnimationSO* modularAnimationCharacterSO = nullptr;
    AnimationConstraintSO* animationConstraintSO = nullptr;
    class LevelAttributeSO* LevelAttributeSO = nullptr;
    std::vector<OwnedEffectCharacter> ownedCharacterEffects;
    std::vector<OwnedEffectCharacter> ownedCharacterEffectsPromotions;  // entry 0 comes with the first one
    std::vector<OwnedEffectCharacter> veteranOwnedCharacterEffects;
    AudioClip* deadSoundAudioClip = nullptr;

    std::shared_ptr<PlayerInstance> GetInstance() override;
    std::vector<OwnedEffectVeteranInstance> CreateOwnedEffectVeteranInstancesList() const;
    void Fields(FieldList& fields) override;
};

// The player's state of one character.
class PlayerInstance : public Instance<CharacterUnitSO> {
public:
    std::shared_ptr<LevelAttributeInstance> levelAttributeInstance;
    int VeteranPoints = 0;
    std::vector<OwnedEffectVeteranInstance> OwnedEffectVeteranInstancesList;  // in the order of the model's
    bool IsUnlocked = false;
};
