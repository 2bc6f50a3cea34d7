#include "records/characters/characters.h"

#include "engine/sound/audio_clip.h"
#include "records/stats/statistics.h"
#include "records/visuals/figure_animations.h"
#include "records/visuals/skins.h"

const AssetClasses<CharacterUnitSO> characterClasses;

void OwnedEffectCharacter::Fields(FieldList& fields) {
    fields("statisticModel", statisticModel);
    fields("percentageToMultiplier", percentageToMultiplier);
    fields("levelToUnlock", levelToUnlock);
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
    fields("defaultUnlocked", defaultUnlocked);
    fields("modularSkinSO", modularSkinSO);
    fields("modularAnimationCharacterSO", modularAnimationCharacterSO);
    fields("animationConstraintSO", animationConstraintSO);
    fields("deadSoundAudioClip", deadSoundAudioClip);
    fields("LevelAttributeSO", LevelAttributeSO);
    fields("ownedCharacterEffects", ownedCharacterEffects);
    fields("ownedCharacterEffectsPromotions", ownedCharacterEffectsPromotions);
    fields("veteranOwnedCharacterEffects", veteranOwnedCharacterEffects);
}
