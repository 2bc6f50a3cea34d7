// The other pages of the showroom: every control and piece in all its states.

#include <fmt/format.h>

#include "engine/interface/highlight.h"
#include "engine/interface/screens.h"
#include "engine/interface/text_input.h"
#include "engine/objects/tween.h"
#include "records/visuals/skins.h"
#include "visuals/figure_templates.h"
#include "widgets/black_courtain_manager.h"
#include "widgets/card_view.h"
#include "widgets/celebration.h"
#include "widgets/fader_controller.h"
#include "widgets/show_claim_reward_panel_action.h"
#include "widgets/tooltips.h"
#include "widgets/travelers.h"

namespace {

// A page that lists its widgets from the top down; `place` is where the next one goes.
class Page : public Component {
public:
    void Wake() override {
        FullScreenParts screen = AddFullScreen(*this, GetTitle());
        screen.close.OnClick.Add(*this, [this] { Destroy(GetObject()); });
        room = &AddScrollList(screen.room, Fill(), 0).content;
        screen.view.Show();
        Build();
    }

protected:
    virtual const char* GetTitle() const = 0;
    virtual void Build() = 0;

    Box& AddSection(const std::string& title, float height) {
        Box& section = AddBox(*room, {Stretch(), Top(0, height + 66)}, title);
        AddLabel(section, At(28, 14, 900, 46), title, {36, theme::number});
        return AddBox(section, {Stretch(28, 28), Top(66, height)});
    }
    // Every control here reacts: a press makes it jump.
    Button& Live(Button& button) {
        Object& object = button.GetObject();
        button.OnClick.Add(*this, [&object] { Punch(object, 0.08f, 0.3f, 3); });
        return button;
    }

private:
    Object* room = nullptr;
};

class ControlsPage : public Page {
    const char* GetTitle() const override { return "Controls"; }

    void Build() override {
        BuildPrices();
        BuildButtons();
        BuildSwitches();
        BuildBars();
        BuildTexts();
    }

    void BuildPrices() {
        Box& row = AddSection("What costs something", 130);
        using enum PriceButton::State;
        const std::tuple<const char*, PriceButton::State, const char*> states[] = {
            {"can pay", CanPay, "8.4A"}, {"cannot pay", CannotPay, "2.1B"}, {"maximum", Maximum, ""}};
        float x = 0;
        for (const auto& [name, state, price] : states) {
            PriceButton& button = AddPriceButton(row, name, At(x, 0, 244, 92), "Upgrade", "icons/coin");
            button.Show(state, price);
            Live(*button.button);
            AddLabel(row, At(x, 96, 244, 30), name, theme::small, Align::Center);
            x += 258;
        }
        PriceButton& held = AddPriceButton(row, "held", At(x, 0, 244, 92), "Upgrade", "icons/coin");
        held.Show(CanPay, "8.4A");
        held.SetEnabled(false);  // its rim stays lit
        held.rim->GetObject().SetActive(true);
        Live(*held.button);
        AddLabel(row, At(x, 96, 244, 30), "held", theme::small, Align::Center);
    }

    void BuildButtons() {
        Box& box = AddSection("Buttons by what they do", 350);
        const std::tuple<const char*, const char*, Color> buttons[] = {
            {"Equip", "", theme::action},
            {"Upgrade all", "icons/arrow", theme::buy},
            {"Optimise", "icons/wand", theme::special},
            {"Remove", "", theme::danger},
            {"Support", "icons/support", theme::quiet},
            {"Not now", "", theme::disabled}};
        for (int i = 0; i < 6; ++i) {
            const auto& [text, icon, color] = buttons[i];
            Live(AddActionButton(box, text, At(345.0f * (i % 3), 124.0f * (i / 3), 333, 110), color, text,
                                 icon));
        }
        float x = 10;
        for (const Badge badge : {Badge::Alert, Badge::Video, Badge::InUse}) {
            Button& button = AddButton(box, fmt::format("Badge {}", x), At(x, 256, 92, 88), theme::quiet);
            AddImage(Live(button), {Middle(60), Middle(60, -4)}, "icons/cog");
            AddBadge(button, badge);
            x += 130;
        }
        Button& off = AddActionButton(box, "Switched off", At(x + 20, 250, 400, 96), theme::disabled,
                                      "Switched off", "icons/lock");
        Live(off).interactable = false;
    }

