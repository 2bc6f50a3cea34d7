// The controls of the interface in their different states.

#include <fmt/format.h>

#include "devtools/showroom/showroom_page.h"
#include "engine/interface/screens.h"
#include "engine/interface/text_input.h"
#include "engine/objects/tween.h"

namespace {

class ControlsPage : public ShowroomPage {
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
        held.SetEnabled(false);  // stops the button's updates, so that its rim stays lit
        held.rim->GetObject().SetActive(true);
        Live(*held.button);
        AddLabel(row, At(x, 96, 244, 30), "held", theme::small, Align::Center);
    }

    void BuildButtons() {
        Box& box = AddSection("Buttons by what they do", 350);
        const std::tuple<const char*, const char*, Color> buttons[] = {
            {"Equip", "", theme::action},
            {"Upgrade all", "icons/arrow", theme::buy},
            {"Optimize", "icons/wand", theme::special},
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

const RegisteredScreen page("Showroom controls", [](Object& screen) { screen.Add<ControlsPage>(); });

}  // namespace
