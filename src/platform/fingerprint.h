#pragma once

#include <string>
#include <string_view>

// A short name for a long text. Fingerprints are saved, so they are the same in every build of the game.
std::string Fingerprint(std::string_view text);
