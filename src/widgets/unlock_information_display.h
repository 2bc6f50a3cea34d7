#pragma once

#include "engine/interface/build.h"

// One line that slides in at the top for a moment: what opens a lock, why a fight was lost, what was copied.
class UnlockInformationDisplay : public Component {
public:
    // The notice slides down into the strip of sky between the shelf of buttons and a boss's health bar, so
    // that both stay visible. Modes that show something else there put the notice lower.
    float shownTop = 243;
    float fadeOutStart = 1.5f;     // seconds that the notice stays after sliding in
    float fadeOutDuration = 0.5f;  // seconds that the fade takes
    bool messageDone = false;      // a notice was shown to its end; clear this before waiting for one

    void Wake() override;

    // Shows "Coming soon!" if the text is empty. Replaces a notice that is still showing.
    void StartSequence(std::string specification);
    void Hide();

private:
    Routine FadeOut();

    Box* rest = nullptr;
    Group* fadingSurface = nullptr;
    Label* information = nullptr;
};

// Shows the line on the banner of the current mode.
void ShowNotice(std::string text);

// For controls that throw something away. One tap may be a mistake, so this asks for a second one.
class SecondTap {
public:
    // Returns true for the second tap, if it comes within three seconds. Otherwise, shows this request.
    bool IsMade(std::string request);

private:
    double endsAt = 0;
};

void BuildNotices();
