#pragma once

#include <string>

// Chooses the game's server: the one at `url` or, without that, the one inside this program, with its data in
// `folder`. The content must already be loaded.
void ChooseServer(const std::string& folder, const std::string& url = "");
