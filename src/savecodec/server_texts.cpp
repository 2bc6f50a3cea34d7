#include <vector>

#include "framework/tarsel_parser.h"
#include "platform/log.h"
#include "records/cards/summons.h"
#include "records/save_text.h"
#include "savecodec/optimized_persistence_manager.h"

namespace {

// Cuts off the next group and returns its last element. Empty if there is no complete group, or nothing in
// it.
std::optional<std::string_view> CutLastElement(std::string_view& text) {
    std::optional<std::string_view> last;
    if (auto group = CutPiece(text, groupsSeparator)) {
        while (const auto element = CutPiece(*group, elementsSeparator)) last = element;
    }
    return last;
}

// Cuts off the next attribute and returns it as a number. A missing one is 0. An unreadable one is `bad`, and
// is logged.
int CutInt(std::string_view& element, std::string_view id, int bad) {
    const auto attribute = CutPiece(element, attributesSeparator);
    return attribute ? TarselParser::TryParseInt(id, *attribute, bad) : 0;
}
float CutFloat(std::string_view& element, std::string_view id, float bad) {
    const auto attribute = CutPiece(element, attributesSeparator);
    return attribute ? TarselParser::TryParseFloat(id, *attribute, bad) : 0;
}

constexpr std::string_view summonId = "SummonProbabilities";

std::vector<RaritySO*> GetRaritiesInOrder() {
    std::vector<RaritySO*> rarities = AllAssets<RaritySO>();
    std::ranges::sort(rarities, {}, &RaritySO::tierRarity);
    return rarities;
}

void ImportOdds(std::string_view text, const char* table) {
    auto* odds = FindAsset<SummonProbabilityConfigurationSO>(table);
    if (!odds) return LogError(std::string("There are no summon odds named ") + table);
    auto group = CutPiece(text, groupsSeparator);
    std::vector<SummonLevelConfiguration> levels;
    while (group) {
        auto element = CutPiece(*group, elementsSeparator);
        if (!element) break;
        SummonLevelConfiguration& level = levels.emplace_back();
        level.level = CutInt(*element, summonId, 1);
        for (RaritySO* rarity : GetRaritiesInOrder()) {
            const bool isCommon = level.rarityPercentageConfigurations.empty();
            const float percentage = CutFloat(*element, summonId, isCommon ? 100 : 0);
            level.rarityPercentageConfigurations.push_back({rarity, percentage});
        }
    }
    // An error page or an incomplete reply must not leave the shop without odds.
    if (levels.empty()) return LogWarning("The server's summon odds cannot be read");
    odds->LevelConfigurations = std::move(levels);
}

}  // namespace

std::optional<IdleNumber> OptimizedPersistenceManager::ImportGoldRushReward(std::string_view text) {
    auto element = CutLastElement(text);
    if (!element || element->empty()) return {};
    IdleNumber reward;
    reward.value = CutFloat(*element, "GoldRushReward", 1);
    reward.exponent = CutInt(*element, "GoldRushReward", 0);
    constexpr int largestExponent = 1000;  // far beyond what any stage pays
    if (reward.exponent < 0 || reward.exponent > largestExponent) return {};
    return reward;
}

std::optional<ZombieKingSummonData> OptimizedPersistenceManager::ImportZombieKingSummonData(
    std::string_view text) {
    auto odds = CutLastElement(text);
    if (!odds || odds->empty()) return {};
    ZombieKingSummonData data;
    data.CommonPercentage = static_cast<float>(CutInt(*odds, summonId, 100));
    data.UncommonPercentage = static_cast<float>(CutInt(*odds, summonId, 0));
    data.RarePercentage = static_cast<float>(CutInt(*odds, summonId, 0));
    data.EpicPercentage = static_cast<float>(CutInt(*odds, summonId, 0));
    if (auto cards = CutLastElement(text)) data.CardsToSummonPerLevel = CutInt(*cards, summonId, 0);
    return data;
}

void OptimizedPersistenceManager::ImportSummonProbabilities(std::string_view text) {
    ImportOdds(text, "summon_odds");
}
void OptimizedPersistenceManager::ImportTagsProbabilities(std::string_view text) {
    ImportOdds(text, "tag_summon_odds");
}