    void BuildSwitches() {
        Box& box = AddSection("Switches and tabs", 190);
        for (int i = 0; i < 3; ++i) {
            Toggle& toggle = AddSwitch(box, fmt::format("Switch {}", i), At(160.0f * i, 10, 132, 64));
            toggle.SetIsOn(i > 0, Toggle::Animate::No);
            toggle.OnValueChanged.Add(*this, [](bool) {});
            if (i < 2) continue;
            toggle.interactable = false;
            toggle.GetObject().Add<Group>().alpha = 0.5f;
        }
        CounterParts keys = AddCounter(box, "More keys", At(500, 12, 250, 58), "icons/key_gold");
        keys.amount.text = "12";
        Live(keys.more);
        AddFrame(box, {Stretch(), Top(158, 50)}, frames::panel, theme::panel);
        TabRow& tabs = AddTabRow(box, {Stretch(16, 16), Top(84, TabRow::height)});
        for (const char* name : {"Rewards", "Quests", "Ranking"}) tabs.AddTab(name, 300);
    }

    void BuildBars() {
        Box& box = AddSection("Bars", 150);
        const Color colors[] = {theme::buy, theme::number, theme::action, theme::rare, theme::danger};
        for (int i = 0; i < 5; ++i) {
            Slider& bar = AddSlider(box, At(205.0f * i, 0, 190, 20.0f + 8 * i), colors[i], 0.1f + 0.2f * i);
            tween::To(bar, &Slider::value, 1.0f, 3).SetEase(Ease::InOutSine).Yoyo();
        }
        float x = 0;
        for (const Image::Fill from :
             {Image::Fill::FromLeft, Image::Fill::FromBottom, Image::Fill::Clockwise}) {
            Image& image = AddImage(box, At(x, 60, 90, 90), "icons/medkit");
            image.fillFrom = from;
            image.fill = 0.4f;
            tween::To(image, &Image::fill, 1.0f, 2).SetEase(Ease::Linear).Loop();
            x += 130;
        }
    }

    void BuildTexts() {
        Box& box = AddSection("Texts", 420);
        const std::pair<const char*, TextStyle> styles[] = {{"Title 54", theme::title},
                                                            {"Name 36", theme::name},
                                                            {"Amount 1.25B", theme::amount},
                                                            {"Detail 20.5%", theme::detail},
                                                            {"Small print", theme::small}};
        float y = 0;
        for (const auto& [text, style] : styles) {
            AddLabel(box, At(0, y, 420, style.size + 12), text, style);
            y += style.size + 14;
        }
        AddLabel(box, At(0, y, 420, 50), "A long name shrinks until it fits its place", theme::name);
        Frame& bubble = AddFrame(box, At(460, 0, 564, 250), frames::panel, theme::card);
        AddLabel(
            bubble, Fill(24),
            "Speech <color=#FFD23C>wraps</color> into lines, keeps its <color=#9DF06A>colours</color> and "
            "pictures <sprite=icons/gem> and becomes smaller when there is too much of it for the bubble.",
            {34, theme::text})
            .wraps = true;
        Frame& field = AddFrame(box, At(460, 270, 564, 84), frames::panel, theme::well, 0.72f);
        TextInput& input = field.GetObject().Add<TextInput>();
        input.label = AddLabel(field, Fill(20), "", theme::name);
        input.text = "Type here";
    }
};

class CardsPage : public Page {
    const char* GetTitle() const override { return "Cards"; }

    CardView& AddCardTo(Box& box, int index, const std::string& frame, const std::string& picture) {
        const Vec2 corner = {171.0f * static_cast<float>(index % 6), 216.0f * static_cast<float>(index / 6)};
        CardView& card = AddCard(box, fmt::format("{} {}", frame, index), corner + Vec2{6, 10}, 156);
        card.Show(
            {.frame = "frames/card_" + frame, .picture = picture, .level = 18, .copies = 9, .needed = 15});
        for (Button* button : {card.button, card.add, card.takeOut}) Live(*button);
        return card;
    }

