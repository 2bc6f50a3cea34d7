// The window "Daily challenge": a bar with points and milestones, the days, and the chosen day's quests.

#include <fmt/format.h>

#include "cards/prize_window.h"
#include "engine/objects/tween.h"
#include "liveops/quests/daily_challenge_manager.h"
#include "rewards/claim_list.h"
#include "widgets/badges.h"
#include "widgets/sounds.h"
#include "widgets/timer_object.h"

namespace {

constexpr Color claimedTint = Color::Hex(0x808080);
constexpr float pointsWidth = 880;  // of the points bar, which is full once all quests are claimed

RewardFace Describe(const DailyChallengeRewardSO& milestone) {
    if (milestone.isGiftReward) return {"icons/gift", fmt::format("x{}", milestone.giftQuantity)};
    return Describe(DailyChallengeManager::ListPrizes(milestone).front(), "x");
}

ClaimFace Describe(const DailyChallengeQuestInstance& quest) {
    const DailyChallengeQuestSO& model = *quest.GetModel();
    return {.id = model.ID,
            .reward = Describe(ResourceAmount(model.reward)),
            .text = model.questDescription,
            .note = fmt::format("({}/{})", quest.currentAmount, model.targetAmount),
            .current = quest.currentAmount,
            .target = model.targetAmount,
            .state = FindClaimState(quest),
            .claimedText = "CLAIMED"};
}

// A milestone's prize, above its place on the points bar.
class DailyChallengeRewardUnit : public Component {
public:
    Button* rewardButton = nullptr;

    void Setup(const DailyChallengeRewardInstance& milestone) {
        constexpr Place tile = {Middle(112), Top(0, 116)};
        glow = &AddImage(*this, {Middle(210), Top(-47, 210)}, "summons/rays", theme::number).GetObject();
        tween::Rotate(*glow, 360, 12).SetEase(Ease::Linear).Loop();
        picture = &AddRewardPicture(*this, tile);
        picture->Show(Describe(*milestone.GetModel()));
        restingColor = picture->frame->color;
        checkImage = &AddImage(*picture, {Middle(72), Top(8, 72)}, "icons/check").GetObject();
        rewardButton = &AddBareButton(*this, "Prize", tile);
        AddBadge(*rewardButton, Badge::Alert, 36);
        mark = &AddImage(*this, {Middle(54), Bottom(0, 54)}, frames::dot, theme::well);
        AddLabel(*mark, Fill(6), std::to_string(milestone.GetModel()->targetAmount), {26, theme::text},
                 Align::Center);
        state = FindClaimState(milestone);
    }

    void RefreshUI(const DailyChallengeRewardInstance& milestone) {
        const ClaimState before = std::exchange(state, FindClaimState(milestone));
        const bool changes = state != before;
        const bool isReady = state == ClaimState::Ready, isClaimed = state == ClaimState::Claimed;
        glow->SetActive(isReady);
        rewardButton->GetObject().SetActive(isReady);
        checkImage->SetActive(isClaimed);
        picture->frame->color = isReady ? theme::buy : isClaimed ? theme::panel : restingColor;
        picture->icon->color = picture->amount->color = isClaimed ? claimedTint : Color{};
        mark->color = milestone.isCompleted ? theme::special : theme::well;
        if (changes && isReady) Swell(picture->GetObject(), 0.35f, 0.5f);
        if (changes && isClaimed) Celebrate(*milestone.GetModel());
    }

private:
    void Celebrate(const DailyChallengeRewardSO& milestone) {
        PopIn(*checkImage, 0.5f);
        if (!milestone.isGiftReward) return picture->Celebrate();
        for (const Reward& card : DailyChallengeManager::ListPrizes(milestone)) {
            FlyReward(Describe(card).icon, picture->GetObject(), milestone.giftQuantity);
        }
    }

    ClaimState state = ClaimState::Pending;
    Color restingColor;
    RewardPicture* picture = nullptr;
    Object *glow = nullptr, *checkImage = nullptr;
    Image* mark = nullptr;
};

struct DayToggleButton {
    Frame* frame;
    Object *open, *lockedObject;
};

class DailyChallengeWindow : public ISimplePanel {
    void Build() override {
        manager = Singleton<DailyChallengeManager>::get();
        Frame& panel = MakeWindow("Daily challenge", {1032, 1530}, "icons/challenge");
        darkness = Darkness::Full;
        nextDayTimer = &AddTimer(AddClockPill(panel, {Middle(450), Top(68, 54)}));
        nextDayTimer->suffix = " until next day";
        BuildMilestones(AddFrame(panel, {Stretch(26, 26), Top(138, 250)}, frames::panel, theme::card, 0.72f));
        BuildDays(AddRow(panel, {Stretch(26, 26), Top(412, 116)}, 9));
        list = &AddClaimList(panel, {Stretch(26, 26), Stretch(552, 26)});
        list->rowHeight = 180;

        list->OnPressed.Add(manager->quests, &DailyChallengeQuestsManager::ClaimUnit);
        Follow(manager->quests.OnChanged);
        Follow(manager->OnClaimedReward);
    }

