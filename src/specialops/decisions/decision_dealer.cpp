#include "specialops/decisions/decision_dealer.h"

#include <algorithm>
#include <array>

#include "engine/random.h"
#include "records/characters/characters.h"
#include "specialops/special_ops_settings.h"

namespace {

using enum DecisionKind;
using Kinds = std::vector<DecisionKind>;

constexpr int cardsOfDeal = 3;
constexpr int lastGuidedLevel = 3;  // of every zone
constexpr int lastEasyLevel = 5;    // of the first zone
constexpr float normalPower[] = {0.75f, 1.25f}, premiumPower[] = {1.5f, 2};

struct Worth {
    int easy = 0;
    std::array<int, 2> normal = {};  // one of the two, at random
    int advertisement = 0;           // 0: never offered for a video
};
// Indexed by kind. New characters and weapons need no number here.
constexpr Worth worths[decisionKinds] = {
    {30, {100, 150}, 300}, {10, {30, 30}}, {150, {500, 500}}, {25, {75, 75}},    {30, {30, 50}, 100},
    {20, {20, 20}},        {10, {10, 10}}, {10, {30, 30}},    {1, {15, 15}, 30},
};

constexpr std::initializer_list<DecisionKind> pool = {Attack, CritRate,    CritDamage, AttackSpeed,
                                                      Heal,   AutoRecover, LevelUp,    NewCharacter};
static_assert(std::ranges::all_of(pool,
                                  [](DecisionKind kind) {
                                      return kind == NewCharacter || worths[static_cast<int>(kind)].easy > 0;
                                  }),
              "a card that is dealt is worth nothing");

// The cards of the very first level, one line for each pick.
const Kinds script[] = {
    {NewWeapon, NewWeapon, NewWeapon},
    {NewCharacter, NewCharacter, NewCharacter},
    {CritRate, AttackSpeed, Attack},
    {Attack, CritRate, Heal},
    {CritDamage, AttackSpeed, CritRate},
    {Heal, Attack, CritDamage},
    {AttackSpeed, LevelUp, Heal},
    {Heal, CritRate, CritDamage},
    {AttackSpeed, Attack, Heal},
    {AttackSpeed, LevelUp, Heal},
    {LevelUp, Attack, CritDamage},
    {Attack, Heal, AttackSpeed},
    {CritRate, NewCharacter, Heal},
    {AttackSpeed, LevelUp, Heal},
    {Attack, CritRate, Heal},
    {CritDamage, AttackSpeed, Heal},
    {LevelUp, Attack, CritDamage},
    {Heal, AttackSpeed, CritDamage},
    {Attack, CritRate, Heal},
    {AttackSpeed, LevelUp, Heal},
    {Attack, Heal, AttackSpeed},
    {LevelUp, Attack, CritDamage},
};

void Remove(const UselessKinds& useless, Kinds& from) {
    std::erase_if(from, [&](DecisionKind kind) { return std::ranges::count(useless, kind) > 0; });
}

bool TossCoin() { return RandomInt(0, 2) == 1; }

// Draws each entry at most once.
Kinds DrawKinds(Kinds from) {
    Kinds drawn;
    while (drawn.size() < cardsOfDeal) {
        const auto entry = from.begin() + RandomInt(0, static_cast<int>(from.size()));
        drawn.push_back(*entry);
        from.erase(entry);
    }
    return drawn;
}

// Fills in the cards of one deal, one after another.
struct Dealer {
    const InteractiveZoneSO& zone;
    bool allowsAd = true;
    bool isEasy = false;
    std::vector<CharacterUnitSO*> candidates = GetSpecialOps().ListNormalCharacters();
    bool repeatsCharacters = true;
    int nextWeapon = 0;

    std::vector<Decision> Fill(const Kinds& kinds) {
        std::vector<Decision> cards;
        for (DecisionKind kind : kinds) cards.push_back(SetDecisionData(kind));
        return cards;
    }

    Decision SetDecisionData(DecisionKind kind) {
        Decision card = {kind};
        if (kind == NewWeapon) {
            card.recruit.weapon = GetSpecialOps().weaponsAdditionalList[nextWeapon++];
        } else if (kind == NewCharacter) {
            card.isAd = TakesAd();
            card.recruit = card.isAd ? DrawPremiumRecruit() : DrawRecruit();
        } else if (const Worth& worth = worths[static_cast<int>(kind)]; isEasy) {
            card.value = worth.easy;
        } else {
            card.isAd = worth.advertisement > 0 && TakesAd();
            card.value = card.isAd ? worth.advertisement : worth.normal[TossCoin()];
        }
        return card;
    }

