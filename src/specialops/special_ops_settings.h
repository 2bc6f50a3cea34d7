#pragma once

#include <array>

#include "records/specialops/special_ops.h"
#include "specialops/decisions/decision.h"

class FunelUnitSO;
class GameSceneSO;
class GearTypeSO;
class HumanUnitSO;
class RankSO;
class RaritySO;
class ShopSectionSO;

// The settings that all zones and both modes share. `Check` also makes sure that every level of the map can
// be played.
class SpecialOpsSO : public Asset {
public:
    InteractiveMapSO* map = nullptr;

    // Used to calculate the squad's strength.
    GearTypeSO* weaponType = nullptr;
    GearTypeSO* tagsType = nullptr;
    IdleNumber totalOwnedEffectDivisor = {1, 0};
    IdleNumber damageExplosionMultiplier = {1, 0};  // for the bombs after a revive
    DecisionOwnedEffects startingEffects;

    // Used for the cards. Heroes of ranks A and S come with a weapon up to the rarity given here; heroes for
    // a video get a better one.
    std::array<DecisionTypeSO*, decisionKinds> decisionTypes = {};  // in the order of `DecisionKind`
    std::vector<CharacterUnitSO*> modularCharactersAdditionalList;
    RankSO* RankA = nullptr;
    RankSO* RankS = nullptr;
    RaritySO* weaponACharacterMaxRarityWeapon = nullptr;
    RaritySO* weaponSCharacterMaxRarityWeapon = nullptr;
    RaritySO* weaponSSCharacterMaxRarityWeapon = nullptr;
    std::vector<GearSO*> weaponsAdditionalList;  // three for the first level of a zone, three for the second
    int gemsAroundStart = 0;                     // from a zone's third level on; they pay for the first card

    std::vector<HumanUnitSO*> avatarList;
    std::vector<ShopSectionSO*> permitedShopSectionsZone1;  // zone 1's first milestone pays cards from these

    // Once the campaign is open, the story continues with this scene after a survival level is won, until the
    // player has passed this lesson.
    FunelUnitSO* comicFunnel = nullptr;
    GameSceneSO* comicScene = nullptr;

    std::vector<CharacterUnitSO*> ListNormalCharacters() const;
    // Lists weapons that are rarer than `above`, which may be null, and at most as rare as `atMost`.
    std::vector<GearSO*> ListWeapons(const RaritySO* above, const RaritySO* atMost) const;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

const SpecialOpsSO& GetSpecialOps();

// The zone and the level that were chosen on the map.
InteractiveZoneSO& GetChosenZone();
InteractiveLevelSO& GetChosenLevel();

std::string NameLevel(const InteractiveZoneSO& zone, const InteractiveLevelSO& level);  // "Deadplains 2-5"
