#pragma once

#include <deque>
#include <string>

#include "platform/services/service.h"

// Stands in for an outside service: says in the log what it was asked for, and can be told to fail.
class StandIn {
public:
    enum class Mood { Works, Fails, Cancels, IsLate };

    explicit StandIn(std::string name);

    const std::string name;
    Mood mood = Mood::Works;

    void Note(std::string line, const ServiceFields& fields = {}) const;
    // Answers as the mood is, a moment later.
    void Answer(ServiceAnswer answer) const;
    // Where a service keeps what outlives the app.
    std::string GetFile() const;
};

// The folder for the files of all services.
void OpenServices(const std::string& folder);

// For play scripts and tests: {"videos", "fails"}; also "works", "cancels" for a player who turns away, and
// "late" for an answer that comes when nobody waits for it any more.
// Answers what is wrong with the words, or nothing.
std::string TellService(const std::vector<std::string>& words);

// The last things that services were asked for, the newest at the end, like "analytics: ACCOUNT:DELETE".
const std::deque<std::string>& GetServiceNotes();
