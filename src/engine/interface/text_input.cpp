#include "engine/interface/text_input.h"

#include <algorithm>
#include <cmath>

#include "engine/clock.h"

namespace {

Ref<TextInput> focused;

bool BeginsLetter(char byte) { return (byte & 0xC0) != 0x80; }  // UTF-8

void Leave() {
    const Ref<TextInput> left = std::exchange(focused, {});
    if (left) left->OnFinished.Raise();
}

}  // namespace

void TextInput::SetText(std::string newText) {
    if (newText == text) return;
    text = std::move(newText);
    OnChanged.Raise();
}

bool TextInput::HasFocus() const { return focused == this; }

void TextInput::Focus() {
    if (!HasFocus()) Leave();
    focused = this;
}

void TextInput::Update() {
    // While the cursor blinks, it keeps its room: otherwise, a centred text would jump to and fro.
    const char* const cursor = std::fmod(Now().realTime, 1.0) < 0.5 ? "|" : "<color=#00000000>|";
    if (label) label->text = PlainText(text) + (HasFocus() ? cursor : "");
    if (!HasFocus()) return;
    for (const Touch& touch : GetTouches()) {
        const Box* box = GetObject().Get<Box>();
        if (touch.phase == TouchPhase::Down && !box->GetScreenArea().Contains(touch.position)) return Leave();
    }
}

// A window may close while somebody is typing in it. Then the keyboard must not stay.
void TextInput::Disabled() {
    if (HasFocus()) focused = {};
}

void SendText(std::string_view typed) {
    if (!focused) return;
    std::string text = focused->text;
    std::size_t letters = std::ranges::count_if(text, BeginsLetter);
    for (const char byte : KeepShownLetters(typed)) {
        if (static_cast<unsigned char>(byte) < ' ') continue;
        if (BeginsLetter(byte) && ++letters > focused->maximumLetters) break;
        text += byte;
    }
    focused->SetText(text);
}

void SendTextKey(TextKey key) {
    if (!focused) return;
    if (key == TextKey::Enter) return Leave();
    std::string text = focused->text;
    while (!text.empty() && !BeginsLetter(text.back())) text.pop_back();
    if (!text.empty()) text.pop_back();
    focused->SetText(text);
}

TextInput* GetFocusedInput() { return focused.Get(); }
