#pragma once

#include "engine/interface/build.h"

// One line that slides in at the top for a moment: what opens a lock, why a defeat came, what was copied.
class UnlockInformationDisplay : public Component {
public:
    // It sinks into the strip of sky between the shelf of events and a boss's life: both stay in sight. A
    // mode that has something there puts it lower.
    float shownTop = 243;
    float fadeOutStart = 1.5f;     // seconds it stays,
    float fadeOutDuration = 0.5f;  // and fades
    bool messageDone = false;      // a notice has been seen to its end; who waits for one clears it first

    void Wake() override;

    // "Coming soon!" where there is nothing to say. A notice still on its way gives place at once.
    void StartSequence(std::string specification);
    void Hide();

private:
    Routine FadeOut();

    Box* rest = nullptr;
    Group* fadingSurface = nullptr;
    Label* information = nullptr;
};

// Shows the line on the banner of the running mode.
void ShowNotice(std::string text);

void BuildNotices();
