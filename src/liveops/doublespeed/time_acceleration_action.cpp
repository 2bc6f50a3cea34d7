// The "x2" button at the right edge of the fight.

#include <fmt/format.h>

#include <utility>

#include "ads/ads_manager.h"
#include "liveops/doublespeed/time_acceleration_manager.h"
#include "records/liveops/double_speed.h"
#include "records/shared.h"
#include "widgets/celebration.h"
#include "widgets/page_tabs.h"
#include "widgets/sounds.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr float refreshSeconds = 0.1f;

const Sound speedUpSound("speed_up");

enum class State { Locked, Video, Free, Running, ForGood, Tomorrow };

struct Look {
    Color color;
    const char* mark;  // an icon at the button's lower edge
    Span markAcross;
};
constexpr Look looks[] = {
    {theme::panel, "icons/lock", Middle(44)},        // Locked
    {theme::special, "icons/video", Left(-14, 44)},  // Video
    {theme::buy, "", {}},                            // Free
    {theme::action, "", {}},                         // Running
    {theme::action, "icons/infinity", Middle(44)},   // ForGood
    {theme::disabled, "", {}},                       // Tomorrow
};

State FindState() {
    const auto& speed = Shared<TimeAccelerationInstance>();
    if (speed.timeAccelerating) return speed.permanentAcceleration ? State::ForGood : State::Running;
    if (!TimeAccelerationManager::GetLock().IsOpen()) return State::Locked;
    if (TimeAccelerationManager::IsLessonOfferingIt()) return State::Free;
    return speed.remainingUses <= 0 ? State::Tomorrow : HasNoAds() ? State::Free : State::Video;
}

std::string WriteCountdown() {
    const int seconds = TimeAccelerationManager::GetSecondsLeft();
    return seconds >= 60 ? fmt::format("{}m", seconds / 60) : fmt::format("{}s", seconds);
}

class TimeAccelerationAction : public Component {
public:
    void Wake() override {
        frame = &AddFrame(*this, Fill(), frames::button, theme::special, 0.72f);
        const std::string factor = fmt::format("x{}", Shared<TimeAccelerationModelSO>().newTimeScaleValue);
        timeScaleButtonText = &AddLabel(*this, Fill(), factor, theme::name, Align::Center);
        countdownText =
            &AddLabel(*this, {Stretch(6, 6), Top(44, 28)}, "", {24, theme::number}, Align::Center);
        mark = &AddImage(*this, Fill(), "");
        GetObject().GetInParents<Button>()->OnClick.Add(*this, &TimeAccelerationAction::Press);
    }

    void Enabled() override {
        state = FindState();
        StartRoutine(StartCountdown());
    }

private:
    Routine StartCountdown() {
        for (;;) {
            ChangeActiveButton();
            co_await Seconds(refreshSeconds);
        }
    }

    void ChangeActiveButton() {
        const State before = std::exchange(state, FindState());
        const Look& look = looks[static_cast<int>(state)];
        frame->color = look.color;
        mark->picture = look.mark;
        mark->GetObject().Get<Box>()->SetPlace({look.markAcross, Bottom(-12, 44)});
        countdownText->text = state == State::Running ? WriteCountdown() : state == State::Free ? "FREE" : "";
        timeScaleButtonText->color = state == State::Locked ? theme::mutedText : theme::text;
        const float lift = countdownText->text.empty() ? -5 : -15;
        timeScaleButtonText->GetObject().Get<Box>()->SetPlace({Stretch(), Middle(44, lift)});

        if (state == before) return;
        if (state == State::Running || state == State::ForGood) PlayOneShotUI(speedUpSound);
        Punch(GetObject(), 0.3f, 0.4f, 3, 0.5f);
    }

    void Press() {
        const State now = FindState();
        if (now == State::Locked) return ShowNotice(TimeAccelerationManager::GetLock().Explain());
        if (now == State::Tomorrow) return ShowNotice("Uses ended. Come back tomorrow for more!");
        if (auto* manager = Singleton<TimeAccelerationManager>::get()) manager->RequestUse();
    }

    State state = State::Video;
    Frame* frame = nullptr;
    Label* timeScaleButtonText = nullptr;
    Label* countdownText = nullptr;
    Image* mark = nullptr;
};

const RegisteredPrefab doubleSpeedButton("double_speed_button", FurnishWith<TimeAccelerationAction>);

}  // namespace
