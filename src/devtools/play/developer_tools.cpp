// For scripts that test the developers' pages and builders. They start with `# options: --developer`.

#include <fmt/format.h>

#include <filesystem>

#include "devtools/play/shares.h"
#include "engine/content/content.h"
#include "engine/keys.h"
#include "platform/application.h"
#include "platform/files.h"
#include "records/visuals/skins.h"
#include "widgets/small_components.h"

namespace {

double CountIn(const std::string& text, const std::string& words) {
    double count = 0;
    for (std::size_t at = text.find(words); at != text.npos; at = text.find(words, at + 1)) ++count;
    return count;
}

// Makes a reading of how often a text contains the word that the script names.
auto Count(std::string (*read)()) {
    return [read](const Words& words) -> std::optional<Reading> {
        if (words.size() != 1) return {};
        return CountIn(read(), words[0]);
    };
}

std::optional<Reading> CountLines(const Words& words) {
    if (words.size() != 1) return {};
    const std::string text = ReadFile(TheApplication().dataFolder + "/" + words[0]).text;
    return CountIn(text, "\n") + (text.empty() || text.ends_with('\n') ? 0 : 1);
}

std::optional<Reading> ReadSkin(const Words& words) {
    if (words.empty() || words.size() > 2) return {};
    Asset* skin = FindAsset<ModularSkinSO>(words[0]);
    if (!skin) skin = FindAsset<ModularZombieSkinSO>(words[0]);
    if (!skin) return {};
    const std::string fields = WriteFields([skin](FieldList& list) { skin->Fields(list); });
    return words.size() == 1 ? Reading(fields) : CountIn(fields, words[1]);
}

std::optional<Reading> ReadDebugSwitches() {
    const auto* debug = Singleton<DebugManager>::get();
    if (!debug) return {};
    return fmt::format("{:d}{:d}{:d}", debug->isAnalyticsDebugOn, debug->isServerDebugOn,
                       debug->isGameModeDebugOn);
}

const RegisteredReading readings[] = {
    {"logged", "how often these words are in the log: expect logged \"All good\" > 0",
     Count([] { return ReadFile(TheApplication().dataFolder + "/log.txt").text; })},
    {"copied", "how often these words are in the clipboard", Count([] { return GetLastCopiedText(); })},
    {"filelines", "how many lines one of the player's files has: filelines CalculateGold.json", CountLines},
    {"skin", "all fields of a skin, or how often a word is in them: expect skin rook Mohawk = 1", ReadSkin},
    {"debugs", "which of the three extra logs are on: 010", ReadDebugSwitches},
};

std::string CopyContent(const Words&) {
    namespace fs = std::filesystem;
    const std::string copy = TheApplication().dataFolder + "/content";
    std::error_code fault;
    fs::copy(TheApplication().contentFolder, copy,
             fs::copy_options::recursive | fs::copy_options::overwrite_existing, fault);
    if (fault) return fault.message();
    TheApplication().contentFolder = copy;
    return {};
}

std::string MoveKey(const Words& words) {
    if (words[1] != "down" && words[1] != "up") return "say down or up";
    words[1] == "down" ? HoldKey(words[0]) : ReleaseKey(words[0]);
    return PlayUntilHeard();
}

const RegisteredCommand commands[] = {
    {"copycontent", "from now on the builders save into a copy of the content, which a restart loads",
     CopyContent},
    {"holdkey T down", "keeps a key down, until: holdkey T up", MoveKey},
    {"emptyfile CalculateGold.json", "creates an empty file in the player's folder",
     [](const Words& words) {
         return WriteFile(TheApplication().dataFolder + "/" + words[0], "") ? "" : "cannot be written";
     }},
};

}  // namespace
