#include "specialops/run/run_end_windows.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "ads/ads_manager.h"
#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "engine/objects/tween.h"
#include "records/player/resource_kinds.h"
#include "specialops/run/horde_manager.h"
#include "specialops/special_ops_pieces.h"
#include "specialops/special_ops_settings.h"
#include "widgets/celebration.h"
#include "widgets/pieces.h"
#include "widgets/sign_buttons.h"
#include "widgets/sounds.h"
#include "widgets/vibration_manager.h"

namespace {

constexpr float fallFadeSeconds = 0.5f, winFadeSeconds = 0.3f;
constexpr float starSeconds = 0.32f, tileSeconds = 0.12f;

const Sound starSound("run_star"), tileSound("pop");

// The dialog ignores touches until it is fully visible, because a thumb may have been on its way to the
// joystick.
DialogParts AddFadingDialog(Parent parent, const std::string& title, Vec2 size, Color ribbon,
                            float fadeSeconds) {
    const DialogParts dialog = AddDialog(parent, title, size, ribbon);
    dialog.cover.showSeconds = fadeSeconds;
    dialog.cover.InstantHide();
    dialog.cover.Show();
    Group& touches = dialog.cover.GetObject().Add<Group>();
    touches.interactable = false;
    dialog.cover.OnVisible.Add(touches, [&touches] { touches.interactable = true; });
    return dialog;
}

Object& AddHalo(Parent parent, float top, const std::string& icon) {
    Frame& outer = AddFrame(parent, {Middle(350), Top(top, 350)}, frames::disc, Color{}.WithAlpha(0.07f));
    AddFrame(outer, Fill(36), frames::disc, Color{}.WithAlpha(0.08f));
    return AddImage(outer, Fill(30), icon).GetObject();
}

void ZoomFrom(Object& object, float fromScale) {
    object.Get<Box>()->alpha = 1;
    SpringFrom(object, fromScale);
}

// --- The revive ---

class ReviveWindow : public Component {
public:
    ReviveWindow(HordeManager& run, std::string title) : run(run), title(std::move(title)) {}

    void Wake() override {
        const DialogParts dialog = AddFadingDialog(*this, title, {900, 990}, theme::danger, fallFadeSeconds);
        cover = &dialog.cover;
        Frame& panel = dialog.panel;
        tween::Scale(AddHalo(panel, 92, "icons/revive"), 1.07f, 0.45f).SetEase(Ease::InOutSine).Yoyo();
        AddLabel(panel, {Stretch(), Top(458, 64)}, "Fight on?", {50, theme::text}, Align::Center);
        AddCount(panel, At(86, 546, 250, 72), "icons/heart", "Life").text =
            fmt::format("+{}", HordeManager::reviveLife);
        AddCount(panel, At(384, 546, 430, 72), "icons/plane", "Bombs").text = "Bomb them all";

        Button& revive = AddActionButton(panel, "Revive", {Stretch(52, 52), Top(660, 146)}, theme::special,
                                         "Revive", HasNoAds() ? "" : "icons/video");
        Frame& clock = AddFrame(revive, {Right(8, 150), Top(-26, 62)}, frames::pill, theme::deepWell, 0.72f);
        seconds = &AddLabel(clock, Fill(), "", theme::amount, Align::Center);
        giveUp = &AddActionButton(panel, "Give up", {Middle(360), Top(846, 108)}, theme::disabled, "Give up")
                      .GetObject();
        giveUp->SetActive(false);

        revive.OnClick.Add(run, &HordeManager::AskForRevive);
        giveUp->Get<Button>()->OnClick.Add(run, &HordeManager::GameOver);
        cover->OnHidden.Add(*this, [this] { Destroy(GetObject()); });
    }

    void Update() override {
        if (run.GetState() != HordeManager::State::Dying) return cover->Hide();
        const float left = run.GetSecondsToRevive();
        seconds->GetObject().GetParent()->SetActive(left > 0 && run.CanGiveUp());
        ShowCount(*seconds, fmt::format("<sprite=icons/clock> {:.0f}", std::ceil(left)));
        if (!run.CanGiveUp() || giveUp->IsActiveItself()) return;
        giveUp->SetActive(true);
        ZoomFrom(*giveUp, 0);
    }

private:
    HordeManager& run;
    std::string title;
    ViewContainer* cover = nullptr;
    Label* seconds = nullptr;
    Object* giveUp = nullptr;
};

// --- The win ---

class RewardWindow : public Component {
public:
    explicit RewardWindow(HordeLevelRewardsManager::Result result) : result(std::move(result)) {}

