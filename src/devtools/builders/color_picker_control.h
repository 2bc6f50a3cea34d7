#pragma once

#include "engine/interface/build.h"

class TextInput;

// Hue, saturation and value, each from 0 to 1.
struct Hsv {
    float hue = 0, saturation = 0, value = 0;

    static Hsv From(Color color);
    Color ToColor() const;  // opaque
};

// A square for saturation and value, a strip for the hue, and the colour as six hexadecimal digits. It never
// asks what colour is in use: it only tells each one that it is set to.
class ColorPickerControl : public Component {
public:
    Event<Color> OnColor;

    // Square and strip fill `field`; the swatch and the digits fill `output`.
    void Build(Parent field, Parent output);
    void SetSV(float saturation, float value);

private:
    void SetHue(float hue);
    void OnTextInput();
    void UpdateSVImage();
    void UpdateOutputColorImage();
    void ShowColor();

    Hsv current;
    class ColorGradient* satValImage = nullptr;
    Frame *outputImage = nullptr, *pickerImage = nullptr, *hueHandle = nullptr;
    TextInput* hexInputField = nullptr;
};
