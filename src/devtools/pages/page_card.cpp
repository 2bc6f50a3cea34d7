#include "devtools/pages/page_card.h"

#include <algorithm>
#include <utility>

#include "engine/interface/text_input.h"

namespace {

constexpr float cardRim = 20, titleHeight = 70, rowGap = 10;
constexpr float controlHeight = 72, lineHeight = 38, spaceHeight = 10;
constexpr std::size_t mostLettersInHalf = 24;  // buttons with longer captions take the whole width
constexpr std::size_t mostTypedLetters = 64;
const TextStyle controlText = {28, theme::text};

// Makes the tick grow as the toggle moves.
class Tick : public Component {
public:
    void Update() override { GetObject().Get<Box>()->zoom = GetObject().GetInParents<Toggle>()->position; }
};

}  // namespace

Toggle& AddCheckBox(Parent parent, const std::string& caption, const Place& place) {
    Toggle& toggle = AddBox(parent, place, caption).GetObject().Add<Toggle>();
    Frame& square = AddFrame(toggle, {Left(0, 56), Middle(56)}, frames::panel, theme::deepWell, 0.45f);
    square.receivesTouches = false;
    AddImage(square, Fill(2), "icons/tick").GetObject().Add<Tick>();
    AddLabel(toggle, {Stretch(72, 0), Stretch()}, caption, controlText);
    return toggle;
}

TextInput& AddTextField(Parent parent, const std::string& name, const Place& place) {
    Frame& well = AddFrame(parent, place, frames::panel, theme::deepWell, 0.5f);
    well.GetObject().name = name + " field";
    TextInput& input = well.GetObject().Add<TextInput>();
    input.maximumLetters = mostTypedLetters;
    input.label = AddLabel(well, {Stretch(20, 20), Stretch(6, 6)}, "", {30, theme::number});
    AddBareButton(well, name, Fill()).OnClick.Add(input, &TextInput::Focus);
    return input;
}

void PageCard::Build(IDevTool& page) {
    Frame& frame = GetObject().Add<Frame>();
    frame.color = theme::card;
    frame.cornerScale = 0.6f;
    AddLabel(*this, {Stretch(cardRim, cardRim), Top(16, 44)}, page.GetToolName(), theme::amount);
}

void PageCard::RunPass(IDevTool& page) {
    next = 0;
    page.DrawTool(*this);
    DropRowsFrom(next);
    PlaceRows();
}

// --- Called by the page ---

void PageCard::Label(const std::string& text) {
    Row& row = TakeRow(Kind::Label, "");
    row.box->GetObject().GetInChildren<::Label>()->text = text;
    row.height = lineHeight * static_cast<float>(1 + std::ranges::count(text, '\n'));
}

bool PageCard::Button(const std::string& caption) {
    return std::exchange(TakeRow(Kind::Button, caption).wasUsed, false);
}

bool PageCard::CheckBox(const std::string& caption, bool isOn) {
    Row& row = TakeRow(Kind::CheckBox, caption);
    Toggle& toggle = *row.box->GetObject().GetInChildren<Toggle>();
    if (std::exchange(row.wasUsed, false)) return toggle.IsOn();
    if (toggle.IsOn() != isOn) toggle.SetIsOn(isOn, Toggle::Animate::Yes, Toggle::Notify::No);
    return isOn;
}

std::string PageCard::TextField(const std::string& caption, const std::string& text) {
    Row& row = TakeRow(Kind::TextField, caption);
    TextInput& input = *row.box->GetObject().GetInChildren<TextInput>();
    if (!std::exchange(row.wasUsed, false)) input.text = text;
    return input.text;
}

void PageCard::Space() { TakeRow(Kind::Space, ""); }

// --- The real controls ---

PageCard::Row& PageCard::TakeRow(Kind kind, const std::string& name) {
    if (next < rows.size() && (rows[next].kind != kind || rows[next].name != name)) DropRowsFrom(next);
    if (next == rows.size()) Furnish(rows.emplace_back(Row{kind, name}));
    return rows[next++];
}

void PageCard::Furnish(Row& row) {
    row.height = row.kind == Kind::Space ? spaceHeight : controlHeight;
    row.box = &AddBox(*this, {Stretch(), Top(0, row.height)}, "Row");
    const auto use = [this, index = next] { rows[index].wasUsed = true; };
    switch (row.kind) {
        case Kind::Label:
            AddLabel(*row.box, Fill(), "", theme::small);
            break;
        case Kind::Button: {
            ::Button& button = AddButton(*row.box, row.name, Fill(), theme::action);
            AddLabel(button, {Stretch(14, 14), Stretch(6, 14)}, row.name, controlText, Align::Center);
            button.OnClick.Add(*this, use);
            break;
        }
        case Kind::CheckBox:
            AddCheckBox(*row.box, row.name, Fill()).OnClick.Add(*this, use);
            break;
        case Kind::TextField:
            AddLabel(*row.box, {Left(0, 190), Stretch()}, row.name, theme::small);
            AddTextField(*row.box, row.name, {Stretch(200, 0), Stretch()}).OnChanged.Add(*this, use);
            break;
        case Kind::Space:
            break;
    }
}

void PageCard::DropRowsFrom(std::size_t first) {
    for (; rows.size() > first; rows.pop_back()) Destroy(rows.back().box->GetObject());
}

// Places the rows one below another. Two short buttons share a line.
void PageCard::PlaceRows() {
    const auto isShort = [this](std::size_t index) {
        return index < rows.size() && rows[index].kind == Kind::Button &&
               rows[index].name.size() <= mostLettersInHalf;
    };
    float top = titleHeight;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const Span down = Top(top, rows[i].height);
        if (isShort(i) && isShort(i + 1)) {
            rows[i].box->SetPlace({{0, cardRim, 0.5f, -rowGap / 2}, down});
            rows[++i].box->SetPlace({{0.5f, rowGap / 2, 1, -cardRim}, down});
        } else {
            rows[i].box->SetPlace({Stretch(cardRim, cardRim), down});
        }
        top += rows[i].height + rowGap;
    }
    GetObject().Get<Box>()->SetPlace({Stretch(), Top(0, top + rowGap)});
}
