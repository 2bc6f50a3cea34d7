#pragma once

enum class Blow { Light, Medium, Heavy };

// The street shakes, if the player's settings let it. The phone lies still: fights go on by themselves, for
// hours.
void FeelBlow(Blow blow);
