#include "records/cards/summons.h"

#include <fmt/format.h>

#include <algorithm>

#include "framework/remote_config_manager.h"
#include "framework/saturating.h"
#include "platform/services/analytics.h"
#include "records/liveops/quests.h"
#include "records/onboarding/lessons.h"
#include "records/player/unlocking.h"
#include "records/shared.h"

namespace {

const AssetClasses<ShopSectionSO, ShopSectionInstanceListSO> summonClasses;

constexpr int firstAdSummonTarget = 11;

}  // namespace

// --- What designers set ---

int ShopSectionSO::GetDailyAdTries() const {
    const char* key = SellsTags() ? "ShopTags_Ads" : "ShopGearSkillCompanion_Ads";
    return RemoteConfigManager::GetCount(key);
}

RaritySO* ShopSectionSO::GetPityRarity(int level) const {
    if (pityRarityByLevel.empty()) return nullptr;
    return pityRarityByLevel[std::clamp(level, 1, static_cast<int>(pityRarityByLevel.size())) - 1];
}

RarityOdds ShopSectionSO::GetChances(int level) const {
    const RarityOdds odds = probabilityConfiguration->GetLevelConfigurationsOf(level);
    const CardModels models = summonObjects.GetModels();
    int pool = 0;
    for (const auto& entry : odds) pool += CountPlaces(entry.targetRarityPercentage);

    RarityOdds chances;
    for (const auto& shown : odds) {
        int places = 0;
        for (const auto& drawn : odds) {
            const CardModels candidates = GetCandidates(models, drawn.targetRarity);
            const bool endsHere = !candidates.empty() && candidates.front()->rarity == shown.targetRarity;
            if (endsHere) places += CountPlaces(drawn.targetRarityPercentage);
        }
        chances.push_back({shown.targetRarity, static_cast<float>(100.0 * places / pool)});
    }
    return chances;
}

std::shared_ptr<ShopSectionInstance> ShopSectionSO::GetInstance() {
    auto section = std::make_shared<ShopSectionInstance>();
    section->levelAttributeInstance = MakeLevel(sectionLevel);
    if (shopSectionFormula)
        section->levelAttributeInstance->targetAmount = shopSectionFormula->CheckNextLevelCards(1);
    return section;
}

void ShopSectionSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("sectionName", sectionName);
    fields("title", title);
    fields("shopSectionFormula", shopSectionFormula);
    fields("sectionLevel", sectionLevel);
    fields("probabilityConfiguration", probabilityConfiguration);
    fields("summonObjects", summonObjects);
    fields("unlockeableSlot", unlockeableSlot);
    fields.Optional("openingQuest", openingQuest);
    fields.Optional("openingLesson", openingLesson);
    fields("littleSummonCost", littleSummonCost);
    fields("bigSummonCost", bigSummonCost);
    fields("adSummonCost", adSummonCost);
    fields("littleSummonTarget", littleSummonTarget);
    fields("bigSummonTarget", bigSummonTarget);
    fields("adSummonTarget", adSummonTarget);
    fields("pityAmount", pityAmount);
    fields("pityRarityByLevel", pityRarityByLevel);
}

void ShopSectionSO::Check(const ContentComplaint& complain) const {
    // Only tests of the saves have sections without a title.
    if (title.empty()) return;
    if (pityAmount <= 0) complain("pityAmount must be above 0");
    if (sectionLevel && std::ssize(pityRarityByLevel) < sectionLevel->maxLevel)
        complain("needs a pityRarityByLevel for each of its levels");
}

// --- Summoning ---

int ShopSectionInstance::CountCards(SummonKind kind) const {
    switch (kind) {
        case SummonKind::Little:
            return GetModel()->littleSummonTarget;
        case SummonKind::Big:
            return GetModel()->bigSummonTarget;
        case SummonKind::Ad:
            return adSummonTarget;
        case SummonKind::Pity:
            return 1;
    }
    return 0;
}

