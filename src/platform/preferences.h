#pragma once

#include <functional>
#include <string>
#include <string_view>

// Small settings and marks of this device: a number or a text under a name. They are kept in one file, and
// changes are written at the end of each frame.
namespace preferences {

void Open(const std::string& file);

bool Has(const std::string& key);
// Return `missing` if the key is not set, or is set to the other kind of value.
int GetInt(const std::string& key, int missing = 0);
std::string GetText(const std::string& key, const std::string& missing = "");

void SetInt(const std::string& key, int value);
void SetText(const std::string& key, const std::string& value);
void Delete(const std::string& key);
void DeleteAll();

// Marks something as paid. The value can be read immediately, but is stored only after a save that includes
// the payment. Starts that save by itself. Pay in the same frame.
void SetWithSave(const std::string& key, int value);
void SetWithSave(const std::string& key, const std::string& value);

// Only the code that saves the game needs these.
bool HasNewMarks();  // set since the last `TakeMarks`
// Call this when a save is made, and `Flush` before that save is written. Then call the returned function
// with whether the save reached the disk.
std::function<void(bool isSafe)> TakeMarks(std::string_view save);
bool AreMarksUnderWay(std::string_view save);  // whether this save has marks, and is still being written
// Stores the marks of the loaded save. The game may have ended after it wrote the save, but before it stored
// them. Or the disk was full, and only the server has this save.
void RecoverMarks(std::string_view loadedSave);
void ForgetMarks();  // drops marks without a save: their payments are lost with the old state

// Writes what changed since the last time, if anything did. The frame loop calls it; a failed write is tried
// again some seconds later.
void Flush();
// For the rare value that must be on the disk before the game goes on. Returns false if it is not.
bool FlushAndWait();

}  // namespace preferences
