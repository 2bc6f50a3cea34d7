#pragma once

#include "engine/interface/build.h"

class TextInput;

// Hue, saturation and value, each from 0 to 1.
struct Hsv {
    float hue = 0, saturation = 0, value = 0;

    static Hsv From(Color color);
    Color ToColor() const;  // opaque
};

// A square for saturation and value, a strip for the hue, and the colour as six hexadecimal digits. The
// picker does not know which colour is in use. It only reports each colour that is chosen.
class ColorPickerControl : public Component {
public:
    Event<Color> OnColor;

    // Puts the square and the strip into `field`, and the swatch and the digits into `output`.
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
