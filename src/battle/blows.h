#pragma once

enum class Blow { Light, Medium, Heavy };

// Shakes the camera, if the player's settings allow it. The phone does not vibrate, because fights run by
// themselves for hours.
void FeelBlow(Blow blow);
