#include "stats/show_total_power_action.h"

#include "engine/interface/build.h"
#include "engine/interface/particle_image.h"
#include "engine/interface/screens.h"
#include "engine/objects/tween.h"
#include "records/player/player.h"
#include "records/stats/statistics.h"
#include "stats/total_power.h"
#include "widgets/canvas_order.h"
#include "widgets/simple_panel.h"

namespace {

constexpr float openingSeconds = 1.5f;
constexpr float secondsToNotice = 0.25f;
constexpr float secondsAfterHold = 0.5f;  // while a button is held, only the last result is shown
constexpr float appearSeconds = 0.1f, punchSeconds = 0.15f, staySeconds = 0.5f, fadeSeconds = 0.3f;
constexpr float smallestChange = 0.1f;  // a smaller change is not written out, and the panel fades sooner

// The panel appears where it covers the least: over the name of the stage or screen, or in the strip below a
// window.
constexpr Place overTheName = {Middle(560), Top(-12, 104)}, belowAWindow = {Middle(560), Bottom(-12, 104)};
constexpr float size = 0.72f;  // small enough to keep the boss's timer visible
constexpr Color gainColor = Color::Hex(0x3E7A4A), lossColor = Color::Hex(0x5A3050);

class ShowTotalPowerAction : public Component {
public:
    void Wake() override {
        panel = &AddFrame(*this, overTheName, frames::panel, gainColor, 0.8f);
        panel->GetObject().Get<Box>()->zoom = size;
        group = &panel->GetObject().Add<Group>();
        group->blocksTouches = false;
        group->alpha = 0;
        glowParticles = &AddBox(*panel, Center(10, 10)).GetObject().Add<ParticleImage>();
        glowParticles->picture = "icons/star";
        glowParticles->size = {34, 34};
        glowParticles->burst = 8;
        glowParticles->seconds = 0.5f;
        glowParticles->speed = 420;
        numbersPanel = &AddBox(*panel, Fill(), "Numbers").GetObject();
        AddImage(*numbersPanel, {Left(24, 72), Middle(72)}, "icons/swords");
        totalPowerText =
            &AddLabel(*numbersPanel, {Left(104, 216), Stretch()}, "", {54, theme::number}, Align::Center);
        arrow = &AddImage(*numbersPanel, {Left(330, 52), Middle(52)}, "");
        totalPowerImproveText =
            &AddLabel(*numbersPanel, {Stretch(390, 18), Stretch()}, "", {38, theme::text});
        glowImage = &AddFrame(*panel, Fill(), frames::flat, theme::text.WithAlpha(0), 0.8f);
        panel->GetObject().SetActive(false);
    }

    void Start() override {
        OnRecalculateTotalPower().Add(*this, &ShowTotalPowerAction::ShowTotalPowerSequence);
        GetPlayerData()->totalPowerPlayer = CalculateShownPower();
        StartRoutine(StartDisabledSequence());
    }

private:
    Routine StartDisabledSequence() {
        co_await Seconds(openingSeconds);
        canShow = true;
    }

    void ShowTotalPowerSequence() {
        if (!canShow || CalculateShownPower().CompareTo(GetPlayerData()->totalPowerPlayer) == 0) return;
        const bool isBuyingOn = showing.IsRunning();
        showing.Stop();
        showing = StartRoutine(ShowChange(isBuyingOn ? secondsAfterHold : secondsToNotice));
    }

    Routine ShowChange(float delay) {
        Fade(0, appearSeconds);
        co_await Seconds(delay);
        while (IsScreenOpen("Results")) co_await Frames(1);  // do not cover the cards that are being dealt
        const IdleNumber power = CalculateShownPower(), former = GetPlayerData()->totalPowerPlayer;
        if (power.CompareTo(former) != 0) {  // equal if power was lost and regained
            const bool isWorthReading = Write(power, former);
            panel->GetObject().Get<Box>()->SetPlace(IsFramedWindowOpen() ? belowAWindow : overTheName);
            panel->GetObject().SetActive(true);
            Fade(1, appearSeconds);
            co_await Seconds(appearSeconds);
            GetPlayerData()->totalPowerPlayer = power;
            Flash();
            co_await Seconds(punchSeconds + (isWorthReading ? staySeconds : 0));
            Fade(0, fadeSeconds);
            co_await Seconds(fadeSeconds);
        }
        panel->GetObject().SetActive(false);
    }

    // Returns whether the change is large enough to be shown.
    bool Write(IdleNumber power, IdleNumber former) {
        const bool isGain = power > former;
        const IdleNumber change = isGain ? power - former : former - power;
        const bool isSmall = change.exponent == 0 && change.value <= smallestChange;
        panel->color = isGain ? gainColor : lossColor;
        totalPowerText->text = power.ToString();
        arrow->picture = isGain ? "icons/arrow" : "icons/arrow_down";
        totalPowerImproveText->text = isSmall ? "" : change.ToString();
        totalPowerImproveText->color = isGain ? theme::betterNumber : theme::cannotPay;
        return !isSmall;
    }

    void Fade(float alpha, float seconds) {
        tween::Kill(*group);
        tween::To(*group, &Group::alpha, alpha, seconds);
    }

    void Flash() {
        tween::PunchScale(*numbersPanel, {0.5f, 0.5f}, punchSeconds);
        tween::To(*glowImage, glowImage->color, theme::text.WithAlpha(0.5f), punchSeconds).Yoyo(2);
        glowParticles->Play();
    }

    bool canShow = false;  // false while the scene opens: changes at that time are not news
    RoutineHandle showing;
    Frame *panel = nullptr, *glowImage = nullptr;
    Group* group = nullptr;
    Object* numbersPanel = nullptr;
    Label *totalPowerText = nullptr, *totalPowerImproveText = nullptr;
    Image* arrow = nullptr;
    ParticleImage* glowParticles = nullptr;
};

}  // namespace

void BuildTotalPowerPopup() {
    CreateCanvas("Power popup", canvas_order::powerPopup,
                 [](Object& canvas) { canvas.Add<ShowTotalPowerAction>(); });
}
