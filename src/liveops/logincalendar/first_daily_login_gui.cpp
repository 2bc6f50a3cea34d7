// The window "Login calendar": the days pop up one by one, then today's is stamped with a seal.

#include <fmt/format.h>

#include "cards/prize_window.h"
#include "engine/objects/tween.h"
#include "liveops/logincalendar/first_daily_login_manager.h"
#include "records/characters/characters.h"
#include "records/characters/gear.h"
#include "records/liveops/calendars.h"
#include "rewards/reward_pieces.h"
#include "visuals/player_ui_avatar.h"
#include "widgets/celebration.h"
#include "widgets/sounds.h"
#include "widgets/vibration_manager.h"

namespace {

constexpr int columns = 3;
constexpr Vec2 daySize = {296, 310};
constexpr float firstGrowthSeconds = 0.5f, growthStepSeconds = 0.1f, growthSeconds = 0.35f;
constexpr Color lastDayColor = Color::Hex(0x5C4BA0);

const Sound claimAudioClip("seal_stamp");

// The last day has a row to itself.
Place PlaceDay(int day, int days) {
    const float top = 84 + static_cast<float>(day / columns) * (daySize.y + 18);
    if (day == days - 1) return {Stretch(38, 38), Top(top, daySize.y + 20)};
    return {Middle(daySize.x, static_cast<float>(day % columns - 1) * (daySize.x + 16)), Top(top, daySize.y)};
}

Color FindColor(const Reward& reward) {
    if (const auto* amount = std::get_if<ResourceAmount>(&reward)) return amount->GetModel()->colorCurrency;
    const auto* copies = std::get_if<CardCopies>(&reward);
    return copies && copies->card->rarity ? copies->card->rarity->colorRarity : theme::card;
}

class DayView : public Component {
public:
    void Build(int day, Color color) {
        AddFrame(*this, Fill(), frames::panel, color, 0.72f);
        prize = &AddBox(*this, Fill(), "Prize").GetObject();
        AddFrame(*this, At(14, 14, daySize.x - 28, 52), frames::flat, Mix(color, theme::ink, 0.4f), 0.6f);
        AddLabel(*this, {Left(0, daySize.x), Top(17, 46)}, fmt::format("Day {}", day + 1), {34, theme::text},
                 Align::Center);
        claimedCurtain =
            &AddFrame(*this, Fill(5), frames::flat, theme::deepWell.WithAlpha(0.62f), 0.6f).GetObject();
        today = &AddFrame(*this, Fill(-8), frames::ring, theme::number);
        tween::To(*today, today->color, Color::Hex(0xFFF3C0), 0.5f).SetEase(Ease::InOutSine).Yoyo();
        claimSeal = &AddImage(*this, Center(150, 150), "icons/seal").GetObject();
        getRewardParticles = &AddSparkles(*this, Center(10, 10), 26, 800);
    }

    void SetVisualReward(const std::optional<DailyLoginDataReward>& reward) {
        DestroyChildren(*prize);
        const std::optional<Reward> given = reward ? reward->GetPrize() : std::nullopt;
        if (!given) return ShowItem({"", "?"}, theme::well);
        const bool isCard = std::holds_alternative<CardCopies>(*given);
        const RewardFace face = Describe(*given, isCard ? "" : "x");
        if (face.hero) return ShowHero(*face.hero);
        ShowItem(face, FindColor(*given));
        if (isCard) AddImage(*prize, {Middle(46, -44), Bottom(22, 46)}, "icons/cards");
    }

    void Grow(float delay) {
        tween::Kill(GetObject());
        GetObject().scale = {0, 0};
        tween::Scale(GetObject(), 1, growthSeconds).SetEase(Ease::InSine).SetDelay(delay);
    }

    void SetClaimed(bool isClaimed) {
        claimSeal->SetActive(isClaimed);
        claimedCurtain->SetActive(isClaimed);
    }
    void SetToday(bool isToday) { today->GetObject().SetActive(isToday); }

