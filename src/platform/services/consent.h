#pragma once

#include <string>

// What the player has agreed to. It is kept even if the player starts over.
void SetTermsAccepted(bool accepted);
bool AreTermsAccepted();
void SetConsent(const std::string& purpose, bool granted);
bool HasConsent(const std::string& purpose);  // false if the player was never asked