    void BuildMilestones(Parent shelf) {
        const DailyChallengeInstance& challenge = GetDailyChallenge();
        completedQuestsSlider = &AddSlider(shelf, {Left(22, pointsWidth), Bottom(34, 40)}, theme::number);
        completedQuestsSlider->maximum = static_cast<float>(challenge.ListQuests().size());
        for (const auto& milestone : challenge.rewardInstances.GetItems()) {
            const float part =
                static_cast<float>(milestone->GetModel()->targetAmount) / completedQuestsSlider->maximum;
            Box& box = AddBox(shelf, {Left(pointsWidth * part - 46, 112), Stretch(34, 27)},
                              milestone->GetModel()->ID);
            auto& unit = box.GetObject().Add<DailyChallengeRewardUnit>();
            unit.Setup(*milestone);
            unit.rewardButton->OnClick.Add(
                *this, [this, index = static_cast<int>(units.size())] { manager->ClaimReward(index); });
            units.push_back(&unit);
        }
    }

    void BuildDays(Parent row) {
        for (int day = 0; day < GetDailyChallenge().dayInstances.GetCount(); ++day) {
            const std::string name = fmt::format("Day {}", day + 1);
            Button& button = AddBareButton(row, name, At(0, 0, 132, 116));
            Frame& frame = AddFrame(button, Fill(), frames::panel, theme::card, 0.6f);
            Box& open = AddBox(button, Fill());
            AddLabel(open, {Stretch(), Top(14, 32)}, "Day", {26, theme::text}, Align::Center);
            AddLabel(open, {Stretch(), Top(44, 60)}, std::to_string(day + 1), {52, theme::text},
                     Align::Center);
            Box& locked = AddBox(button, Fill());
            AddImage(locked, {Middle(50), Top(16, 50)}, "icons/lock");
            AddLabel(locked, {Stretch(), Top(70, 32)}, name, {26, theme::mutedText}, Align::Center);
            AddNamedBadge(button, DailyChallengeManager::NameDayBadge(day), 36);
            button.OnClick.Add(*this, [this, day] { ChooseDay(day); });
            dayToggles.push_back({&frame, &open.GetObject(), &locked.GetObject()});
        }
    }

    void Opened() override {
        manager->OpenFirstDay();
        nextDayTimer->SetGoalTimeAtDailyReset();
        list->Clear();
        if (shownDay >= 0) return;
        while (IsDayOpen(shownDay + 1)) ++shownDay;
    }

    static bool IsDayOpen(int day) {
        const auto record = GetDailyChallenge().dayInstances.GetItemAt(day);
        return record && record->isUnlocked;
    }

    void ChooseDay(int day) {
        if (!IsDayOpen(day)) {
            PlayLockedMenuAudio();
            return Swell(*dayToggles[day].lockedObject);
        }
        if (std::exchange(shownDay, day) != day) list->Clear();
        Refresh();
    }

    void Refresh() override {
        const DailyChallengeInstance& challenge = GetDailyChallenge();
        tween::Kill(*completedQuestsSlider);
        tween::To(*completedQuestsSlider, &Slider::value, static_cast<float>(challenge.totalQuestsCompleted),
                  0.4f);
        for (int i = 0; i < std::ssize(units); ++i)
            units[i]->RefreshUI(*challenge.rewardInstances.GetItemAt(i));
        for (int day = 0; day < std::ssize(dayToggles); ++day) {
            const auto& [frame, open, lockedObject] = dayToggles[day];
            frame->color = day == shownDay ? theme::selected : IsDayOpen(day) ? theme::quiet : theme::well;
            open->SetActive(IsDayOpen(day));
            lockedObject->SetActive(!IsDayOpen(day));
        }
        // After the last day, there is none to wait for.
        nextDayTimer->GetObject().GetParent()->SetActive(!IsDayOpen(static_cast<int>(dayToggles.size()) - 1));
        std::vector<ClaimFace> faces;
        if (const auto day = challenge.dayInstances.GetItemAt(shownDay)) {
            for (const auto& quest : day->quests.GetItems()) faces.push_back(Describe(*quest));
        }
        list->Show(faces);
    }

    DailyChallengeManager* manager = nullptr;
    int shownDay = -1;  // -1 until the window first opens; it then shows the last open day
    TimerObject* nextDayTimer = nullptr;
    Slider* completedQuestsSlider = nullptr;
    std::vector<DailyChallengeRewardUnit*> units;
    std::vector<DayToggleButton> dayToggles;
    ClaimList* list = nullptr;
};
const RegisteredWindow<DailyChallengeWindow> dailyChallengeWindow("Daily challenge");

}  // namespace
