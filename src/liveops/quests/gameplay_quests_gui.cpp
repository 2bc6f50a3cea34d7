// The bar below the fight: the current mission, its progress and its reward.

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/objects/tween.h"
#include "liveops/quests/gameplay_quests_manager.h"
#include "records/liveops/quest_types.h"
#include "rewards/reward_pieces.h"
#include "widgets/celebration.h"
#include "widgets/main_screen_places.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

constexpr Place barPlace = {Stretch(12, 12), Top(714, 86)};
constexpr int iconsOfThePress = 5, mostIconsOfABigNumber = 10;
constexpr float slideDistance = 60, slideSeconds = 0.3f;
constexpr float glowSeconds = 0.6f;

const Sound completedSound("mission_done");

int CountIcons(const ResourceAmount& reward) {
    if (reward.GetModel()->resourceType == ResourceDataType::isInteger) return reward.amountInteger;
    return std::clamp(static_cast<int>(std::lrint(reward.amountIdleNumber.value)), 1, mostIconsOfABigNumber);
}

// Returns whether the window is a page whose folder tabs are in the bar's place.
bool CoversTheBar(const ISimplePanel* window) {
    const Span down = window->_uiView->GetObject().Get<Box>()->GetPlace().down;
    return down.beginPart == 0 && down.begin == folderTabsTop;
}

class GameplayQuestsGUI : public Component {
public:
    void Wake() override {
        Button& claimButton = AddBareButton(*this, "Claim", barPlace);
        claimButton.pressAnimation = false;
        bar = &claimButton.GetObject();
        view = &bar->Add<ViewContainer>(ViewContainer::State::Visible, ViewContainer::Style::Fade);
        AddFrame(*bar, Fill(), frames::panel, theme::panel, 0.72f);
        glow = &AddFrame(*bar, Fill(-3), frames::ring, theme::buy, 0.72f);
        clipboard = &AddImage(*bar, {Left(16, 64), Middle(64)}, "icons/quest").GetObject();

        words = &AddBox(*bar, {Stretch(98, 250), Stretch()}, "Words");
        questName = &AddLabel(*words, {Stretch(), Top(12, 30)}, "", {25, theme::number});
        questDescription = &AddLabel(*words, {Stretch(), Top(41, 36)}, "", {31, theme::text});

        claimButtonSprite =
            &AddFrame(*bar, {Right(12, 222), Middle(70)}, frames::button, theme::disabled, 0.6f);
        currencyIcon = &AddImage(*claimButtonSprite, {Left(26, 52), Middle(52, -3)}, "");
        questReward =
            &AddLabel(*claimButtonSprite, {Stretch(80, 18), Stretch(0, 6)}, "", theme::name, Align::Center);
        questReward->GetObject().name = "Reward";
        completedAlarm = &AddBadge(*claimButtonSprite, Badge::Alert, 40);

        tween::To(*glow, glow->color, theme::buy.WithAlpha(0.2f), glowSeconds)
            .SetEase(Ease::InOutSine)
            .Yoyo();
        claimButton.OnClick.Add(*this, &GameplayQuestsGUI::Press);
    }

    void Start() override {
        manager = Singleton<GameplayQuestsManager>::get();
        if (!manager || !manager->currentGameplayQuestInstance) return view->InstantHide();
        manager->OnRefreshed.Add(*this, &GameplayQuestsGUI::Refresh);
        manager->OnRewardPaid.Add(*this, &GameplayQuestsGUI::ShowClaim);
        OnScreensChanged().Add(*this, &GameplayQuestsGUI::MakeRoom);
        isCompleted = manager->currentGameplayQuestInstance->IsCompleted;
        Refresh();
    }

private:
    void Refresh() {
        const GameplayQuestInstance& quest = *manager->currentGameplayQuestInstance;
        const GameplayQuestTypeSO& type = *quest.GameplayQuestType();
        const ResourceAmount reward(quest.RewardSpecification());
        questName->text = quest.IsCompleted ? "Claim rewards" : fmt::format("Quest {}", quest.questIndex);
        questDescription->text =
            fmt::format("{} <color=#C9D2FF>{}</color>", type.questDescription, type.DescribeProgress(quest));
        currencyIcon->picture = reward.GetModel()->resourceIcon;
        questReward->text = reward.ToString();
        claimButtonSprite->color = quest.IsCompleted ? theme::buy : theme::disabled;
        completedAlarm->SetActive(quest.IsCompleted && GameplayQuestsManager::IsSwitchedOn());
        glow->GetObject().SetActive(quest.IsCompleted);
        if (quest.IsCompleted && !isCompleted) Celebrate();
        isCompleted = quest.IsCompleted;
    }

    void Celebrate() {
        PlayOneShotUI(completedSound);
        Punch(claimButtonSprite->GetObject(), 0.18f, 0.4f, 2, 0.5f);
        Punch(*clipboard, 0.35f, 0.4f, 2, 0.5f);
    }

    void Press() {
        if (!manager || !isCompleted) return;
        PlayRewardAudio();
        Punch(*bar, -0.075f, 0.15f, 2, 0.5f);
        FlyReward(currencyIcon->picture, claimButtonSprite->GetObject(), iconsOfThePress);
        manager->TryClaimCurrentQuest();
    }

    // Lets the reward's icons fly, and the next mission's text slide in.
    void ShowClaim(const ResourceAmount& reward) {
        FlyReward(reward.GetModel()->resourceIcon, currencyIcon->GetObject(), CountIcons(reward));
        tween::Kill(*words);
        words->alpha = 0;
        words->scroll.x = -slideDistance;
        tween::To(*words, &Box::alpha, 1.0f, slideSeconds);
        tween::To(*words, words->scroll.x, 0.0f, slideSeconds).SetEase(Ease::OutBack);
    }

    void MakeRoom() {
        if (IsMissionBarCovered()) return view->Hide();
        view->Show();
    }

    Ref<GameplayQuestsManager> manager;
    bool isCompleted = false;  // as the bar shows it

    Object* bar = nullptr;
    ViewContainer* view = nullptr;
    Frame* glow = nullptr;
    Object* clipboard = nullptr;
    Box* words = nullptr;
    Label* questName = nullptr;
    Label* questDescription = nullptr;
    Frame* claimButtonSprite = nullptr;
    Image* currencyIcon = nullptr;
    Label* questReward = nullptr;
    Object* completedAlarm = nullptr;
};

const RegisteredScreen missionBar(
    "Mission", [](Object& screen) { screen.Add<GameplayQuestsGUI>(); }, canvas_order::fightDisplays);

}  // namespace

bool IsMissionBarCovered() { return std::ranges::any_of(ListOpenWindows(), CoversTheBar); }
