// The player's whole state, as it is in a save.

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <functional>
#include <set>

#include "devtools/play/script/conditions.h"
#include "devtools/play/shares.h"
#include "platform/application.h"
#include "platform/files.h"
#include "records/player/player.h"
#include "savecodec/save_groups.h"

namespace {

// Does not use the codec, which would also add to the time played.
std::string WriteState() {
    if (!GetPlayerData()) return {};
    SaveTextWriter writer;
    GroupList groups(writer);
    VisitSaveGroups(groups);
    groups.CloseAll();
    return writer.Take();
}

// Returns the elements without their order, because some lists are sorted for the screen.
std::multiset<std::string_view> ListElements(std::string_view group) {
    std::multiset<std::string_view> elements;
    while (const auto element = CutPiece(group, elementsSeparator)) elements.insert(*element);
    return elements;
}

// Lists the numbers of the groups for which the comparison is true, from 1. Leaves out those in `passedOver`.
template <class Comparison>
std::optional<Reading> CompareGroups(const Words& passedOver) {
    const std::string before = GetNote({"save"}), now = WriteState();
    if (before.empty() || now.empty()) return {};
    const SaveGroups groupsBefore(before), groupsNow(now);
    std::vector<int> numbers;
    for (int group = 0; group < saveGroupCount; ++group) {
        if (std::ranges::count(passedOver, std::to_string(group + 1)) > 0) continue;
        if (Comparison()(ListElements(groupsBefore.texts[group]), ListElements(groupsNow.texts[group])))
            numbers.push_back(group + 1);
    }
    return fmt::format("{}", fmt::join(numbers, " "));
}

// Lists all elements with a value that is negative or not a number. No save may contain any.
std::string ListAbsurdElements() {
    const std::string state = WriteState();
    const SaveGroups groups(state);
    std::vector<std::string_view> absurd;
    for (int group = 0; group < saveGroupCount; ++group) {
        if (static_cast<SaveGroup>(group) == SaveGroup::PlayerName) continue;  // a name may be any text
        for (const std::string_view element : ListElements(groups.texts[group])) {
            for (const char* trace : {"~-", "~NaN", "~nan", "~Inf", "~inf"}) {
                if (element.find(trace) != std::string_view::npos) absurd.push_back(element);
            }
        }
    }
    return fmt::format("{}", fmt::join(absurd, " "));
}

// Starts a new line after each group, so that people can compare files of saves.
std::string KeepSave(const Words& words) {
    std::string lines;
    for (const char sign : WriteState()) lines += sign == groupsSeparator ? "*\n" : std::string(1, sign);
    return !lines.empty() && WriteFile(words[0], lines) ? "" : "needs a player, and a file to write";
}

std::string BringSave(const Words& words) {
    if (GetPlayerData()) return "there is a player already";
    std::string text = ReadFile(words[0]).text;
    std::erase(text, '\n');
    return !text.empty() && WriteFile(TheApplication().dataFolder + "/save.txt", text) ? "" : "no save there";
}

const RegisteredReading readings[] = {
    {"save", "the whole save, as text", WriteState},
    {"changed", "the groups of the save that differ since `note save`, from 1: changed except 2 21",
     CompareGroups<std::not_equal_to<>>},
    {"unchanged", "the groups of the save that are the same as at `note save`",
     CompareGroups<std::equal_to<>>},
    {"absurd", "values in the save that are negative or not a number", ListAbsurdElements},
};
const RegisteredCommand commands[] = {
    {"keepsave late.txt", "writes the save to this file", KeepSave},
    {"bringsave late.txt", "starts from this save; must be the first command", BringSave},
};

}  // namespace