int ShopSectionInstance::CountSummonedCards() const {
    int cards = levelAttributeInstance->currentAmount;
    for (int level = 1; level < GetLevel(); ++level)
        cards = AddSaturating(cards, GetModel()->shopSectionFormula->CheckNextLevelCards(level));
    return cards;
}

Cards ShopSectionInstance::Summon(SummonKind kind) {
    const ShopSectionSO& model = *GetModel();
    if (kind == SummonKind::Pity) {
        const auto card = IsPityFull() ? GetRandomObjectOfType(model.summonObjects.GetModels(),
                                                               model.GetPityRarity(GetLevel()))
                                       : nullptr;
        if (!card) return {};
        pityAccumulated -= model.pityAmount;
        return {card};
    }
    const Cards cards = GenerateTargetSummonCards(CountCards(kind));
    pityAccumulated += static_cast<int>(cards.size());
    UpgradeShopSection(static_cast<int>(cards.size()));
    if (kind == SummonKind::Ad) UseAdTry();
    return cards;
}

Cards ShopSectionInstance::GenerateTargetSummonCards(int targetSummonCards) const {
    const CardModels models = GetModel()->summonObjects.GetModels();
    Cards cards;
    for (int i = 0; i < targetSummonCards && !models.empty(); ++i) {
        cards.push_back(
            GetRandomObjectOfType(models, GetModel()->probabilityConfiguration->GetTargetRarity(GetLevel())));
    }
    return cards;
}

void ShopSectionInstance::UpgradeShopSection(int amount) {
    const int oldLevel = GetLevel();
    levelAttributeInstance->currentAmount += amount;
    GetModel()->shopSectionFormula->UpgradeCard(*levelAttributeInstance);
    if (GetLevel() != oldLevel)
        SendDesignEvent(fmt::format("SUMMON:{}_level_{:03}", GetModel()->sectionName, GetLevel()));
}

void ShopSectionInstance::UseAdTry() {
    if (adSummonTarget < GetModel()->bigSummonTarget) ++adSummonTarget;
    dailyAdTries = std::max(dailyAdTries - 1, 0);
    isOnCooldown = dailyAdTries > 0;
    disabledTimeLimit = TarselDateTimeParser::DateTimeUtcNow() + adCooldownSeconds;
}

// --- All sections ---

void ShopSectionInstanceListSO::SetupShopSections() {
    for (const auto& section : GetItems()) {
        section->isUnlocked = section->isNotifying = section->isOnCooldown = false;
        LevelAttributeInstance& level = *section->levelAttributeInstance;
        level.currentAmount = 0;
        const CardFormulaSO* formula = section->GetModel()->shopSectionFormula;
        if (formula && !formula->formulaUnits.empty()) {
            level.currentLevel = formula->formulaUnits.front().level;
            level.targetAmount = formula->formulaUnits.front().cardsNeeded;
        }
        section->adSummonTarget = firstAdSummonTarget;
        section->dailyAdTries = section->GetModel()->GetDailyAdTries();
        section->pityAccumulated = 0;
        section->disabledTimeLimit = TarselDateTimeParser::DateTimeUtcNow();
    }
}

const std::vector<std::shared_ptr<ShopSectionInstance>>& GetShopSections() {
    return Shared<ShopSectionInstanceListSO>().GetItems();
}

ShopSectionInstance* FindShopSection(std::string_view id) {
    for (const auto& section : GetShopSections()) {
        if (section->GetModel()->ID == id) return section.get();
    }
    return nullptr;
}

ShopSectionInstance* FindShopSection(const ICardModel& card) {
    for (const auto& section : GetShopSections()) {
        if (section->GetModel()->summonObjects.Holds(card)) return section.get();
    }
    return nullptr;
}

Event<ShopSectionInstance&>& OnSummonLittle() {
    static Event<ShopSectionInstance&> event;
    return event;
}

Event<ShopSectionInstance&>& OnSummonBig() {
    static Event<ShopSectionInstance&> event;
    return event;
}

Event<ShopSectionInstance&>& OnSummonAd() {
    static Event<ShopSectionInstance&> event;
    return event;
}
