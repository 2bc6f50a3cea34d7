#include "specialops/run/horde_hud.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/interface/joystick.h"
#include "engine/objects/tween.h"
#include "specialops/decisions/decision_manager.h"
#include "specialops/decisions/decision_screen.h"
#include "specialops/run/edge_pointers.h"
#include "specialops/run/horde_level_rewards_manager.h"
#include "specialops/run/run_end_windows.h"
#include "specialops/special_ops_settings.h"
#include "widgets/celebration.h"
#include "widgets/pieces.h"

namespace {

using State = HordeManager::State;

constexpr float panelHeight = 216, stickSize = 290;
constexpr float flashSeconds = 0.175f, flashAlpha = 0.85f;
constexpr float starSeconds = 0.7f, stickFadeSeconds = 0.15f;
constexpr float bannerSeconds = 1.5f, bannerSlideSeconds = 0.3f, bannerFadeSeconds = 0.15f;
constexpr float lifeEasing = 12;  // speed of the life bar, as a multiple of the remaining change
constexpr float lowLife = 0.35f;

// Drawn as a frame, not as a stretched picture: the empty middle costs nothing, and the edge is equally wide
// on every screen.
class RedEdge : public Drawable {
public:
    void Draw(Painter& painter, Rect area) override {
        constexpr float corner = 48, scale = 4;
        painter.DrawFrame(FindPicture("horde/hurt"), area, theme::danger, corner, scale);
    }
};

}  // namespace

// --- Layout ---

void HordeHud::Wake() {
    damageEffect = &AddBox(*this, Fill(-8), "Red edge");
    damageEffect->GetObject().Add<RedEdge>();
    damageEffect->alpha = 0;
    AddEdgePointers(*this, Stretch(panelHeight + 30 + GetHeightBelowPanel(), 0));
    BuildStick();
    AddDecisionScreen(*this, run, words.recoveryPeriod, words.hasPrices ? Prices::Shown : Prices::None);

    front = &AddBox(*this, Fill(), "Front");
    BuildPanel(AddFrame(*front, {Stretch(16, 126), Top(16, panelHeight)}, frames::panel, theme::panel));
    BuildDoor();

    run.OnHurt.Add(*this, &HordeHud::Flash);
    run.OnAnnounced.Add(*this, &HordeHud::Announce);
    run.OnStateChanged.Add(*this, &HordeHud::ShowState);
    // Hides the banner when cards appear, because they need its place.
    run.GetDecisions().OnDecisionShown.Add(*this, [this] {
        if (banner) tween::To(*banner->Get<Box>(), &Box::alpha, 0.0f, bannerFadeSeconds);
    });
    run.GetObject().Get<HordeLevelRewardsManager>()->OnResultShown.Add(
        *this, [this](const HordeLevelRewardsManager::Result& result) { AddRewardWindow(*this, result); });
    Announce({NameLevel(GetChosenZone(), GetChosenLevel()),
              GetChosenLevel().isSurvival ? "icons/survival" : "icons/defense", theme::selected});
}

void HordeHud::BuildStick() {
    Box& reach = AddBox(*this, Fill(), "Stick");
    joystick = &reach.GetObject().Add<Joystick>();
    Box& rest = AddBox(reach, {Middle(stickSize), Bottom(110, stickSize)});
    Image& base = AddImage(rest, Fill(), "props/stick_base");
    joystick->OnMoved.Add(*this, &HordeHud::Steer);
    joystick->base = base.GetObject();
    joystick->knob = AddImage(base, Fill(), "props/stick_knob").GetObject();

    steeringHint = AddBox(base, Fill(), "Hint").GetObject();
    AddLabel(*steeringHint, {Middle(600), Top(-70, 56)}, "Drag to move", {44, theme::text}, Align::Center);
    Object& hand = AddImage(*steeringHint, {Middle(130, -60), Middle(130, 60)}, "icons/hand_up").GetObject();
    tween::MoveLocalX(hand, 90, 0.7f).SetEase(Ease::InOutSine).Yoyo();
}

void HordeHud::BuildDoor() {
    runAwayButton = &AddButton(*front, "Run away", {Right(14, 98), Top(18, 98)}, theme::quiet);
    AddImage(*runAwayButton, {Middle(62), Middle(62, -4)}, "icons/exit");
    runAwayButton->OnPointerDown.Add(*this, [this] { hasStrayed = false; });
    runAwayButton->OnPointerExit.Add(*this, [this] { hasStrayed = true; });
    runAwayButton->OnClick.Add(*this, &HordeHud::TouchDoor);
}

// Running away costs the run and its energy, and the steering thumb can hit this button by mistake. So it
// takes two taps.
void HordeHud::TouchDoor() {
    if (hasStrayed) return;  // the finger was steering
    if (leaving.IsMade("Tap again to run away!")) run.RunAway();
}

