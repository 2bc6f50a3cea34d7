// Pages for the daily reset and the missions. They are empty unless the main screen is loaded.

#include "devtools/pages/dev_page.h"
#include "framework/saturating.h"
#include "liveops/quests/gameplay_quests_manager.h"
#include "liveops/resets/reset_action.h"
#include "liveops/resets/reset_steps.h"
#include "records/liveops/quests.h"

namespace {

class DailyResetDevAction : public PlayerPage {
public:
    DailyResetDevAction() : PlayerPage("Daily Reset") {}

private:
    void Draw(DevToolLayout& layout, PlayerGameplayDataInstance&) override {
        if (Singleton<ResetAction>::get() && layout.Button("Reset Daily Content")) DailyReset();
    }
};

class GameplayQuestDevActions : public PlayerPage {
public:
    GameplayQuestDevActions() : PlayerPage("Gameplay quest actions") {}

private:
    void Draw(DevToolLayout& layout, PlayerGameplayDataInstance&) override {
        auto* missions = Singleton<GameplayQuestsManager>::get();
        const auto quest = missions ? missions->currentGameplayQuestInstance : nullptr;
        if (!quest) return;
        if (layout.Button("Complete and claim current mission")) missions->ClaimQuest(*quest);
        if (layout.Button("Count extra on current Mission")) {
            quest->SetCurrentAmount(AddSaturating(quest->currentAmount, 1));
            missions->Refresh();
        }
    }
};

const DevComponents<DailyResetDevAction, GameplayQuestDevActions> pages;

}  // namespace
