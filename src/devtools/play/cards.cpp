#include <algorithm>

#include "cards/card_detail.h"
#include "cards/card_presses.h"
#include "cards/chests/chest_manager.h"
#include "cards/chests/flying_chest_manager.h"
#include "cards/summons/reward_summons.h"
#include "cards/upgrade_windows.h"
#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "player/resources_manager.h"
#include "records/cards/chests.h"
#include "records/cards/summons.h"
#include "records/liveops/quest_types.h"
#include "records/player/player.h"
#include "records/player/player_cards.h"
#include "records/stats/statistics.h"
#include "widgets/page_tabs.h"
#include "widgets/simple_panel.h"

namespace {

constexpr CardKind collectedKinds[] = {CardKind::Gear, CardKind::Skill, CardKind::Companion};
constexpr int richSectionLevel = 6, mostSummonsOfASection = 100, richCardsOfASection = 250;
constexpr float dealtCardsSeconds = 2, longestVideoSeconds = 60;
constexpr float worthwhileChestMinutes = 20;

// --- Readings ---

// Counts all copies of cards, including those that upgrades have used up.
Reading CountCopies() {
    double copies = 0;
    for (const CardKind kind : collectedKinds) {
        for (const auto& card : GetPlayerCards(kind)) {
            copies += card->Level->currentAmount;
            for (int level = 1; level < card->Level->currentLevel; ++level)
                copies += card->CardFormula()->CheckNextLevelCards(level);
        }
    }
    return copies;
}

Reading CountLevelsBought() {
    double levels = 0;
    for (const CardKind kind : collectedKinds) {
        for (const auto& card : GetPlayerCards(kind)) levels += card->Level->currentLevel - 1;
    }
    return levels;
}

auto OfSection(int (*read)(const ShopSectionInstance&)) {
    return [read](const Words& words) -> std::optional<Reading> {
        const ShopSectionInstance* section = words.empty() ? nullptr : FindShopSection(words[0]);
        if (!section) return {};
        return read(*section);
    };
}

const RegisteredReading readings[] = {
    {"cards", "how many copies of cards the player has ever received", CountCopies},
    {"cardlevels", "how many levels the player has bought with copies of cards", CountLevelsBought},
    {"summonlevel", "level of a section of the summon shop: summonlevel gear",
     OfSection([](const ShopSectionInstance& section) { return section.GetLevel(); })},
    {"pity", "pity points of a section of the summon shop: pity gear",
     OfSection([](const ShopSectionInstance& section) { return section.pityAccumulated; })},
    {"chest", "minutes in the idle chest",
     OfPlayer([](const auto& player) -> Reading { return player.currentChest->CalculateOfflineTime(); })},
    {"bonuswait", "minutes until the bonus chest opens",
     OfPlayer([](const auto& player) -> Reading { return player.currentChest->GetTimeToUnlock(); })},
};

// --- Commands ---

std::string SetSection(const Words& words) {
    ShopSectionInstance* section = FindShopSection(words[0]);
    const auto level = ReadNumber(words[1]), pity = ReadNumber(words[2]), tries = ReadNumber(words[3]);
    if (!section || !level || !pity || !tries) return "needs a section and three numbers";
    LevelAttributeInstance& record = *section->levelAttributeInstance;
    record.currentLevel = static_cast<int>(*level);
    record.currentAmount = 0;
    record.targetAmount = section->GetModel()->shopSectionFormula->CheckNextLevelCards(record.currentLevel);
    section->pityAccumulated = static_cast<int>(*pity);
    section->dailyAdTries = static_cast<int>(*tries);
    section->isUnlocked = true;
    return {};
}

std::string SetCard(const Words& words) {
    const auto* model = FindAsset<ICardModel>(words[0]);
    const auto card = model ? FindPlayerCard(model) : nullptr;
    const auto level = ReadNumber(words[1]), copies = ReadNumber(words[2]);
    if (!card || !level || !copies) return "needs a card and two numbers";
    card->Level->currentLevel = static_cast<int>(*level);
    card->Level->currentAmount = static_cast<int>(*copies);
    card->Level->targetAmount = card->CardFormula()->CheckNextLevelCards(card->Level->currentLevel);
    OnCardsChanged().Raise();
    OnRecalculateTotalPower().Raise();
    return {};
}

std::string SendFlyingChest(const Words& words) {
    auto* manager = Singleton<FlyingChestManager>::get();
    if (!manager) return "no chest flies here";
    manager->Spawn(words[0] == "gold" ? FlyingChestType::gold : FlyingChestType::gem);
    return {};
}

const RegisteredCommand commands[] = {
    {"section gear 12 990 3",
     "opens a section of the summon shop and sets its level, pity points and video tries", SetSection},
    {"card pistol 100 12", "sets a card's level and copies", SetCard},
    {"flyingchest gold", "sends a flying chest with gold or gems", SendFlyingChest},
};

// Gives cards as if the player had summoned a lot, and had spent most of the copies.
void GiveCards() {
    PlayerGameplayDataInstance& player = *GetPlayerData();
    for (const auto& section : GetShopSections()) {
        // The loop has a limit, because the content may have too few levels for the section, or no cards.
        for (int i = 0; i < mostSummonsOfASection && section->GetLevel() < richSectionLevel; ++i)
            player.AddCard(section->Summon(SummonKind::Big));
        section->isUnlocked = true;
    }
    for (const CardKind kind : collectedKinds) {
        for (const auto& card : GetPlayerCards(kind)) card->UpgradeCard();
    }
    player.AddCard(DrawRandomCards(richCardsOfASection));
    OnRecalculateTotalPower().Raise();
}
const RegisteredRichShare cards("cards", GiveCards);

// --- Habits ---

struct Errand {
    const ShopSectionInstance* section = nullptr;
    const char* button = "";
};

// Until the last mission about summons is done, the player keeps enough gems for the next one.
bool CanSpare(ResourceAmount price, const ShopSectionSO* wantedByMission) {
    const auto* lastMission = GetPlayerData()->questConfiguration.Find("summon_35_companions");
    if (!wantedByMission && !lastMission->IsCompleted) price.amountInteger *= 2;
    return PlayerCanAfford(price);
}

// Free summons come first. Gems go to the section of the mission, or else to the least advanced one.
Errand FindSummon() {
    const auto* mission = GetCurrentQuestType<GameplayQuestSummonSO>();
    const ShopSectionSO* wanted =
        mission && !GetCurrentQuest()->IsCompleted ? mission->targetShopSection : nullptr;
    const auto progress = [](const ShopSectionInstance& section) {
        return std::pair(section.GetLevel(), section.levelAttributeInstance->currentAmount);
    };
    const ShopSectionInstance* best = nullptr;
    for (const auto& section : GetShopSections()) {
        if (!section->isUnlocked) continue;
        if (section->IsPityFull()) return {section.get(), "Claim"};
        if (WatchesVideos() && section->IsVideoReady()) return {section.get(), "Summon video"};
        if (wanted && wanted != section->GetModel()) continue;
        if (!CanSpare(ResourceAmount(section->GetModel()->bigSummonCost), wanted)) continue;
        if (!best || progress(*section) < progress(*best)) best = section.get();
    }
    return {best, "Summon big"};
}

Routine Summon() {
    co_await Press("Tabs/Shop");
    co_await PressIfThere("Shop/Summon");
    for (Errand errand = FindSummon(); errand.section; errand = FindSummon()) {
        co_await Press("Shop/" + errand.section->GetModel()->title + "/" + errand.button);
        if (IsScreenOpen("Free summon")) co_await Press("Free summon/Watch");
        co_await WaitFor([] { return CanPress("Results/Close"); }, longestVideoSeconds);
        co_await Seconds(dealtCardsSeconds);
        co_await Press("Results/Close");
        co_await Seconds(1);
        co_await WaitFor([] { return !IsScreenOpen("Level up"); }, 5);
    }
}

// Returns the page of the HERO tab on which UPGRADE ALL would do something, or an empty text.
std::string FindUpgradeablePage() {
    for (const auto& [kind, page] :
         {std::pair(CardKind::Skill, "Skills"), {CardKind::Companion, "Companions"}}) {
        const PageSO* content = FindAsset<PageSO>(page);
        if (content && content->lock.IsOpen() && IsAnyUpgradeable(GetPlayerCards(kind))) return page;
    }
    return {};
}

Routine UpgradeLoadout() {
    co_await Press("Tabs/Hero");
    co_await Press("Hero/Tabs/" + FindUpgradeablePage());
    co_await Press("Loadout/Upgrade all");
}

Routine EmptyChest() {
    co_await Seconds(1);
    if (WatchesVideos() && CanPress("Idle chest/Bonus")) {
        co_await Press("Idle chest/Bonus");
        co_await Press("Bonus chest/Watch");
        co_await WaitFor([] { return CanPress("Idle chest/OK"); }, longestVideoSeconds);
    }
    co_await Press("Idle chest/OK");
}

Routine OpenChest() {
    co_await Press("Side buttons/Chest");
    co_await EmptyChest();
}

Routine CatchFlyingChest() {
    co_await Press("Winged chest");
    co_await Press("Flying chest/Watch");
    co_await WaitFor([] { return !IsScreenOpen("Flying chest"); }, longestVideoSeconds);
}

const RegisteredHabit habits[] = {
    {"summons", 20, [] { return FindSummon().section != nullptr; }, Summon},
    {"loadout upgrades", 30, [] { return !FindUpgradeablePage().empty(); }, UpgradeLoadout},
    {"idle chest", 60,
     [] {
         return ChestManager::IsChestEnabled() &&
                GetPlayerData()->currentChest->CalculateOfflineTime() >= worthwhileChestMinutes;
     },
     OpenChest},
    {"welcome chest", RegisteredHabit::reflex, [] { return CanPress("Idle chest/OK"); }, EmptyChest},
    {"flying chest", 2, [] { return WatchesVideos() && CanPress("Winged chest"); }, CatchFlyingChest},
};
const RegisteredWayBack stopAutoSummon("Results/Stop");

// --- Windows that need data to open ---

void VisitUpgrades(const Fuses& fuses) {
    Upgrades upgrades = {.affix = "ATK", .before = Big(245), .after = Big(268)};
    for (const auto& card : GetPlayerCards(CardKind::Skill)) upgrades.steps.push_back({card, 99, 100});
    ShowUpgradeResults(fuses, upgrades);
}

void VisitFuses() {
    const Cards gear = GetPlayerCards(CardKind::Gear);
    VisitUpgrades({{gear[0], gear[1], gear[2]}, {{gear[1], 2}, {gear[2], 1}, {gear[3], 30}}});
}

void VisitReplace() {
    for (const auto& card : GetPlayerCards(CardKind::Skill)) {
        if (!card->isEquiped && !card->IsLocked() && !IsScreenOpen("Replace")) ToggleCardEquipped(card);
    }
}

const RegisteredVisit visits[] = {
    RegisteredVisit(
        "Card detail",
        [] { ShowCardDetail(GetPlayerCards(CardKind::Skill).front(), GetPlayerCards(CardKind::Skill)); }),
    RegisteredVisit("Upgraded", [] { VisitUpgrades({}); }),
    RegisteredVisit("Fused", VisitFuses),
    RegisteredVisit("Replace", VisitReplace),
    RegisteredVisit("Results", [] { ShowSummonResults({}, *GetShopSections().front()); }),
};

}  // namespace
