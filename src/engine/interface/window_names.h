#pragma once

#include <string_view>

#include "engine/content/asset.h"

bool IsWindowName(std::string_view name);

// Call this from the `Check` of content that names a window, so that a misspelt name is found before anybody
// presses the button.
void CheckWindowName(const ContentComplaint& complain, std::string_view field, std::string_view name);
