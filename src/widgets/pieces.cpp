#include "widgets/pieces.h"

#include <fmt/format.h>

#include "engine/content/content.h"
#include "engine/objects/tween.h"
#include "engine/sound/audio_clip.h"
#include "widgets/badge_pulse.h"
#include "widgets/sign_buttons.h"
#include "widgets/sounds.h"
#include "widgets/tooltips.h"
#include "widgets/window_panel.h"

namespace {

constexpr float ribbonHeight = 100;
constexpr float closeSize = 92;
constexpr float tallButton = 124;  // buttons of at least this height have larger text

constexpr TextStyle verbStyle = {23, theme::text};
constexpr Color heldRim = Color::Hex(0xFFF3C0);

struct TitledPanel {
    ViewContainer& view;
    Frame& panel;
    Label& title;
};
TitledPanel AddTitledPanel(Parent parent, const std::string& title, Vec2 size, const std::string& icon,
                           Color ribbon) {
    Frame& panel = AddWindowPanel(parent, Center(size.x, size.y));
    ViewContainer& view = panel.GetObject().Add<ViewContainer>();

    const float iconWidth = icon.empty() ? 0 : 100;
    const float titleWidth = MeasureText(Capitalize(title), theme::title).x + 90;
    Frame& head =
        AddRibbon(panel, {Middle(titleWidth + iconWidth), Top(-ribbonHeight / 2, ribbonHeight)}, ribbon);
    if (!icon.empty()) AddImage(head, {Left(22, 92), Middle(92, -6)}, icon);
    return {view, panel, AddCaption(head, title, {Stretch(20 + iconWidth, 20), Stretch(0, 4)}, theme::title)};
}

}  // namespace

WindowParts AddWindow(Parent parent, const std::string& title, Vec2 size, const std::string& icon,
                      Color ribbon) {
    const auto& [view, panel, label] = AddTitledPanel(parent, title, size, icon, ribbon);
    Button& close = AddCrossButton(panel, "Close", {Right(0, closeSize), Top(-closeSize / 2, closeSize)});
    return {view, panel, label, close};
}

DialogParts AddDialog(Parent parent, const std::string& title, Vec2 size, Color ribbon) {
    Image& curtain = AddPlain(parent, Fill(), theme::curtain.WithAlpha(0.7f));
    auto& cover =
        curtain.GetObject().Add<ViewContainer>(ViewContainer::State::Visible, ViewContainer::Style::Fade);
    const auto& [view, panel, label] = AddTitledPanel(curtain, title, size, "", ribbon);
    view.Show();
    return {cover, view, panel, label};
}

Label& AddParagraph(Parent parent, const Place& place, const std::string& text, const TextStyle& style) {
    Label& label = AddLabel(parent, place, text, style, Align::Center);
    label.wraps = true;
    return label;
}

FullScreenParts AddFullScreen(Parent parent, const std::string& title) {
    constexpr float headHeight = 112;
    Image& back = AddPlain(parent, Fill(), theme::back);
    ViewContainer& view =
        back.GetObject().Add<ViewContainer>(ViewContainer::State::Hidden, ViewContainer::Style::Fade);
    Image& head = AddPlain(back, {Stretch(), Top(0, headHeight)}, theme::bar);
    AddPlain(head, {Stretch(), Bottom(0, 6)}, theme::ink);
    Label& label = AddLabel(head, {Stretch(34, 420), Stretch(0, 4)}, title, {50, theme::text});
    label.capitals = true;
    Button& close = AddCrossButton(head, "Close", {Right(12, 88), Middle(88, -3)});
    Box& room = AddBox(back, {Stretch(), Stretch(headHeight, 0)}, "Room");
    return {view, room, head, label, close};
}

Button& AddActionButton(Parent parent, const std::string& name, const Place& place, Color color,
                        const std::string& text, const std::string& icon) {
    Button& button = AddButton(parent, name, place, color);
    const bool isTall =
        place.down.beginPart == place.down.endPart && place.down.end - place.down.begin >= tallButton;
    const std::string picture =
        icon.empty() ? "" : fmt::format("<size={}><sprite={}></size> ", isTall ? 68 : 58, icon);
    AddCaption(button, picture + text, {Stretch(18, 18), Stretch(10, 16)},
               {isTall ? 48.0f : 38.0f, theme::text});
    return button;
}

TileParts AddTile(Parent parent, const Place& place, Color color, const std::string& icon) {
    Frame& frame = AddFrame(parent, place, frames::panel, color, 0.72f);
    frame.receivesTouches = false;
    return {frame, AddImage(frame, Fill(12), icon)};
}

void PriceButton::Show(State state, const std::string& amount) {
    const bool canPay = state == State::CanPay, maximum = state == State::Maximum;
    frame->color = canPay ? theme::buy : maximum ? theme::special : theme::disabled;
    verb->color = price->color = state == State::CannotPay ? theme::cannotPay : theme::text;
    verb->GetObject().SetActive(!maximum);
    price->text = maximum ? "MAX" : "<size=42><sprite=" + icon + "></size><size=14> </size>" + amount;
    price->GetObject().Get<Box>()->SetPlace(maximum ? Fill(10) : Place{Stretch(10, 10), Stretch(36, 14)});
}

