#include "specialops/special_ops_pieces.h"

#include "widgets/celebration.h"

Label& AddCount(Parent parent, const Place& place, const std::string& icon, const std::string& name) {
    Frame& pill = AddFrame(parent, place, frames::pill, theme::deepWell, 0.72f);
    pill.receivesTouches = false;
    pill.GetObject().name = name;
    AddImage(pill, {Left(-12, 68), Middle(68)}, icon);
    return AddLabel(pill, {Stretch(58, 14), Stretch()}, "", {34, theme::text}, Align::Center);
}

void ShowCount(Label& label, const std::string& text) {
    if (label.text == text) return;
    if (!label.text.empty()) Punch(label.GetObject(), 0.25f, 0.2f, 4, 0);
    label.text = text;
}

Frame& AddWaveMark(Parent parent, const Place& place, Color color, const std::string& icon) {
    Frame& mark = AddFrame(AddFrame(parent, place, frames::disc, theme::ink), Fill(4), frames::disc, color);
    if (!icon.empty()) AddImage(mark, Fill(5), icon);
    return mark;
}

std::vector<Image*> AddStarRow(Parent parent, const Place& place, int count, float gap) {
    Arrange& row = AddRow(parent, place, gap);
    const float size = place.down.end - place.down.begin;
    std::vector<Image*> stars;
    for (int i = 0; i < count; ++i) stars.push_back(&AddImage(row, At(0, 0, size, size), "icons/star"));
    return stars;
}

void LightStars(const std::vector<Image*>& stars, int lit) {
    for (Image* star : stars) star->picture = lit-- > 0 ? "icons/star" : "icons/star_off";
}

ViewContainer& AddFading(Parent part, ViewContainer::State state) {
    constexpr float fadeSeconds = 0.3f;
    auto& view = part.object.Add<ViewContainer>(state, ViewContainer::Style::Fade);
    view.showSeconds = view.hideSeconds = fadeSeconds;
    return view;
}
