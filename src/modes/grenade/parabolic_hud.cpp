#include "modes/grenade/parabolic_hud.h"

#include <fmt/format.h>

#include "engine/objects/tween.h"
#include "modes/grenade/parabolic_aim.h"
#include "modes/grenade/parabolic_defense_manager.h"
#include "startup/scenes/game_modes.h"
#include "visuals/player_ui_avatar.h"
#include "widgets/sign_buttons.h"
#include "widgets/simple_panel.h"

namespace {

using Phase = ParabolicDefenseManager::Phase;
using Thrower = ParabolicDefenseManager::Thrower;

constexpr float barHeight = 340;
constexpr float curtainFade = 0.5f, firstFade = 1.5f, quickFade = 0.15f;  // seconds

Group& AddFadingBox(Parent parent, const Place& place, std::string name) {
    Group& group = AddBox(parent, place, std::move(name)).GetObject().Add<Group>();
    group.alpha = 0;
    group.blocksTouches = false;
    return group;
}

void Fade(Group& group, bool isShown, float seconds = quickFade) {
    if (std::exchange(group.blocksTouches, isShown) == isShown) return;
    tween::Kill(group);
    tween::To(group, &Group::alpha, isShown ? 1.0f : 0.0f, seconds);
}

class ParabolicHud : public Component {
public:
    void Start() override {
        AddBox(*this, Fill(), "Aim").GetObject().Add<ParabolicAim>();
        BuildControls();
        BuildLabels();
        blackCurtain = &AddImage(*this, Fill(), "", theme::curtain);
        BuildHead();
        defense.OnChanged.Add(*this, &ParabolicHud::Refresh);
        Refresh();
    }

    void Update() override {
        const DragAndShoot* grenade = defense.currentGrenade.Get();
        const bool aims = grenade && grenade->isDragging && grenade->IsPulledFarEnough();
        Fade(*trajectoryCanvasGroup, aims);
        if (!aims) return;
        grenadeAngle->text = fmt::format("{}°", DragAndShoot::GetAngle(grenade->dragVector));
        grenadePower->text = fmt::format("{}%", DragAndShoot::GetPower(grenade->dragVector));
    }

private:
    struct Choice {
        Button* button;
        Frame* frame;

        void Show(bool isChosen, bool isPossible) const {
            frame->color = !isPossible ? theme::disabled : isChosen ? theme::selected : theme::card;
            frame->GetObject().Get<Box>()->alpha = isPossible ? 1 : 0.5f;
        }
    };

    void BuildHead() {
        Frame& plate = AddFrame(*this, {Middle(330), Top(28, 92)}, frames::panel, theme::back);
        levelText = &AddLabel(plate, Fill(12), "", {48, theme::text}, Align::Center);
        corners = &AddFadingBox(*this, Fill(), "Grenade defense");
        Button& again = AddButton(*corners, "Again", At(20, 26, 96, 96), theme::quiet);
        AddImage(again, {Middle(58), Middle(58, -4)}, "icons/refresh");
        again.OnClick.Add(*this, [this] { defense.SetLevel(defense.level); });
        Button& leave = AddCrossButton(*corners, "Leave", {Right(20, 96), Top(26, 96)});
        leave.OnClick.Add(*this, ChangeGameModeToDefault);
    }

    void BuildControls() {
        conquerCanvasGroup = &AddFadingBox(*this, Fill(), "Controls");
        Button& view = AddButton(*conquerCanvasGroup, "View", {Right(20, 310), Top(150, 104)}, theme::quiet);
        viewCaption = &AddCaption(view, "");
        view.OnClick.Add(defense, &ParabolicDefenseManager::SwitchView);

        Image& bar = AddPlain(*conquerCanvasGroup, {Stretch(), Bottom(0, barHeight)}, theme::back);
        AddPlain(bar, {Stretch(), Top(0, 6)}, theme::ink);
        AddLabel(bar, {Middle(480, -270), Top(20, 40)}, "Thrower", theme::small);
        AddLabel(bar, {Middle(480, 274), Top(20, 40)}, "Grenade", theme::small);
        throwers = {AddThrower(bar, "Down", -146, Thrower::Base), AddThrower(bar, "Up", -396, Thrower::Up)};
        normal = AddGrenade(bar, "Normal", 146, *GetParabolicSettings().normalGrenade);
        nuke = AddGrenade(bar, "Nuke", 396, *GetParabolicSettings().nukeGrenade);
        Frame& well =
            AddFrame(*nuke.frame, {Right(10, 84), Top(10, 58)}, frames::pill, theme::deepWell, 0.72f);
        grenadeNukeAmount = &AddLabel(well, Fill(8), "", {34, theme::text}, Align::Center);
    }

