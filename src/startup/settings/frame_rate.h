#pragma once

// A phone draws 30 pictures a second to spare its battery, or 60 if the player wants it. A computer draws as
// many as its display shows.
void ApplyFrameRate();
