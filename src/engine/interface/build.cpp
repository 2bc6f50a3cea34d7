#include "engine/interface/build.h"

#include "engine/interface/scroll_fade.h"

#include <algorithm>

namespace {

template <class Part>
Part& AddPart(Parent parent, const Place& place, std::string name) {
    Part* added = nullptr;
    Create(std::move(name), &parent.object, [&](Object& object) {
        object.Add<Box>().SetPlace(place);
        added = &object.Add<Part>();
    });
    return *added;
}

ScrollView& AddScrollView(Parent parent, const Place& place) {
    ScrollView& view = AddPart<ScrollView>(parent, place, "Scroll view");
    view.GetObject().Get<Box>()->clips = true;
    return view;
}

}  // namespace

Box& AddBox(Parent parent, const Place& place, std::string name) {
    Box* box = nullptr;
    Create(std::move(name), &parent.object, [&](Object& object) {
        box = &object.Add<Box>();
        box->SetPlace(place);
    });
    return *box;
}

Image& AddImage(Parent parent, const Place& place, std::string picture) {
    Image& image = AddPart<Image>(parent, place, picture);
    image.picture = std::move(picture);
    return image;
}

Image& AddImage(Parent parent, const Place& place, std::string picture, Color color) {
    Image& image = AddImage(parent, place, picture.empty() ? frames::plain : std::move(picture));
    image.color = color;
    return image;
}

Image& AddPlain(Parent parent, const Place& place, Color color) {
    Image& area = AddImage(parent, place, frames::plain, color);
    area.receivesTouches = true;
    return area;
}

Frame& AddFrame(Parent parent, const Place& place, const char* picture, Color color, float cornerScale) {
    Frame& frame = AddPart<Frame>(parent, place, picture);
    frame.picture = picture;
    frame.color = color;
    frame.cornerScale = cornerScale;
    frame.receivesTouches = true;
    return frame;
}

Label& AddLabel(Parent parent, const Place& place, std::string text, const TextStyle& style, Align align) {
    Label& label = AddPart<Label>(parent, place, "Label");
    label.text = std::move(text);
    label.style = style;
    label.color = style.color;
    label.align = align;
    return label;
}

Slider& AddSlider(Parent parent, const Place& place, Color color, float value) {
    Slider& slider = AddPart<Slider>(parent, place, "Slider");
    slider.color = color;
    slider.wellColor = theme::deepWell;
    slider.value = value;
    return slider;
}

Button& AddButton(Parent parent, std::string name, const Place& place, Color color) {
    Button& button = AddBareButton(parent, std::move(name), place);
    Frame& frame = button.GetObject().Add<Frame>();
    frame.picture = frames::button;
    frame.color = color;
    frame.cornerScale = std::clamp(button.GetObject().Get<Box>()->size.y / theme::buttonHeight, 0.5f, 1.0f);
    return button;
}

Button& AddBareButton(Parent parent, std::string name, const Place& place) {
    return AddPart<Button>(parent, place, std::move(name));
}

Image& AddTouchArea(Parent button, const Place& place) {
    return AddPlain(button, place, Color().WithAlpha(0));
}

Label& AddCaption(Parent parent, std::string text, const Place& place, const TextStyle& style) {
    Label& label = AddLabel(parent, place, std::move(text), style, Align::Center);
    label.capitals = true;
    return label;
}

Toggle& AddSwitch(Parent parent, std::string name, const Place& place) {
    Toggle& toggle = AddPart<Toggle>(parent, place, std::move(name));
    toggle.GetObject().Add<SwitchFace>();
    return toggle;
}

ScrollParts AddScrollList(Parent parent, const Place& place, float gap) {
    ScrollView& view = AddScrollView(parent, place);
    Arrange& arrange = AddPart<Arrange>(view, {Stretch(), Top(0, 0)}, "Content");
    arrange.gap = {gap, gap};
    arrange.fits = true;
    AddScrollFade(view);
    return {view, arrange.GetObject(), arrange};
}

RowList& AddRowList(Parent parent, const Place& place, float rowHeight,
                    std::function<void(Object& row, int index)> furnish) {
    ScrollView& view = AddScrollView(parent, place);
    RowList& rows = AddPart<RowList>(view, {Stretch(), Top(0, 0)}, "Rows");
    AddScrollFade(view);
    rows.rowHeight = rowHeight;
    rows.furnish = std::move(furnish);
    return rows;
}

Arrange& AddRow(Parent parent, const Place& place, float gap) {
    Arrange& row = AddPart<Arrange>(parent, place, "Row");
    row.columns = 0;
    row.gap = {gap, gap};
    row.align = 0.5f;
    return row;
}
