#pragma once

#include <string>

#include "engine/content/asset.h"

class CharacterUnitSO;
class GearSO;
class UnlockeableSlotSO;

// The alternative cast: a grandmother fights in place of the soldier, and others speak in the lessons. A
// designer's switch, which nothing changes while the game runs.
class ModularGrannySO : public Asset {
public:
    bool isGrannyMode = false;
    std::string Sheppard, Rogers;  // portraits of the captain and the sergeant
    std::string Allison, Ray;      // and of who speaks for them in granny mode
    std::string SheppardBaby, Granny, GrannyHappy;
    CharacterUnitSO* GrannyCharacterModel = nullptr;
    // She swings her cane while this gun is equipped, until the lock opens.
    GearSO* gunCommonGear = nullptr;
    UnlockeableSlotSO* gunCommon1Unlockable = nullptr;

    void Fields(FieldList& fields) override;
};

namespace ModularGrannyEnabler {

bool GetGrannyStatus();
CharacterUnitSO* GetGrannyCharacterUnit();
// Whether she is the one with whom a new player begins.
bool IsStartingHero(const CharacterUnitSO* hero);

// The portraits of those who speak, in the cast that is on.
const std::string& GetSheppardSprite();
const std::string& GetRogersSprite();
const std::string& GetBabySheppardSprite();
const std::string& GetGrannySprite();
const std::string& GetHappyGrannySprite();

}  // namespace ModularGrannyEnabler
