#pragma once

#include <functional>
#include <string>

class Asset;

// Calls `change`, which edits the skin, and writes the changed fields into the content file that contains the
// skin. The rest of that file stays exactly as its authors wrote it.
//
// Returns why that failed, or an empty text. After a failure, file and skin are as they were before.
std::string SaveSkin(Asset& skin, const std::string& contentFolder, const std::function<void()>& change);
