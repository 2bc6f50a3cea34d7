#pragma once

#include "engine/interface/label.h"
#include "engine/interface/touch.h"

// A line that the player types. A tap gives it the keyboard, a tap elsewhere takes it away.
class TextInput : public Touchable {
public:
    std::string text;
    std::size_t maximumLetters = 20;
    Ref<Label> label;  // shows the text
    Event<> OnChanged;
    Event<> OnFinished;  // with the enter key, or by a tap elsewhere

    void SetText(std::string text);
    bool HasFocus() const;
    void Focus();

    void Tapped() override { Focus(); }
    void Update() override;
};

// What the keyboard writes, told by the window or a play script.
void SendText(std::string_view typed);
enum class TextKey { Backspace, Enter };
void SendTextKey(TextKey key);
TextInput* GetFocusedInput();  // may be none: then the keyboard can go
