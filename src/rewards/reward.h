#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "records/player/resources.h"

class CharacterUnitSO;
class ICardModel;
class ShopSectionSO;

// The kinds of rewards. Each feature has its own fields in the content, and turns them into these. To add a
// kind, write its struct and name it in `Reward`; the compiler then reports the functions that it lacks.

struct HoursOfGold {
    float hours;  // of the idle chest's earnings
};
struct RandomCards {
    int count;
    std::vector<ShopSectionSO*> sections = {};  // where they come from; if empty, from all that sell no tags
    std::string picture = "icons/cards";
};
struct CardCopies {
    const ICardModel* card;
    int count;
};
struct Manuals {
    int count;  // each for a random role
    std::string picture = "offers/manuals";
};
struct NewHero {
    const CharacterUnitSO* hero;
};
using Reward = std::variant<ResourceAmount, HoursOfGold, RandomCards, CardCopies, Manuals, NewHero>;

// Pays a reward. The caller has to mark it as claimed, and save. Random cards and manuals are also shown in a
// window. If a single resource was paid, returns its amount.
std::optional<ResourceAmount> Give(const Reward& reward);

// A reward as a tile shows it.
struct RewardFace {
    std::string icon, amount;
    std::string name = {};
    const CharacterUnitSO* hero = nullptr;  // his head replaces the icon
    bool isSurprise = false;                // `Give` opens a window that shows what it was

    bool operator==(const RewardFace&) const = default;
};
RewardFace Describe(const Reward& reward, const std::string& times = "");  // "x" makes "x50"
