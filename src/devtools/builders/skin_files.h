#pragma once

#include <functional>
#include <string>

class Asset;

// Lets `change` alter a skin, and writes the fields that it altered into the content file that holds the
// skin. Every other letter of that file stays as its authors left it.
//
// Answers why that failed, or nothing. After a failure, file and skin are as they were.
std::string SaveSkin(Asset& skin, const std::string& contentFolder, const std::function<void()>& change);
