#pragma once

#include "engine/objects/object.h"

// Applies the daily, weekly, monthly and yearly resets that the server called due when the game loaded, and
// confirms them. Runs each time the main screen starts, and reloads the game after midnight.
//
// A reset is applied only once, whatever gets lost on the way: the period's number is saved together with the
// renewed records, and the server is told only after that save. If that message is lost, the next start
// repeats only the message.
class ResetAction : public Component {
public:
    void Start() override { StartRoutine(DoResets()); }

private:
    Routine DoResets();
};

void BuildResets();