    static Choice AddChoice(Parent bar, const std::string& name, float shift) {
        Button& button = AddBareButton(bar, name, {Middle(236, shift), Top(70, 244)});
        Frame& frame = AddFrame(button, Fill(), frames::panel, theme::card);
        AddLabel(frame, {Stretch(12, 12), Bottom(14, 48)}, name, theme::name, Align::Center);
        return {&button, &frame};
    }

    Choice AddThrower(Parent bar, const std::string& name, float shift, Thrower thrower) {
        const Choice choice = AddChoice(bar, name, shift);
        Frame& window =
            AddFrame(*choice.frame, {Stretch(20, 20), Top(18, 160)}, frames::panel, theme::quiet, 0.7f);
        AddHeroHead(window, Fill(7)).Show(defense.CharacterControllerParabolicList[thrower]->hero);
        choice.button->OnClick.Add(*this, [this, thrower] { defense.SelectCharacter(thrower); });
        return choice;
    }

    Choice AddGrenade(Parent bar, const std::string& name, float shift, ParabolicGrenadeSO& kind) {
        const Choice choice = AddChoice(bar, name, shift);
        AddImage(*choice.frame, {Middle(150), Top(24, 150)}, kind.GrenadeSprite);
        choice.button->OnClick.Add(*this, [this, &kind] { defense.SelectGrenade(kind); });
        return choice;
    }

    void BuildLabels() {
        trajectoryCanvasGroup = &AddFadingBox(*this, {Middle(420, 150), Bottom(190, 146)}, "Aiming");
        Frame& plate = AddFrame(*trajectoryCanvasGroup, Fill(), frames::panel, theme::panel);
        AddImage(plate, Center(4, 96), "", theme::card);
        grenadeAngle = &AddLabel(plate, {Left(16, 186), Stretch()}, "", theme::title, Align::Center);
        grenadePower = &AddLabel(plate, {Right(16, 186), Stretch()}, "", {54, theme::number}, Align::Center);

        banner = &AddFadingBox(*this, {Middle(960), Bottom(130, 220)}, "Banner");
        headline = &AddLabel(*banner, {Stretch(), Top(0, 90)}, "", {72, theme::number}, Align::Center);
        hint = &AddParagraph(*banner, {Stretch(), Top(100, 110)}, "", {40, theme::text});
    }

    void Refresh() {
        const Phase phase = defense.GetPhase(), before = std::exchange(shownPhase, phase);
        levelText->text = fmt::format("Level {}", defense.level);
        if (phase == Phase::Curtain) {
            tween::Kill(*blackCurtain);
            blackCurtain->color = theme::curtain;
        }
        if (phase == Phase::Overview)
            tween::To(*blackCurtain, &Image::color, theme::curtain.WithAlpha(0), curtainFade);
        Fade(*corners, phase != Phase::Aiming);
        Fade(*conquerCanvasGroup, phase == Phase::Holding, before == Phase::Overview ? firstFade : quickFade);
        Fade(*banner, phase == Phase::Overview || phase == Phase::ZombiesTurn);

        if (phase == Phase::Overview) {
            headline->text = defense.currentParabolicLevelController->content.title;
            hint->text = defense.currentParabolicLevelController->content.hint;
        } else if (phase == Phase::ZombiesTurn) {
            headline->text = "<color=#9DF06A>Their turn";
            hint->text.clear();
        } else if (phase == Phase::Holding) {
            RefreshChoices();
        }
    }

    void RefreshChoices() {
        for (const Thrower thrower : {Thrower::Base, Thrower::Up}) {
            throwers[thrower].Show(defense.characterSelected == thrower,
                                   !defense.CharacterControllerParabolicList[thrower]->isDead);
        }
        const bool holdsNuke = &defense.currentGrenade->modelRef == GetParabolicSettings().nukeGrenade;
        normal.Show(!holdsNuke, true);
        nuke.Show(holdsNuke, defense.nukeGrenadesAmount > 0);
        grenadeNukeAmount->text = std::to_string(defense.nukeGrenadesAmount);
        viewCaption->text =
            defense.isViewingEnemies ? "<sprite=icons/helmet> Soldiers" : "<sprite=icons/skull> Zombies";
    }

    ParabolicDefenseManager& defense = GetParabolicDefense();
    Phase shownPhase = Phase::Curtain;
    Group *conquerCanvasGroup = nullptr, *trajectoryCanvasGroup = nullptr, *corners = nullptr,
          *banner = nullptr;
    Image* blackCurtain = nullptr;
    Label *levelText = nullptr, *headline = nullptr, *hint = nullptr, *viewCaption = nullptr;
    Label *grenadeAngle = nullptr, *grenadePower = nullptr, *grenadeNukeAmount = nullptr;
    std::array<Choice, 2> throwers = {};
    Choice normal = {}, nuke = {};
};

}  // namespace

void BuildParabolicHud() {
    CreateCanvas("Grenade controls", canvas_order::mainScreen,
                 [](Object& canvas) { canvas.Add<ParabolicHud>(); });
}
