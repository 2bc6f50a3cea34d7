#pragma once

#include <string_view>

#include "engine/content/asset.h"

bool IsWindowName(std::string_view name);

// For the `Check` of content that names a window: a misspelt name does not wait for the first press.
void CheckWindowName(const ContentComplaint& complain, std::string_view field, std::string_view name);