    void Build() override {
        Box& rarities = AddSection("Rarities", 400);
        const std::pair<const char*, const char*> cards[] = {
            {"common", "soldier_weapons/pistol_card"},
            {"uncommon", "soldier_weapons/shotgun_card"},
            {"rare", "soldier_weapons/rifle_card"},
            {"epic", "soldier_weapons/flamethrower_card"},
            {"legendary", "soldier_weapons/laser_card"},
            {"mythic", "soldier_weapons/rocket_launcher_card"},
            {"unique", "helmets/mech_card"}};
        for (int i = 0; i < 7; ++i) AddCardTo(rarities, i, cards[i].first, cards[i].second);

        Box& states = AddSection("States", 430);
        using Mark = CardView::Mark;
        AddCardTo(states, 0, "rare", "soldier_weapons/minigun_card").SetMark(Mark::InUse);
        AddCardTo(states, 1, "epic", "soldier_weapons/laser_card").SetMark(Mark::Better);
        AddCardTo(states, 2, "uncommon", "companions/cat_card").SetMark(Mark::Add);
        AddCardTo(states, 3, "uncommon", "companions/dog_card").SetMark(Mark::TakeOut);
        AddCardTo(states, 4, "epic", "soldier_weapons/shotgun_card").SetSelected(true);
        AddCardTo(states, 5, "legendary", "helmets/mech_card").SetLocked(true);
        AddCardTo(states, 6, "legendary", "cards/skill_medals").SetNew(true);
        AddCardTo(states, 7, "rare", "soldier_weapons/flamethrower_card")
            .Show({.frame = "frames/card_rare",
                   .picture = "soldier_weapons/flamethrower_card",
                   .level = 18,
                   .copies = 17,
                   .needed = 15,
                   .kind = "icons/bullet"});

        Box& large = AddSection("Any size", 460);
        CardView& card = AddCard(large, "Large card", {10, 0}, 400);
        card.Show({.frame = "frames/card_legendary",
                   .picture = "soldier_weapons/minigun_card",
                   .level = 24,
                   .copies = 9,
                   .needed = 15,
                   .kind = "icons/bullet"});
        Live(*card.button);
    }
};

// What moves: each button sets one thing off.
class MotionPage : public Page {
    const char* GetTitle() const override { return "Motion"; }

    void Build() override {
        BuildFlights();
        BuildCovers();
        BuildFigures();
    }

    Button& AddTrial(Box& box, int index, const std::string& name) {
        const Place place =
            At(345.0f * static_cast<float>(index % 3), 124.0f * static_cast<float>(index / 3), 333, 110);
        return AddActionButton(box, name, place, theme::action, name);
    }

    void BuildFlights() {
        Box& box = AddSection("What flies, and what it means", 330);
        CounterParts counter = AddCounter(box, "More coins", At(0, 10, 330, 58), "icons/coin");
        counter.amount.text = "1.25B";
        Live(counter.more);
        SimpleTravelerEnd& end = counter.icon.GetObject().Add<SimpleTravelerEnd>();
        end.AddListener([&counter = counter.icon](IdleNumber) { Punch(counter.GetObject(), 0.2f, 0.2f, 2); });
        for (int i = 0; i < 3; ++i) {
            const char* icons[] = {"icons/gem", "icons/key_gold", "icons/energy"};
            AddImage(box, At(420.0f + 120 * i, 0, 90, 90), icons[i]).GetObject().Add<TooltipOrigin>();
        }
        AddLabel(box, At(790, 26, 230, 40), "tap an icon", theme::small);

        Box& trials = AddBox(box, {Stretch(), Top(110, 234)});
        Button& coins = AddTrial(trials, 0, "Coins");
        SimpleTravelerOrigin& origin = coins.GetObject().Add<SimpleTravelerOrigin>();
        coins.OnClick.Add(*this, [&origin, &end] {
            Singleton<GUITravelersManager>::get()->ClaimWithTravelersProcess(origin, end, {}, "icons/coin");
        });
        AddTrial(trials, 1, "Rewards").OnClick.Add(*this, [] {
            std::vector<ObtainedReward> rewards;
            const std::pair<const char*, const char*> lines[] = {{"gems", "500"},         {"gold", "1.5B"},
                                                                 {"pickaxes", "60"},      {"gold_keys", "3"},
                                                                 {"medic_manuals", "25"}, {"parts", "50"}};
            for (const auto& [id, amount] : lines) {
                if (auto* kind = FindAsset<ResourceConfigurationSO>(id)) rewards.emplace_back(kind, amount);
            }
            ShowRewardsObtained(rewards);
        });
        Confetti& confetti = AddConfetti(trials);
        AddTrial(trials, 2, "Confetti").OnClick.Add(confetti, [&confetti] { confetti.Throw(); });
    }