void HordeHud::AddLife(Parent parent, const Place& bar, const Place& starRow) {
    lifeBar = &AddSlider(parent, bar, theme::buy, 1);
    lifeBar->GetObject().name = "Life";
    Box& inside = AddBox(*lifeBar, {Stretch(7, 7), Stretch(5, 5)});
    for (const int life : {HordeManager::TwoStarsTresholdHP, HordeManager::ThreeStarsTresholdHP}) {
        starMarks.emplace_back(AddImage(inside, {}, "", theme::ink).GetObject().Get<Box>(), life);
    }
    lifeText = &AddLabel(*lifeBar, Fill(), "", {34, theme::text}, Align::Center);

    Arrange& row = AddRow(parent, starRow, 0);
    for (int i = 0; i < starsOfLevel; ++i) {
        const float size = starRow.down.end - starRow.down.begin;
        starsList.push_back(
            &AddImage(AddImage(row, At(0, 0, size, size), "icons/star_off"), Fill(), "icons/star"));
    }
}

// --- Each frame ---

void HordeHud::Update() { ShowLife(); }

void HordeHud::Steer(Vec2 tilt) {
    run.RightJoystickMovement(tilt);
    if (!steeringHint || run.currentMovement == Vec2{}) return;
    tween::To(*steeringHint->Get<Box>(), &Box::alpha, 0.0f, stickFadeSeconds);
    DestroyAfter(*std::exchange(steeringHint, nullptr), stickFadeSeconds);
}

void HordeHud::ShowLife() {
    const float share = (run.lifeCurrent / run.lifeMax).value;
    lifeBar->value += (share - lifeBar->value) * std::min(lifeEasing * Now().frameSeconds, 1.0f);
    if (std::abs(share - lifeBar->value) < 0.002f) lifeBar->value = share;
    lifeBar->color = share < lowLife ? theme::danger : theme::buy;
    lifeText->text = fmt::format("{}/{}", run.lifeCurrent.ToWhole().ToString(), run.lifeMax.ToString());
    for (const auto& [mark, life] : starMarks) {
        const float part = (Big(life) / run.lifeMax).value;
        const Place place = {{part, -2, part, 2}, Stretch()};
        if (mark->GetPlace() != place) mark->SetPlace(place);
    }

    const int stars = run.GetLevelStars();
    if (std::exchange(shownStars, stars) == stars) return;
    for (int i = 0; i < starsOfLevel; ++i) {
        tween::Kill(*starsList[i]);
        tween::To(*starsList[i], &Image::color, Color{}.WithAlpha(i < stars ? 1 : 0), starSeconds);
    }
}

// --- Events ---

void HordeHud::Flash() {
    Box& flash = *damageEffect;
    if (flash.alpha > 0) return;  // in a crowd, the edge should pulse, not stay red
    tween::To(flash, &Box::alpha, flashAlpha, flashSeconds).OnComplete([&flash] {
        tween::To(flash, &Box::alpha, 0.0f, flashSeconds);
    });
    Punch(lifeText->GetObject(), 0.3f, 0.2f, 4, 0);
}

// The banner slides in from the right, and out to the left.
void HordeHud::Announce(const HordeManager::Announcement& announcement) {
    if (banner) Destroy(*banner);
    Frame& ribbon = AddFrame(*this, {Middle(820), Top(520, 124)}, frames::button, announcement.color);
    ribbon.receivesTouches = false;
    AddImage(ribbon, {Left(-34, 150), Middle(150, -8)}, announcement.icon);
    AddCaption(ribbon, announcement.text, {Stretch(130, 36), Stretch(8, 18)}, {62, theme::text});

    Object& object = ribbon.GetObject();
    banner = object;
    object.name = "Banner";
    object.SetSiblingIndex(1);  // behind the cards
    GetObject().Get<Box>()->LayOut();
    const float away = GetScreenSize().x + 100;
    object.position.x = away;
    tween::MoveLocalX(object, 0, bannerSlideSeconds).SetEase(Ease::OutBack).OnComplete([&object, away] {
        tween::MoveLocalX(object, -away, bannerSlideSeconds).SetEase(Ease::InBack).SetDelay(bannerSeconds);
    });
    DestroyAfter(object, bannerSeconds + 2 * bannerSlideSeconds);
}

void HordeHud::ShowState() {
    Box& stick = *joystick->GetObject().Get<Box>();
    tween::Kill(stick);
    tween::To(stick, &Box::alpha, run.CanSteer() ? 1.0f : 0.0f, stickFadeSeconds);
    joystick->interactable = run.CanSteer();

    const State state = run.GetState();
    runAwayButton->interactable = state != State::Won;
    if (state == State::Dying) AddReviveWindow(*this, run, words.fallen);
    if (state == State::Defeated) AddLoseWindow(*this, run);
}
