#pragma once

#include <string>

#include "engine/content/asset.h"

class CharacterUnitSO;
class GearSO;
class UnlockeableSlotSO;

// The alternative cast: a grandmother fights instead of the soldier, and others speak in the lessons.
// Designers switch it on in the content.
class ModularGrannySO : public Asset {
public:
    bool isGrannyMode = false;
    std::string Sheppard, Rogers;  // portraits of the captain and the sergeant
    std::string Allison, Ray;      // portraits of those who replace them in the alternative cast
    std::string SheppardBaby, Granny, GrannyHappy;
    CharacterUnitSO* GrannyCharacterModel = nullptr;
    // Until this lock opens, the grandmother swings her cane instead of firing this gun.
    GearSO* gunCommonGear = nullptr;
    UnlockeableSlotSO* gunCommon1Unlockable = nullptr;

    void Fields(FieldList& fields) override;
};

namespace ModularGrannyEnabler {

bool GetGrannyStatus();
CharacterUnitSO* GetGrannyCharacterUnit();
// Returns whether `hero` is the grandmother and new players start with her.
bool IsStartingHero(const CharacterUnitSO* hero);

// The portraits of the speakers in the current cast.
const std::string& GetSheppardSprite();
const std::string& GetRogersSprite();
const std::string& GetBabySheppardSprite();
const std::string& GetGrannySprite();
const std::string& GetHappyGrannySprite();

}  // namespace ModularGrannyEnabler
