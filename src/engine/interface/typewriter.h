#pragma once

#include <string>

#include "engine/interface/label.h"

// Empties the label and writes the text into it letter by letter. A mark-up tag comes whole, in the time of
// one letter; one that is never closed does not come.
//
//     typing.Stop();
//     typing = StartRoutine(TypeOut(line, "Hold the <color=#FF0000>line</color>!"));
Routine TypeOut(Ref<Label> label, std::string text, float secondsPerLetter = 0.025f);
