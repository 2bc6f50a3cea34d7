#pragma once

#include <string_view>

#include "engine/content/asset.h"

bool IsWindowName(std::string_view name);

// For the `Check` of content that names a window: a misspelt name does not wait for the first press.
void CheckWindowName(const ContentComplaint& complain, std::string_view field, std::string_view name);
// Switches that check on, before content is loaded. Only the whole game can: a room that is tested alone
// lacks the windows of those above it.
void ExpectAllWindows();
