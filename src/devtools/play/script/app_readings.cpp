// Readings about the app as a whole.
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <unistd.h>

#include <fstream>

#include "devtools/play/shares.h"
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
    {"page", "the last web page that the game opened", GetLastOpenedUrl},
    {"quits", "1 once the game is about to quit", [] { return TheApplication().quits; }},
    {"memory", "megabytes that the game uses", MeasureMemory},
    {"routines", "how many routines are running or waiting", [] { return CountRoutines(); }},
    {"errors", "how many errors were logged", [] { return CountLoggedErrors(); }},
};

}  // namespace
