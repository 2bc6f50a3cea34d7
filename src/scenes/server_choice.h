#pragma once

#include <string>

// Tells the game which server it has: the one inside this program, with its data in `folder`, or with a `url`
// one elsewhere. Content must be loaded.
void ChooseServer(const std::string& folder, const std::string& url = "");
