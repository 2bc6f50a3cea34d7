#pragma once

#include <string>

// Reports of crashes, with the player they happened to.
void SetCrashReportUser(const std::string& userId);
enum class CrashCollection { Off, On };
void SetCrashCollection(CrashCollection collection);