    bool TakesAd() {
        if (!allowsAd || !TossCoin()) return false;
        allowsAd = false;
        return true;
    }

    Recruit DrawRecruit() {
        const SpecialOpsSO& rules = GetSpecialOps();
        CharacterUnitSO* character = RandomItem(candidates);
        if (!repeatsCharacters && candidates.size() > 1) std::erase(candidates, character);
        const auto weapons = character->rankCharacter == rules.RankA
                                 ? rules.ListWeapons(nullptr, rules.weaponACharacterMaxRarityWeapon)
                                 : rules.ListWeapons(rules.weaponACharacterMaxRarityWeapon,
                                                     rules.weaponSCharacterMaxRarityWeapon);
        return {character, zone.reinforcementsNormalLevel, RandomItem(weapons),
                Big(RandomFloat(normalPower[0], normalPower[1]))};
    }

    Recruit DrawPremiumRecruit() const {
        const SpecialOpsSO& rules = GetSpecialOps();
        const auto weapons =
            rules.ListWeapons(rules.weaponSCharacterMaxRarityWeapon, rules.weaponSSCharacterMaxRarityWeapon);
        return {RandomItem(rules.modularCharactersAdditionalList), zone.reinforcementsPremiumLevel,
                RandomItem(weapons), Big(RandomFloat(premiumPower[0], premiumPower[1]))};
    }
};

Kinds ChooseSurvivalKinds(const SurvivalPick& pick, const Deal& deal) {
    const InteractiveLevelSO& level = pick.level;
    if (deal.showsHand) return script[0];
    const bool isScripted = level.levelIndex == 1 && pick.zone.zoneIndex == 1 &&
                            pick.decisionsTaken < static_cast<int>(std::size(script));
    Kinds kinds = isScripted ? script[pick.decisionsTaken] : pool, spares = pool;
    Remove(pick.useless, kinds);
    Remove(pick.useless, spares);

    const bool isLimited = deal.isGuided && level.isAlliedCharactersLimited;
    if (pick.squadSize >=
        std::min(largestSquad, isLimited ? level.alliedCharactersLimitQuantity : largestSquad)) {
        std::erase(kinds, NewCharacter);
    }
    if (level.levelIndex != 1) return DrawKinds(kinds);
    // Fills the gaps that cards without a use have left, such as a new character for a full squad.
    for (auto spare = spares.begin(); kinds.size() < cardsOfDeal; ++spare) {
        if (!std::ranges::count(kinds, *spare)) kinds.push_back(*spare);
    }
    kinds.resize(cardsOfDeal);
    return kinds;
}

void SetPrices(std::vector<Decision>& cards, const SurvivalPick& pick) {
    const bool isFirstFriend = pick.level.levelIndex == 1 && pick.decisionsTaken == 1;
    Decision* cheapest = nullptr;
    for (Decision& card : cards) {
        if (card.isAd) continue;
        card.finalCost = card.kind == NewCharacter && isFirstFriend ? 0 : card.GetType().baseCost;
        const bool keepsPrice = card.kind == LevelUp || card.kind == NewCharacter || card.kind == NewWeapon;
        if (!keepsPrice) card.ReduceDecisionFinalCost(pick.gems);
        if (!cheapest || card.finalCost < cheapest->finalCost) cheapest = &card;
    }
    if (cheapest->finalCost > pick.gems) cheapest->finalCost = 0;
}

}  // namespace

Deal DealDefenseCards(const InteractiveZoneSO& zone, int squadSize, const UselessKinds& useless) {
    Kinds kinds = pool;
    kinds.push_back(NewCharacter);
    Remove(useless, kinds);
    if (squadSize >= largestSquad) std::erase(kinds, NewCharacter);
    return {Dealer{zone}.Fill(DrawKinds(kinds))};
}

Deal DealSurvivalCards(const SurvivalPick& pick) {
    const int level = pick.level.levelIndex;
    Deal deal;
    deal.isGuided = !pick.isLandingUnlocked || level <= lastGuidedLevel;
    deal.showsHand = level <= lastWeaponLevel && pick.decisionsTaken == 0;

    Dealer dealer = {.zone = pick.zone,
                     .allowsAd = !deal.isGuided,
                     .isEasy = pick.zone.zoneIndex == 1 && level <= lastEasyLevel,
                     .repeatsCharacters = false,
                     .nextWeapon = (level - 1) * cardsOfDeal};
    // The first character is reserved for later levels.
    if (level <= lastGuidedLevel) dealer.candidates.erase(dealer.candidates.begin());
    deal.cards = dealer.Fill(ChooseSurvivalKinds(pick, deal));
    SetPrices(deal.cards, pick);
    return deal;
}
