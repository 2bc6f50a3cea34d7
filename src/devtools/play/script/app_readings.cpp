// Readings about the app as a whole.
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <unistd.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "devtools/play/shares.h"
#include "engine/content/content.h"
#include "engine/interface/view_container.h"
#include "engine/objects/scenes.h"
#include "platform/application.h"
#include "platform/log.h"
#include "platform/services/stand_in.h"

namespace {

std::string ListScenes() {
    std::string names;
    for (const Scene* scene : GetLoadedScenes()) names += (names.empty() ? "" : " ") + scene->name;
    return names;
}

// Adds the content's names for the page to its address, because every host has addresses of his own.
std::string DescribeLastPage() {
    std::string text = GetLastOpenedUrl();
    for (const char* id : {"build", "stores"}) {
        for (Asset* asset : FindAssets(id)) {
            const auto fields =
                nlohmann::json::parse(WriteFields([&](FieldList& list) { asset->Fields(list); }));
            for (const auto& [name, value] : fields.items()) {
                if (value == GetLastOpenedUrl()) text += " " + name;
            }
        }
    }
    return text;
}

double MeasureMemory() {
    double total = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> total >> resident;
    return resident * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
}

const RegisteredReading readings[] = {
    {"scenes", "names of the loaded scenes", ListScenes},
    {"screen", "open screens and windows: until screen Settings max 10",
     [] { return fmt::format("{}", fmt::join(ListOpenScreens(), " ")); }},
    {"notes", "the last requests to outside services: expect notes ACCOUNT:DELETE",
     [] { return fmt::format("{}", fmt::join(GetServiceNotes(), " ")); }},
    {"page", "the last web page that the game opened: expect page supportPage", DescribeLastPage},
    {"quits", "1 once the game is about to quit", [] { return TheApplication().quits; }},
    {"memory", "megabytes that the game uses", MeasureMemory},
    {"routines", "how many routines are running or waiting", [] { return CountRoutines(); }},
    {"errors", "how many errors were logged", [] { return CountLoggedErrors(); }},
};

}  // namespace
