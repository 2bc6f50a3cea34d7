// The window "Daily quests".

#include <fmt/format.h>

#include "liveops/quests/daily_quest_system_manager.h"
#include "rewards/claim_list.h"
#include "widgets/simple_panel.h"
#include "widgets/timer_object.h"

namespace {

ClaimFace Describe(const DailyQuestInstance& quest) {
    const DailyQuestSO& model = *quest.GetModel();
    return {.id = model.ID,
            .reward = Describe(ResourceAmount(quest.RewardSpecification())),
            .text = fmt::format("{} - ({}/{})", model.dailyQuestType->questDescription, quest.currentAmount,
                                model.targetAmount),
            .current = quest.currentAmount,
            .target = model.targetAmount,
            .state = FindClaimState(quest),
            .way = model.isBonusDaily ? ClaimFace::Way::Video : ClaimFace::Way::Claim,
            .claimedText = "Obtained"};
}

class DailyQuestsWindow : public ISimplePanel {
    void Build() override {
        Frame& panel = MakeWindow("Daily quests", {1032, 1520}, "icons/quest");
        resetTimer = &AddTimer(AddClockPill(panel, {Middle(430), Top(68, 54)}), "New quests in ");
        list = &AddClaimList(panel, {Stretch(26, 26), Stretch(138, 26)});

        DailyQuestSystemManager& manager = *Singleton<DailyQuestSystemManager>::get();
        list->OnPressed.Add(manager, &DailyQuestSystemManager::RequestClaim);
        Follow(manager.OnChanged);
    }

    void Opened() override {
        resetTimer->SetGoalTimeAtDailyReset();
        list->Clear();
    }

    void Refresh() override {
        std::vector<ClaimFace> faces;
        for (const auto& quest : DailyQuestSystemManager::ListQuests()) faces.push_back(Describe(*quest));
        list->Show(faces);
    }

    TimerObject* resetTimer = nullptr;
    ClaimList* list = nullptr;
};
const RegisteredWindow<DailyQuestsWindow> dailyQuestsWindow("Daily quests");

}  // namespace