    void BuildCovers() {
        Box& box = AddSection("What covers the screen", 120);
        Button& lesson = AddTrial(box, 0, "Lesson");
        lesson.OnClick.Add(*this, [this, &lesson] {
            if (highlight->IsShown()) return highlight->Dismiss();
            highlight->Show(*lesson.GetObject().Get<Box>());
        });
        AddTrial(box, 1, "Loading").OnClick.Add(*this, [] {
            FaderController* fader = Singleton<FaderController>::get();
            fader->FadeIn(0.5f, [fader] { fader->FadeOut(0.5f, {}, 2); });
        });
        AddTrial(box, 2, "Window").OnClick.Add(*this, [this] { OpenWindow(); });
        highlight = &AddBox(*this, Fill(), "Lesson cover").GetObject().Add<Highlight>();
    }

    void OpenWindow() {
        DrawCurtain(Darkness::Middle, 12);
        Object& canvas = CreateCanvas("Window", 13);
        const WindowParts window = AddWindow(canvas, "SETTINGS", {992, 900}, "icons/cog");
        float y = 90;
        const std::pair<const char*, const char*> rows[] = {{"Camera shake", "icons/shake"},
                                                            {"Music", "icons/music"},
                                                            {"Sound effects", "icons/sound"},
                                                            {"Save battery (30 FPS)", "icons/fps"}};
        for (const auto& [name, icon] : rows) {
            Frame& row =
                AddFrame(window.panel, {Stretch(26, 26), Top(y, 112)}, frames::panel, theme::card, 0.72f);
            AddImage(row, At(24, 18, 76, 76), icon);
            AddLabel(row, {Stretch(124, 180), Stretch()}, name);
            Toggle& toggle = AddSwitch(row, name, {Right(26, 132), Middle(64)});
            toggle.OnValueChanged.Add(*this, [](bool) {});
            y += 122;
        }
        window.close.OnClick.Add(*this, [window] {
            DrawCurtain(Darkness::None);
            window.view.Hide();
        });
        window.view.OnHidden.Add(*this, [&canvas] { Destroy(canvas); });
        window.view.Show();
    }

    void BuildFigures() {
        Box& box = AddSection("Figures on a screen", 640);
        const char* const soldiers[] = {"rook", "duke", "ivy", "nana_bo"};
        for (int i = 0; i < 4; ++i) {
            auto* skin = FindAsset<ModularSkinSO>(soldiers[i]);
            if (skin)
                AddSoldierPicture(AddStage(box, i, theme::selected), *skin, InterfaceFigure::View::WholeBody);
        }
        const char* const zombies[] = {"shambler_1", "gremlin_1", "toxic_1", "king"};
        for (int i = 0; i < 4; ++i) {
            auto* skin = FindAsset<ModularZombieSkinSO>(zombies[i]);
            if (skin)
                AddZombiePicture(AddStage(box, i + 4, theme::rare), *skin, InterfaceFigure::View::WholeBody);
        }
    }

    Object& AddStage(Box& box, int index, Color color) {
        const Vec2 corner = {258.0f * static_cast<float>(index % 4), 314.0f * static_cast<float>(index / 4)};
        Frame& stage = AddFrame(box, At(corner.x, corner.y, 244, 300), frames::panel, color);
        return AddBox(stage, Fill(16)).GetObject();
    }

    Highlight* highlight = nullptr;
};

// Gives each page its name; the main page opens them by it.
const RegisteredScreen controls("Showroom controls", [](Object& screen) { screen.Add<ControlsPage>(); });
const RegisteredScreen motion("Showroom motion", [](Object& screen) { screen.Add<MotionPage>(); });
const RegisteredScreen cards("Showroom cards", [](Object& screen) { screen.Add<CardsPage>(); });

}  // namespace
