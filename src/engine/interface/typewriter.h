#pragma once

#include <string>

#include "engine/interface/label.h"

// Empties the label and writes the text into it letter by letter. A mark-up tag appears as a whole, in the
// time of one letter. A tag without its ">" ends the text.
//
//     typing.Stop();
//     typing = StartRoutine(TypeOut(line, "Hold the <color=#FF0000>line</color>!"));
Routine TypeOut(Ref<Label> label, std::string text, float secondsPerLetter = 0.025f);
