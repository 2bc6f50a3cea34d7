#pragma once

#include <string>

// Small settings and marks of this device, a number or a text under a name. Kept in one file; a change
// reaches the disk with the end of the frame it was made in.
namespace preferences {

void Open(const std::string& file);

bool Has(const std::string& key);
// What was set as the other kind, or never, reads as `missing`.
int GetInt(const std::string& key, int missing = 0);
std::string GetText(const std::string& key, const std::string& missing = "");

void SetInt(const std::string& key, int value);
void SetText(const std::string& key, const std::string& value);
void Delete(const std::string& key);
void DeleteAll();

// Writes what changed since the last time, if anything did. The frame loop calls it; a failed write is tried
// again some seconds later.
void Flush();

}  // namespace preferences