    void Wake() override {
        const DialogParts dialog =
            AddFadingDialog(*this, "Victory!", {960, 1060}, theme::special, winFadeSeconds);
        Frame& panel = dialog.panel;
        Box& stage = AddBox(panel, {Stretch(10, 10), Top(56, 400)});
        AddRaysWithin(
            AddFrame(stage, {Stretch(26, 26), Stretch(16, -4)}, frames::panel, theme::selected, 0.72f),
            Center(480, 480));
        AddStars(stage);
        AddLabel(panel, {Stretch(30, 30), Top(386, 60)}, NameLevel(GetChosenZone(), GetChosenLevel()),
                 {48, theme::text}, Align::Center);
        AddPayments(panel);
        AddWaysOut(panel);
        confetti = &AddConfetti(*this);
    }
    void Start() override { StartRoutine(Present()); }

private:
    void AddStars(Box& stage) {
        constexpr Place places[] = {{Middle(210, -240), Top(100, 210)},
                                    {Middle(260), Top(24, 260)},
                                    {Middle(210, 240), Top(100, 210)}};
        for (int i = 0; i < starsOfLevel; ++i) {
            Image& socket = AddImage(stage, places[i], "icons/star_off");
            socket.GetObject().angle = 14.0f * static_cast<float>(i - 1);
            if (i < std::max(result.starsUserHad, result.starsUserGot))
                stars.push_back(&Veil(AddImage(socket, Fill(), "icons/star")));
        }
    }

    void AddPayments(Frame& panel) {
        Arrange& row = AddRow(panel, {Stretch(), Top(484, 250)});
        for (std::size_t i = 0; i < result.payments.size(); ++i) {
            const ResourceAmount& payment = result.payments[i];
            std::string reason;
            for (std::size_t star = 0; star <= i; ++star) reason += "<sprite=icons/star>";
            Frame& tile = AddFrame(row, At(0, 0, 210, 250), frames::panel, theme::card);
            AddLabel(tile, {Stretch(10, 10), Top(16, 44)},
                     i + 1 == result.payments.size() ? "Every win" : reason, theme::detail, Align::Center);
            AddImage(tile, {Middle(116), Top(62, 116)}, payment.GetModel()->resourceIcon);
            AddLabel(tile, {Stretch(12, 12), Bottom(16, 52)}, payment.ToString(), {44, theme::number},
                     Align::Center);
            tiles.push_back(&Veil(tile));
        }
        Label& people =
            AddCount(panel, {Middle(560), Top(766, 76)}, kinds::population->resourceIcon, "Rescued");
        people.text = fmt::format("People rescued: <color=#FFD23C>{}</color>", result.humansSaved);
        tiles.push_back(&Veil(*people.GetObject().GetParent()));
    }

    void AddWaysOut(Frame& panel) {
        auto& rewards = *Singleton<HordeLevelRewardsManager>::get();
        AddActionButton(panel, "Continue", {Stretch(150, 150), Bottom(44, 136)}, theme::buy, "Continue")
            .OnClick.Add(rewards, &HordeLevelRewardsManager::Continue);
        Button& close = AddCrossButton(panel, "Close", {Right(-20, 92), Top(-30, 92)});
        close.OnClick.Add(rewards, &HordeLevelRewardsManager::Leave);
    }

    static Object& Veil(Parent part) {
        part.object.Get<Box>()->alpha = 0;
        return part.object;
    }

    Routine Present() {
        for (Object* star : stars) {
            co_await Seconds(starSeconds);
            ZoomFrom(*star, 2.4f);
            PlayOneShotUI(starSound);
            VibrationManager::Medium();
        }
        confetti->Throw();
        for (Object* tile : tiles) {
            co_await Seconds(tileSeconds);
            ZoomFrom(*tile, 0);
            PlayOneShotUI(tileSound);
        }
    }

    HordeLevelRewardsManager::Result result;
    std::vector<Object*> stars, tiles;
    Confetti* confetti = nullptr;
};

}  // namespace

void AddReviveWindow(Parent parent, HordeManager& run, const std::string& title) {
    AddBox(parent, Fill(), "Revive offer").GetObject().Add<ReviveWindow>(run, title);
}

void AddLoseWindow(Parent parent, HordeManager& run) {
    Frame& panel = AddFadingDialog(AddBox(parent, Fill(), "Lost"), "Level failed", {900, 900}, theme::danger,
                                   fallFadeSeconds)
                       .panel;
    AddHalo(panel, 92, "icons/skull");
    AddLabel(panel, {Stretch(30, 30), Top(458, 64)}, NameLevel(GetChosenZone(), GetChosenLevel()),
             {50, theme::text}, Align::Center);
    AddParagraph(panel, {Stretch(70, 70), Top(536, 140)},
                 IsLandingUnlocked() ? "Your hero's level, and every weapon, skill and companion that you "
                                       "own, make the squad stronger."
                                     : "Keep moving, and pick up the gems: they pay for the cards that make "
                                       "you stronger.",
                 theme::detail);
    AddActionButton(panel, "Continue", {Stretch(150, 150), Bottom(44, 136)}, theme::action, "Continue")
        .OnClick.Add(run, &HordeManager::RunAway);
}

void AddRewardWindow(Parent parent, const HordeLevelRewardsManager::Result& result) {
    AddBox(parent, Fill(), "Won").GetObject().Add<RewardWindow>(result);
}
