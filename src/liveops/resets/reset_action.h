#pragma once

#include "engine/objects/object.h"

// Applies the days, weeks, months and years that the server said were due when the game loaded, and tells the
// server so. Runs once each time the main screen starts, and has the game loaded anew after midnight.
//
// A period is renewed once, whatever gets lost on the way: its number is saved together with what it renewed,
// and the server hears of it only behind that save. Where that word is lost, the next start only repeats it.
class ResetAction : public Component {
public:
    void Start() override { StartRoutine(DoResets()); }

private:
    Routine DoResets();
};

void BuildResets();
