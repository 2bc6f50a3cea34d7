#pragma once

enum class Blow { Light, Medium, Heavy };

// The street shakes and the phone trembles, as far as the player's settings let them.
void FeelBlow(Blow blow);
