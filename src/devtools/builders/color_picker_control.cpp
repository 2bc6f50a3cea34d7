#include "devtools/builders/color_picker_control.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <functional>

#include "devtools/pages/page_card.h"
#include "engine/color_text.h"
#include "engine/drawing/textures.h"
#include "engine/interface/text_input.h"

namespace {

constexpr int steps = 16;  // pixels along each side; stretching blends them
constexpr std::size_t digits = 6;
constexpr float stripWidth = 92, markerSize = 40, wellRim = 8;

// Reports where a finger is on its box. Both coordinates go from 0 to 1, x to the right and y upwards.
class SVImageController : public Touchable {
public:
    Event<Vec2> OnPointed;

    void FingerDown(int, Vec2 point) override { UpdateColor(point); }
    void FingerDragged(int, Vec2 point) override { UpdateColor(point); }

private:
    void UpdateColor(Vec2 point) {
        const Rect area = GetObject().Get<Box>()->GetScreenArea();
        OnPointed.Raise({std::clamp((point.x - area.position.x) / area.size.x, 0.0f, 1.0f),
                         std::clamp((area.End().y - point.y) / area.size.y, 0.0f, 1.0f)});
    }
};

// Returns a place of this size around a point, which is given in the coordinates of `OnPointed`.
Place Around(Vec2 point, Vec2 size) {
    return {{point.x, -size.x / 2, point.x, size.x / 2}, {1 - point.y, -size.y / 2, 1 - point.y, size.y / 2}};
}

}  // namespace

// A tiny picture, stretched over the box.
class ColorGradient : public Drawable {
public:
    // `colorAt` gets coordinates from 0 to 1, x to the right and y upwards.
    void Paint(const std::function<Hsv(float x, float y)>& colorAt) {
        if (!texture) texture = AddTexture(Bitmap(steps, steps));
        Texture& pixels = GetTexture(texture);
        for (int y = 0; y < steps; ++y) {
            for (int x = 0; x < steps; ++x) {
                const Hsv color =
                    colorAt(static_cast<float>(x) / (steps - 1), static_cast<float>(y) / (steps - 1));
                pixels.image.Row(steps - 1 - y)[x] = ToPixel(color.ToColor());
            }
        }
        pixels.MarkChanged(0, steps);
    }

    void Draw(Painter& painter, Rect area) override {
        constexpr float halfPixel = 0.5f / steps;  // from the middle of the first pixel to that of the last
        Picture picture = WholeTexture(texture);
        picture.uvMin = {halfPixel, halfPixel};
        picture.uvMax = {1 - halfPixel, 1 - halfPixel};
        painter.Draw(picture, area);
    }

    void Destroyed() override {
        if (texture) RemoveTexture(texture);
    }

private:
    TextureId texture = 0;
};

Hsv Hsv::From(Color color) {
    const float red = color.r, green = color.g, blue = color.b;
    const float most = std::max({red, green, blue}), range = most - std::min({red, green, blue});
    if (range == 0) return {0, 0, most / 255};
    const float sixths = most == red     ? (green - blue) / range
                         : most == green ? 2 + (blue - red) / range
                                         : 4 + (red - green) / range;
    return {std::fmod(sixths + 6, 6.0f) / 6, range / most, most / 255};
}

Color Hsv::ToColor() const {
    const auto channel = [this](float shift) {
        const float sixths = std::fmod(shift + hue * 6, 6.0f);
        const float lack = std::clamp(std::min(sixths, 4 - sixths), 0.0f, 1.0f);
        return static_cast<std::uint8_t>(std::lround(255 * value * (1 - saturation * lack)));
    };
    return {channel(5), channel(3), channel(1)};
}

void ColorPickerControl::Build(Parent field, Parent output) {
    const auto addGradient = [&](const char* name, Span across) -> Object& {
        Frame& well = AddFrame(field, {across, Stretch()}, frames::panel, theme::deepWell, 0.35f);
        Object& object = AddBox(well, Fill(wellRim), name).GetObject();
        object.Add<ColorGradient>();
        object.Add<SVImageController>();
        return object;
    };
    Object& square = addGradient("Square", Stretch(0, stripWidth + theme::gap));
    satValImage = square.Get<ColorGradient>();
    pickerImage = &AddFrame(square, Fill(), frames::ring, theme::text, 0.5f);
    Object& strip = addGradient("Hue", Right(0, stripWidth));
    strip.Get<ColorGradient>()->Paint([](float, float y) { return Hsv{y, 1, 1}; });
    hueHandle = &AddFrame(strip, Fill(), frames::pill, theme::text, 0.3f);
    pickerImage->receivesTouches = hueHandle->receivesTouches = false;

    outputImage = &AddFrame(output, {Left(0, 110), Stretch()}, frames::panel, theme::text, 0.5f);
    hexInputField = &AddTextField(output, "Hex", {Stretch(118, 0), Stretch()});
    hexInputField->maximumLetters = 9;
    hexInputField->label->align = Align::Center;

    square.Get<SVImageController>()->OnPointed.Add(*this, [this](Vec2 point) { SetSV(point.x, point.y); });
    strip.Get<SVImageController>()->OnPointed.Add(*this, [this](Vec2 point) { SetHue(point.y); });
    hexInputField->OnFinished.Add(*this, &ColorPickerControl::OnTextInput);
    UpdateSVImage();
    ShowColor();
}

void ColorPickerControl::SetSV(float saturation, float value) {
    current = {current.hue, saturation, value};
    UpdateOutputColorImage();
}

void ColorPickerControl::SetHue(float hue) {
    current.hue = hue;
    UpdateSVImage();
    UpdateOutputColorImage();
}

void ColorPickerControl::OnTextInput() {
    if (hexInputField->text.size() < digits) return;
    if (const std::optional<Color> typed = ReadColor("#" + hexInputField->text)) current = Hsv::From(*typed);
    SetHue(current.hue);
}

void ColorPickerControl::UpdateSVImage() {
    satValImage->Paint([this](float x, float y) { return Hsv{current.hue, x, y}; });
}

void ColorPickerControl::UpdateOutputColorImage() {
    ShowColor();
    OnColor.Raise(current.ToColor());
}

void ColorPickerControl::ShowColor() {
    const Color color = current.ToColor();
    outputImage->color = color;
    hexInputField->text = fmt::format("{:02X}{:02X}{:02X}", color.r, color.g, color.b);
    pickerImage->color = Hsv{0, 0, 1 - current.value}.ToColor();
    pickerImage->GetObject().Get<Box>()->SetPlace(
        Around({current.saturation, current.value}, {markerSize, markerSize}));
    hueHandle->GetObject().Get<Box>()->SetPlace(Around({0.5f, current.hue}, {stripWidth, 24}));
}
