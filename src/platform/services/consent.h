#pragma once

#include <string>

// What the player agreed to. Other services read it, and it outlives a new beginning of the game.
void SetTermsAccepted(bool accepted);
bool AreTermsAccepted();
void SetConsent(const std::string& purpose, bool granted);
bool HasConsent(const std::string& purpose);  // false while the player was not asked
