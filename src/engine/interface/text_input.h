#pragma once

#include "engine/interface/label.h"
#include "engine/interface/touch.h"

// A line of text that the player can edit. A tap on it gives it the keyboard focus, and a tap elsewhere takes
// the focus away.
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
    void Disabled() override;
};

// The window and play scripts call these when somebody types.
void SendText(std::string_view typed);
enum class TextKey { Backspace, Enter };
void SendTextKey(TextKey key);
TextInput* GetFocusedInput();  // null if the keyboard is not needed
