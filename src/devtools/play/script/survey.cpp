#include "devtools/play/script/survey.h"

#include <fmt/format.h>

#include <algorithm>

#include "devtools/play/shares.h"
#include "engine/interface/controls.h"
#include "engine/screen.h"
#include "widgets/badges.h"
#include "widgets/page_tabs.h"
#include "widgets/simple_panel.h"

namespace {

constexpr float secondsToOpen = 1, secondsToClose = 0.3f;

std::vector<Sight> ListSightsOf(const std::string& window) {
    std::vector<Sight> sights;
    for (const RegisteredVisit* visit : ListShares<RegisteredVisit>()) {
        if (visit->name == window) sights.push_back({window, visit->open});
    }
    for (const PageSO* page : AllAssets<PageSO>()) {
        if (page->window == window)
            sights.push_back({window + " " + page->ID, [=] { OpenScreen(window, page->ID); }});
    }
    if (sights.empty()) sights.push_back({window, [=] { OpenScreen(window); }});
    return sights;
}

std::string Survey(const Words& words) {
    Words faults;
    std::string report;
    for (const Sight& sight : ListSights()) {
        sight.open();
        PlayFor(secondsToOpen);
        // The main screen is behind all windows, so each of its faults is reported only once.
        for (const std::string& fault : FindLayoutFaults()) {
            if (std::ranges::count(faults, fault) > 0) continue;
            faults.push_back(fault);
            report += fmt::format("\n    {}: {}", sight.name, fault);
        }
        if (!words.empty() && !WritePng(TakePicture(GetScreenSize()), words[0] + "/" + sight.name + ".png")) {
            return "no picture can be written there";
        }
        CloseAllScreens();
        PlayFor(secondsToClose);
    }
    for (const std::string& badge : ListBadgesWithoutMark())
        report += fmt::format("\n    no mark shows the red dot {}", badge);
    return report;
}

const RegisteredCommand survey(
    "survey [FOLDER]",
    "opens every window, and fails where one does not fit or a red dot is misspelt; keeps pictures", Survey);

}  // namespace

std::vector<Sight> ListSights() {
    std::vector<Sight> sights;
    for (const RegisteredScreen* screen : ListScreens()) {
        if (!screen->isWindow) continue;
        for (const Sight& sight : ListSightsOf(screen->name)) {
            if (sight.open) sights.push_back(sight);
        }
    }
    return sights;
}
