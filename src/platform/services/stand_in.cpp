#include "platform/services/stand_in.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/finished_work.h"
#include "platform/log.h"

namespace {

constexpr std::size_t notesKept = 1000;
constexpr double answerSeconds = 0.1;
constexpr double lateSeconds = 20;

std::string folder;
std::deque<std::string> notes;

// A function, because the stand-ins add themselves before `main` runs.
std::vector<StandIn*>& All() {
    static std::vector<StandIn*> all;
    return all;
}

}  // namespace

StandIn::StandIn(std::string name) : name(std::move(name)) { All().push_back(this); }

void StandIn::Note(std::string line, const ServiceFields& fields) const {
    for (const auto& [field, value] : fields) line += fmt::format(" {}={}", field, value);
    notes.push_back(name + ": " + line);
    if (notes.size() > notesKept) notes.pop_front();
    LogInfo(notes.back());
}

void StandIn::Answer(ServiceAnswer answer) const {
    ServiceOutcome outcome;
    if (mood == Mood::Fails) outcome = {ServiceOutcome::Kind::Failed, 1, name + " is not available"};
    if (mood == Mood::Cancels) outcome = {ServiceOutcome::Kind::Cancelled};
    FinishAfter(mood == Mood::IsLate ? lateSeconds : answerSeconds, [answer = std::move(answer), outcome] {
        if (answer) answer(outcome);
    });
}

std::string StandIn::GetFile() const { return folder + "/" + name + ".json"; }

void OpenServices(const std::string& path) { folder = path; }

std::string TellService(const std::vector<std::string>& words) {
    const std::pair<std::string, StandIn::Mood> moods[] = {{"works", StandIn::Mood::Works},
                                                           {"fails", StandIn::Mood::Fails},
                                                           {"cancels", StandIn::Mood::Cancels},
                                                           {"late", StandIn::Mood::IsLate}};
    if (words.size() != 2) return "say: videos fails";
    const auto service = std::ranges::find(All(), words[0], &StandIn::name);
    if (service == All().end()) return "there is no service " + words[0];
    for (const auto& [word, mood] : moods) {
        if (word != words[1]) continue;
        (*service)->mood = mood;
        return {};
    }
    return "a service works, fails, cancels or is \"late\"";
}

const std::deque<std::string>& GetServiceNotes() { return notes; }