void PriceButton::Update() { rim->GetObject().SetActive(button->IsHeld()); }

PriceButton& AddPriceButton(Parent parent, const std::string& name, const Place& place,
                            const std::string& verb, const std::string& icon) {
    Button& button = AddButton(parent, name, place, theme::buy);
    PriceButton& added = button.GetObject().Add<PriceButton>();
    added.button = &button;
    added.frame = button.GetObject().Get<Frame>();
    added.icon = icon;
    added.verb = &AddCaption(button, verb, {Stretch(10, 10), Top(12, 28)}, verbStyle);
    added.price = &AddLabel(button, Fill(10), "", theme::name, Align::Center);
    added.rim = &AddFrame(button, Fill(-8), frames::ring, heldRim);
    added.rim->receivesTouches = false;
    return added;
}

Object& AddBadge(Parent parent, Badge badge, float size) {
    constexpr float inwards = 6;  // from the corner to the middle of the badge
    const Place corner = {Right(inwards - size / 2, size), Top(inwards - size / 2, size)};
    if (badge == Badge::InUse) {
        Image& dot = AddImage(parent, corner, frames::dot, theme::buy);
        AddImage(dot, Fill(size * 0.2f), "icons/tick");
        return dot.GetObject();
    }
    Image& mark = badge == Badge::Video ? AddImage(parent, corner, "icons/video")
                                        : AddImage(parent, corner, frames::dot, theme::danger);
    if (badge == Badge::Alert) AddLabel(mark, Fill(), "!", {size * 0.7f, theme::text}, Align::Center);
    mark.GetObject().Add<NotificationAnimationSync>();
    return mark.GetObject();
}

Object& AddPointingHand(Parent parent, const Place& place, float angle) {
    Object& hand = AddImage(parent, place, "icons/hand_up").GetObject();
    hand.angle = angle;
    tween::Scale(hand, 1.25f, 0.4f).SetEase(Ease::InOutSine).Yoyo();
    hand.SetActive(false);
    return hand;
}

CounterParts AddCounter(Parent parent, const std::string& name, const Place& place, const std::string& icon) {
    Frame& well = AddFrame(parent, place, frames::pill, theme::deepWell, 0.72f);
    Image& image = AddImage(well, {Left(-4, 66), Middle(66)}, icon);
    image.GetObject().Add<TooltipOrigin>();
    Label& amount = AddLabel(well, {Stretch(64, 56), Stretch()}, "0", {34, theme::text}, Align::Center);
    Button& more = AddButton(well, name, {Right(4, 47), Middle(47)}, theme::buy);
    AddImage(more, {Middle(30), Middle(30, -2)}, "icons/plus");
    AddTouchArea(more, {Stretch(-60, -16), Stretch(-24, -16)});
    return {image, amount, more};
}

TabRow& AddTabRow(Parent parent, const Place& place) {
    return AddBox(parent, place, "Tabs").GetObject().Add<TabRow>();
}

Toggle& TabRow::AddTab(const std::string& name, float width) {
    constexpr float between = 8;
    Tab tab;
    tab.x = tabs.empty() ? 0 : tabs.back().x + tabs.back().width + between;
    tab.width = width;
    Box& box = AddBox(*this, {}, name);
    Box& face = AddBox(box, Fill());
    face.clips = true;
    tab.toggle = &box.GetObject().Add<Toggle>();
    // The frame extends below the visible part, so that the tab has no lower edge.
    tab.frame = &AddFrame(face, {Stretch(), Top(0, height + 60)}, frames::panel, theme::panel);
    tab.label = &AddCaption(box, name, {Stretch(16, 16), Stretch(8, 10)}, {34, theme::text});

    const int index = static_cast<int>(tabs.size());
    tab.toggle->canSwitchOff = false;
    tab.toggle->OnClick.Add(*this, [this, index] {
        PlayButtonAudio();
        Choose(index);
    });
    tabs.push_back(tab);
    Light(tab, index == chosen);
    return *tab.toggle;
}

void TabRow::Choose(int index) {
    const bool changes = index != chosen;
    chosen = index;
    for (int i = 0; i < static_cast<int>(tabs.size()); ++i) Light(tabs[i], i == index);
    if (changes) OnChosen.Raise(index);
}

void TabRow::Light(const Tab& tab, bool lit) {
    constexpr float higher = 12;
    constexpr float coveredEdge = 8;  // the lit tab covers this much of the panel below, to merge with it
    tab.toggle->SetIsOn(lit, Toggle::Animate::No, Toggle::Notify::No);
    tab.frame->color = lit ? theme::panel : theme::bar;
    tab.label->color = lit ? theme::text : theme::mutedText;
    tab.toggle->GetObject().Get<Box>()->SetPlace(
        {Left(tab.x, tab.width), lit ? Top(0, height + coveredEdge) : Top(higher, height - higher + 2)});
}
