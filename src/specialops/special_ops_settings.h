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

// What all zones and both modes share. Its check also tells whether every level of its map can be played.
class SpecialOpsSO : public Asset {
public:
    InteractiveMapSO* map = nullptr;

    // The squad's attack.
    GearTypeSO* weaponType = nullptr;
    GearTypeSO* tagsType = nullptr;
    IdleNumber totalOwnedEffectDivisor = {1, 0};
    IdleNumber damageExplosionMultiplier = {1, 0};  // of the bombs behind a revive
    DecisionOwnedEffects startingEffects;

    // Cards. Heroes of the ranks A and S come with a weapon up to their rarity; those for a video with a
    // better one.
    std::array<DecisionTypeSO*, decisionKinds> decisionTypes = {};  // in the order of `DecisionKind`
    std::vector<CharacterUnitSO*> modularCharactersAdditionalList;
    RankSO* RankA = nullptr;
    RankSO* RankS = nullptr;
    RaritySO* weaponACharacterMaxRarityWeapon = nullptr;
    RaritySO* weaponSCharacterMaxRarityWeapon = nullptr;
    RaritySO* weaponSSCharacterMaxRarityWeapon = nullptr;
    std::vector<GearSO*> weaponsAdditionalList;  // three for the first level of a zone, three for the second
    int gemsAroundStart = 0;                     // in the later levels: what a first card costs

    std::vector<HumanUnitSO*> avatarList;
    std::vector<ShopSectionSO*> permitedShopSectionsZone1;  // whose cards its first milestone brings

    // The story goes on with this scene behind the win that opens the campaign, until this lesson is passed.
    FunelUnitSO* comicFunnel = nullptr;
    GameSceneSO* comicScene = nullptr;

    std::vector<CharacterUnitSO*> ListNormalCharacters() const;
    // Rarer than `above`, which may be none.
    std::vector<GearSO*> ListWeapons(const RaritySO* above, const RaritySO* atMost) const;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

const SpecialOpsSO& GetSpecialOps();

// What was chosen on the map.
InteractiveZoneSO& GetChosenZone();
InteractiveLevelSO& GetChosenLevel();

std::string NameLevel(const InteractiveZoneSO& zone, const InteractiveLevelSO& level);  // "Deadplains 2-5"
