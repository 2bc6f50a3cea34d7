#pragma once

#include <functional>
#include <string>
#include <string_view>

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

// The mark that something was paid. It reads like any other at once, but reaches the disk only behind a save
// that holds the payment, and asks for that save itself. Pay in the same frame.
void SetWithSave(const std::string& key, int value);
void SetWithSave(const std::string& key, const std::string& value);

// For whoever saves.
bool HasNewMarks();  // set since the last `TakeMarks`
// Goes with the making of a save; `Flush` before that is written. Tell the answer whether it reached the
// disk.
std::function<void(bool isSafe)> TakeMarks(std::string_view save);
bool AreMarksUnderWay(std::string_view save);  // until that answer
// The game may have ended between the writing of this save and that of its marks: they hold all the same.
void RecoverMarks(std::string_view loadedSave);
void ForgetMarks();  // those without a save: their payments are gone with the state that held them

// Writes what changed since the last time, if anything did. The frame loop calls it; a failed write is tried
// again some seconds later.
void Flush();
// For the rare value that must be on the disk before the game goes on. False: it is not.
bool FlushAndWait();

}  // namespace preferences
