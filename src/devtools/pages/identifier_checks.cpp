// Pages that check the content and the player's records. They only report faults, and change nothing.

#include "devtools/pages/identifier_checks.h"

#include <fmt/format.h>

#include <algorithm>

#include "devtools/pages/dev_page.h"
#include "engine/content/content.h"
#include "platform/log.h"
#include "records/battle/enemies.h"
#include "records/characters/characters.h"
#include "records/liveops/daily_challenge.h"
#include "records/liveops/daily_quests.h"
#include "records/liveops/mailbox.h"
#include "records/liveops/season_pass.h"
#include "records/liveops/shop.h"
#include "records/modes/mine.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "records/upgrades/perks.h"
#include "records/upgrades/research.h"

namespace {

using Ids = std::vector<std::string>;

Ids FindFaults(const RoundData* round) {
    const RoundData none;
    const auto& bosses = (round ? round : &none)->bossTypeEnemy;
    const auto& odds = (round ? round : &none)->enemyProbablityData;
    Ids faults;
    if (bosses.size() != stagesPerRound) faults.push_back("Missing or exeeding BossTypeEnemy elements\n.");
    if (std::ranges::count(bosses, nullptr) > 0)
        faults.push_back("Missing a reference in the BossTypeEnemy elements.\n");
    if (odds.empty()) faults.push_back("Missing EnemyProbabilityData elements.\n");
    if (std::ranges::count(odds, nullptr, &EnemyProbablityData::enemyType) > 0) {
        faults.push_back("Missing a reference in the EnemyProbabilityData elements.\n");
    }
    return faults;
}

class CheckForMissingIDs : public DevPage {
public:
    CheckForMissingIDs() : DevPage("Missing IDs Checker") {}
    void DrawTool(DevToolLayout& layout) override {
        if (!layout.Button("Difficulties Check")) return;
        for (const auto* difficulty : AllAssets<GlobalLevelDifficultySO>()) DifficultyChecker(*difficulty);
    }
};

template <class Model>
Ids ListModels() {
    Ids ids;
    for (const Model* model : AllAssets<Model>()) ids.push_back(model->ID);
    return ids;
}

template <class Record>
Ids ListRecords(const CollectionSO<std::shared_ptr<Record>>& records) {
    Ids ids;
    for (const auto& record : records.GetItems()) ids.push_back(record->GetModel()->ID);
    return ids;
}

template <class List>
Ids ListShared() {
    return ListRecords(Shared<List>());
}

// Lists the IDs inside the only record of a shared list. Returns nothing if the player has no such record.
template <class List, auto member>
Ids ListInside() {
    const auto record = Shared<List>().GetUnique();
    return record ? ListRecords((*record).*member) : Ids();
}

struct CheckedList {
    const char* name;
    Ids (*list)();
    void (*checkWhatIsInside)() = nullptr;
};

void CheckChallengeDays() {
    const auto challenge = Shared<DailyChallengeInstanceCollection>().GetUnique();
    if (!challenge) return;
    for (const auto& day : challenge->dayInstances.GetItems()) {
        CheckDuplicates(ListRecords(day->quests), "DailyChallengeDay");
    }
}

constexpr CheckedList checkedLists[] = {
    {"Gameplay Quests", ListModels<GameplayQuestSO>},
    {"Weapons, Helmets and Tags", ListModels<GearSO>},
    {"Skills", ListModels<SkillSO>},
    {"Companions", ListModels<CompanionSO>},
    {"Characters", ListModels<CharacterUnitSO>},
    {"Funnels", ListModels<FunelUnitSO>},
    {"Mastery Perks", ListModels<PerkSO>},
    {"Researchs", ListModels<ResearchSO>},
    {"Mine Pickaxe Rewards", ListInside<MineInstanceListSO, &MineInstance::minePickaxeRewardInstanceListSO>},
    {"Mine Depth Rewards", ListInside<MineInstanceListSO, &MineInstance::mineDepthRewardInstanceListSO>},
    {"Season Pass Quests", ListInside<SeasonPassInstanceListSO, &SeasonPassInstance::QuestList>},
    {"Daily Quests", ListShared<DailyQuestInstanceListSO>},
    {"Mailbox", ListShared<MailboxClaimableInstanceListSO>},
    {"IAPs", ListShared<InAppPurchaseInstanceListSO>},
    {"DailyChallenge", ListInside<DailyChallengeInstanceCollection, &DailyChallengeInstance::dayInstances>,
     CheckChallengeDays},
};

class CheckForRepeatedIDs : public DevPage {
public:
    CheckForRepeatedIDs() : DevPage("Repeated IDs Checker") {}
    void DrawTool(DevToolLayout& layout) override {
        for (const CheckedList& list : checkedLists) {
            if (layout.Button(list.name)) Check(list);
        }
        layout.Space();
        if (layout.Button("Check Everything")) std::ranges::for_each(checkedLists, Check);
    }

private:
    static void Check(const CheckedList& list) {
        CheckDuplicates(list.list(), list.name);
        if (list.checkWhatIsInside) list.checkWhatIsInside();
    }
};

const DevComponents<CheckForMissingIDs, CheckForRepeatedIDs> pages;

}  // namespace

void DifficultyChecker(const GlobalLevelDifficultySO& difficulty) {
    const std::string name = difficulty.ID + "-" + difficulty.difficultyName;
    if (difficulty.rounds.size() == roundsPerDifficulty) {
        LogInfo(name + ": All Rounds exist :D\n");
    } else {
        LogError(name + ": Missing or exeeding rounds elements.\n");
    }
    for (std::size_t i = 0; i < difficulty.rounds.size(); ++i) {
        const std::string place = fmt::format("{}-Round {}: ", name, i + 1);
        const Ids faults = FindFaults(difficulty.rounds[i]);
        for (const std::string& fault : faults) LogError(place + fault);
        if (faults.empty()) LogInfo(place + "All good in this Round :)\n");
    }
}

void CheckDuplicates(const Ids& ids, const std::string& listName) {
    bool isAnyRepeated = false;
    for (auto id = ids.begin(); id != ids.end(); ++id) {
        const auto count = std::ranges::count(ids, *id);
        if (count == 1 || std::ranges::find(ids, *id) != id) continue;
        LogInfo(fmt::format("ID {} in {} is repeated {} times.\n", *id, listName, count));
        isAnyRepeated = true;
    }
    if (!isAnyRepeated) LogInfo("No IDs Repeated in " + listName + "\n");
}
