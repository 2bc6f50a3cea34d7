#pragma once

#include <deque>
#include <string>

#include "platform/services/service.h"

// Stands in for an outside service: logs what the game asks of it, and can be made to fail.
class StandIn {
public:
    enum class Mood { Works, Fails, Cancels, IsLate };

    explicit StandIn(std::string name);

    const std::string name;
    Mood mood = Mood::Works;

    void Note(std::string line, const ServiceFields& fields = {}) const;
    // Calls `answer` a moment later, with the outcome that `mood` determines.
    void Answer(ServiceAnswer answer) const;
    // Returns the file for what the service remembers after the app has ended.
    std::string GetFile() const;
};

// Sets the folder for the files of all services.
void OpenServices(const std::string& folder);

// For play scripts and tests: {"videos", "fails"} makes the videos fail. The other moods are "works",
// "cancels" for a player who cancels, and "late" for an answer that comes much later than usual. Returns
// what is wrong with the words, or nothing.
std::string TellService(const std::vector<std::string>& words);

// The latest requests to all services, with the newest at the end, such as "analytics: ACCOUNT:DELETE".
const std::deque<std::string>& GetServiceNotes();
