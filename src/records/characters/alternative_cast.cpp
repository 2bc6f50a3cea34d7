#include "records/characters/alternative_cast.h"

#include "records/characters/characters.h"
#include "records/characters/gear.h"
#include "records/player/unlocking.h"
#include "records/shared.h"

namespace {

const AssetClasses<ModularGrannySO> alternativeCastClasses;

const ModularGrannySO& Cast() { return Shared<ModularGrannySO>(); }

}  // namespace

void ModularGrannySO::Fields(FieldList& fields) {
    fields("isGrannyMode", isGrannyMode);
    fields("Sheppard", Sheppard);
    fields("Rogers", Rogers);
    fields("Allison", Allison);
    fields("Ray", Ray);
    fields("SheppardBaby", SheppardBaby);
    fields("Granny", Granny);
    fields("GrannyHappy", GrannyHappy);
    fields("GrannyCharacterModel", GrannyCharacterModel);
    fields("gunCommonGear", gunCommonGear);
    fields("gunCommon1Unlockable", gunCommon1Unlockable);
}

namespace ModularGrannyEnabler {

bool GetGrannyStatus() { return Cast().isGrannyMode; }
CharacterUnitSO* GetGrannyCharacterUnit() { return Cast().GrannyCharacterModel; }
bool IsStartingHero(const CharacterUnitSO* hero) {
    return GetGrannyStatus() && hero == GetGrannyCharacterUnit();
}

const std::string& GetSheppardSprite() { return GetGrannyStatus() ? Cast().Allison : Cast().Sheppard; }
const std::string& GetRogersSprite() { return GetGrannyStatus() ? Cast().Ray : Cast().Rogers; }
const std::string& GetBabySheppardSprite() { return Cast().SheppardBaby; }
const std::string& GetGrannySprite() { return Cast().Granny; }
const std::string& GetHappyGrannySprite() { return Cast().GrannyHappy; }

}  // namespace ModularGrannyEnabler
