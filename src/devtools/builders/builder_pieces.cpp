#include "devtools/builders/builder_pieces.h"

#include "engine/objects/tween.h"

namespace {

constexpr float lightSeconds = 0.12f;
constexpr float arrowShape = 1.35f;  // ratio of width to height

}  // namespace

Span Column(int index, int count, float gap) {
    const float begin = static_cast<float>(index) / static_cast<float>(count);
    const float end = static_cast<float>(index + 1) / static_cast<float>(count);
    return {begin, gap * begin, end, gap * (end - 1)};
}

Button& AddChip(Parent parent, const std::string& name, const Place& place, Color color) {
    Button& chip = AddButton(parent, name, place, color);
    chip.GetObject().Get<Frame>()->cornerScale = 0.7f;
    AddCaption(chip, name, {Stretch(10, 10), Stretch(6, 14)}, {26, theme::text});
    return chip;
}

void LightChip(Button& chip, bool isLit) {
    Frame& frame = *chip.GetObject().Get<Frame>();
    tween::Kill(frame);
    tween::To(frame, &Frame::color, isLit ? theme::selected : theme::quiet, lightSeconds);
}

StepperParts AddStepper(Parent parent, const std::string& name, const Place& place) {
    Box& row = AddBox(parent, place, name);
    const float width = (place.down.end - place.down.begin) * arrowShape;
    const auto addArrow = [&](const char* arrowName, Span across, const char* icon) -> Button& {
        Button& arrow = AddButton(row, arrowName, {across, Stretch()}, theme::action);
        AddImage(arrow, {Stretch(), Stretch(14, 22)}, icon);
        return arrow;
    };
    return {addArrow("Left", Left(0, width), "icons/page_left"),
            addArrow("Right", Right(0, width), "icons/page_right"),
            AddFrame(row, {Stretch(width + 8, width + 8), Stretch()}, frames::panel, theme::deepWell, 0.6f)};
}
