// The window "Wheel": the daily wheel and the VIP wheel, each on its own tab.

#include <fmt/format.h>

#include "ads/ads_manager.h"
#include "cards/prize_window.h"
#include "engine/objects/tween.h"
#include "liveops/roulette/prize_wheel.h"
#include "records/liveops/vip.h"
#include "records/player/player.h"
#include "widgets/badges.h"
#include "widgets/celebration.h"
#include "widgets/choice_bar.h"
#include "widgets/page_tabs.h"
#include "widgets/timer_object.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr const char* vipCondition = "Unlock at <color=#BF9D27>VIP Level 3 </color>";

bool IsLocked(Roulette wheel) { return wheel == Roulette::Vip && !GetVipLevel().HasVipRoulette(); }

struct ButtonFace {
    Color color;
    std::string caption;
};
ButtonFace DescribeOffer(Roulette wheel) {
    switch (RouletteManager::GetOffer(wheel)) {
        case SpinOffer::Free:
            return {theme::buy, wheel == Roulette::Daily ? "FREE SPIN" : "SPIN"};
        case SpinOffer::Video:
            if (HasNoAds()) return {theme::buy, "SPIN"};
            return {theme::special, "<size=88><sprite=icons/video></size> SPIN"};
        case SpinOffer::Resting:
            return {theme::disabled, "<size=60><sprite=icons/clock></size> " +
                                         FormatCountdown(GetPlayerData()->timeTillNextRoulette -
                                                         TarselDateTimeParser::DateTimeUtcNow())};
        case SpinOffer::None:
            break;
    }
    return {theme::disabled,
            IsLocked(wheel) ? "<size=60><sprite=icons/lock></size> VIP LEVEL 3" : "BACK TOMORROW"};
}

class RouletteWindow : public ISimplePanel {
    void Build() override {
        manager = Singleton<RouletteManager>::get();
        const WindowParts window = MakeWindowParts("Daily wheel", {1020, 1500}, "icons/wheel");
        darkness = Darkness::Strong;
        title = &window.title;
        closeButton = &window.close;

        const Place wheelPlace = {Middle(PrizeWheel::size), Top(250, PrizeWheel::size)};
        Image& glow = AddImage(window.panel, {Middle(1000), Top(200, 1000)}, "summons/glow", theme::selected);
        glow.GetObject().scale = {1.08f, 1.08f};
        wheel = &AddBox(window.panel, wheelPlace, "Disc").GetObject().Add<PrizeWheel>();
        BuildTabs(window.panel);
        remainingCountText =
            &AddParagraph(window.panel, {Stretch(), Bottom(240, 56)}, "", {34, theme::softText});
        remainingCountText->GetObject().name = "Remaining";
        spinButton = &AddButton(window.panel, "Spin", {Stretch(56, 56), Bottom(48, 176)}, theme::buy);
        AddGlint(*spinButton);
        spinCaption = &AddLabel(*spinButton, {Stretch(), Stretch(10, 24)}, "", theme::title, Align::Center);
        spinBadge = &AddBadge(*spinButton, Badge::Alert, 50);
        confetti = &GetObject().Add<Confetti>();

        spinButton->OnClick.Add(*this, &RouletteWindow::Spin);
        manager->OnSpinStarted.Add(*this, &RouletteWindow::SpinTo);
        manager->OnSpinStopped.Add(*this, &RouletteWindow::Celebrate);
        manager->OnChanged.Add(*this, [this] {
            if (IsOpen()) Refresh();
        });
    }

    void BuildTabs(Parent panel) {
        tabs = &AddChoiceBar(panel, {Stretch(22, 22), Top(74, 96)});
        tabs->GetObject().Add<Group>();
        Button& daily = tabs->AddChoice("Daily", "icons/wheel");
        AddNamedBadge(daily, "Wheel/Daily", 40);
        AddNamedBadge(daily, "Daily wheel video", 40, Badge::Video);
        AddNamedBadge(tabs->AddChoice("VIP", "icons/vip"), "Wheel/VIP", 40);
        tabs->OnChosen.Add(*this, [this](int) {
            wheel->Show(GetChosen());
            Swell(wheel->GetObject(), 0.05f);
            Refresh();
        });
    }

    void Opened() override {
        tabs->Choose(static_cast<int>(manager->GetSpinning().value_or(Roulette::Daily)));
        wheel->Show(GetChosen());
    }

    void Refresh() override {
        const Roulette chosen = GetChosen();
        const ButtonFace face = DescribeOffer(chosen);
        const bool isSpinning = manager->GetSpinning().has_value();
        title->text = chosen == Roulette::Daily ? "Daily wheel" : "VIP wheel";
        remainingCountText->text =
            IsLocked(chosen) ? vipCondition
                             : fmt::format("(Remaining count: {})", manager->CountSpinsLeft(chosen));
        spinButton->GetObject().Get<Frame>()->color = isSpinning ? theme::disabled : face.color;
        spinCaption->text = face.caption;
        spinBadge->SetActive(!isSpinning && manager->GetOffer(chosen) == SpinOffer::Free);
        spinButton->interactable = closeButton->interactable = !isSpinning;
        tabs->GetObject().Get<Group>()->interactable = !isSpinning;
    }

    void Spin() {
        if (IsLocked(GetChosen()) && manager->GetOffer(GetChosen()) == SpinOffer::None)
            return ShowNotice(vipCondition);
        manager->RequestSpin(GetChosen());
    }

    // Shows the wheel that is spinning: if a video's reward was late, the player may be on the other tab.
    void SpinTo(int slot) {
        tabs->Choose(static_cast<int>(*manager->GetSpinning()));
        wheel->SpinTo(slot);
    }

    void Celebrate(int slot) {
        if (!IsOpen()) return;
        wheel->HighlightSlot(slot);
        confetti->Throw();
    }

    Roulette GetChosen() const { return static_cast<Roulette>(tabs->chosen); }

    RouletteManager* manager = nullptr;
    ChoiceBar* tabs = nullptr;
    PrizeWheel* wheel = nullptr;
    Label *title = nullptr, *remainingCountText = nullptr, *spinCaption = nullptr;
    Button *spinButton = nullptr, *closeButton = nullptr;
    Object* spinBadge = nullptr;
    Confetti* confetti = nullptr;
};
const RegisteredWindow<RouletteWindow> rouletteWindow("Wheel");

// The small wheel on the main screen's button turns while a spin is available.
class RouletteIcon : public Component {
    void Wake() override {
        Object& icon = AddImage(*this, Fill(8), "icons/wheel").GetObject();
        turning = tween::Rotate(icon, 360, 3).SetEase(Ease::Linear).Loop();
    }
    void Start() override {
        Singleton<RouletteManager>::get()->OnChanged.Add(*this, &RouletteIcon::Follow);
        Follow();
    }
    void Follow() { IsBadgeOn("Wheel") || IsBadgeOn("Wheel video") ? turning.Resume() : turning.Pause(); }

    Tween turning;
};
const RegisteredPrefab rouletteIcon("roulette_icon", FurnishWith<RouletteIcon>);

}  // namespace