    void Stamp() {
        PlayOneShotUI(claimAudioClip);
        PlayRewardAudio();
        VibrationManager::Medium();
        getRewardParticles->Play();
        tween::Kill(*claimSeal);
        claimSeal->scale = {1, 1};
        tween::PunchScale(*claimSeal, {0.25f, 0.25f}, 1.5f, 10, 1).SetEase(Ease::OutCubic);
        if (!icon.empty()) FlyReward(icon, GetObject());
        if (!avatar) return;
        avatar->Cheer();
        GetObject().GetInParents<Confetti>()->Throw();
    }

private:
    void ShowItem(const RewardFace& face, Color color) {
        icon = face.icon;
        AddGlow(*prize, {Middle(270), Top(22, 270)}, color.WithAlpha(0.6f));
        AddImage(*prize, {Middle(170), Top(72, 170)}, face.icon);
        AddLabel(*prize, {Stretch(), Bottom(16, 54)}, face.amount, {46, theme::number}, Align::Center);
    }

    void ShowHero(const CharacterUnitSO& hero) {
        icon.clear();
        const Span left = Left(0, daySize.x);
        AddRaysWithin(*prize, {Right(83, 340), Middle(340)});
        avatar = AddHeroPicture(*prize, {Right(130, 260), Stretch(14, 18)});
        avatar->ShowPortrait(hero);
        AddLabel(*prize, {left, Top(80, 70)}, hero.nameCharacter, theme::title, Align::Center);
        if (!hero.rankCharacter || !hero.roleCharacter) return;
        Frame& pill = AddFrame(*prize, {Left(32, 232), Top(166, 60)}, frames::pill, theme::well, 0.6f);
        AddCaption(pill, hero.rankCharacter->nameRank, Fill(12), {30, hero.rankCharacter->colorRank});
        AddImage(*prize, {Left(114, 68), Top(238, 68)}, hero.roleCharacter->spriteRole);
    }

    std::string icon;
    Ref<PlayerUIAvatar> avatar;
    Object *prize = nullptr, *claimedCurtain = nullptr, *claimSeal = nullptr;
    Frame* today = nullptr;
    ParticleImage* getRewardParticles = nullptr;
};

class FirstDailyLoginGUI : public ISimplePanel {
    void Build() override {
        manager = Singleton<FirstDailyLoginManager>::get();
        const WindowParts window = MakeWindowParts("Daily login", {1000, 1180}, "icons/calendar");
        darkness = Darkness::Strong;
        window.close.GetObject().SetActive(false);
        CloseOn(AddActionButton(window.panel, "OK", {Middle(490), Bottom(-56, 130)}, theme::buy, "OK"));

        const int count = manager->GetCalendar().rewardsAmount;
        for (int day = 0; day < count; ++day) {
            // An empty slot, until the day pops up in it.
            AddFrame(window.panel, PlaceDay(day, count), frames::panel, theme::well, 0.72f);
            Box& box = AddBox(window.panel, PlaceDay(day, count), fmt::format("Day {}", day + 1));
            days.push_back(&box.GetObject().Add<DayView>());
            days.back()->Build(day, day == count - 1 ? lastDayColor : theme::card);
        }
        GetObject().Add<Confetti>();
        ShowRewards();

        manager->OnRewardsReceived.Add(*this, [this] {
            ShowRewards();
            if (IsOpen()) manager->ClaimWhileHeWatches();
        });
        manager->OnDayPaid.Add(*this, [this](int day) {
            Refresh();
            if (IsOpen()) days[day]->Stamp();
        });
    }

    void ShowRewards() {
        for (std::size_t day = 0; day < days.size(); ++day) {
            days[day]->SetVisualReward(day < manager->rewards.size() ? manager->rewards[day] : std::nullopt);
        }
    }

    void Opened() override {
        for (ISimplePanel* other : ListOpenWindows()) {
            if (other != this) other->Hide();
        }
        float delay = firstGrowthSeconds;
        for (DayView* day : days) day->Grow(std::exchange(delay, delay + growthStepSeconds));
        manager->ClaimWhileHeWatches();
    }

    void Refresh() override {
        const DailyLoginDataInstance& calendar = manager->GetCalendar();
        const int today = calendar.rewardsClaimed - (calendar.TodayCanClaim ? 0 : 1);
        for (int day = 0; day < std::ssize(days); ++day) {
            days[day]->SetClaimed(day < manager->CountSealedDays());
            days[day]->SetToday(day == today);
        }
    }

    FirstDailyLoginManager* manager = nullptr;
    std::vector<DayView*> days;
};
const RegisteredWindow<FirstDailyLoginGUI> loginCalendarWindow("Login calendar");

}  // namespace
