#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

// Shared by the interfaces of all outside services. Each service has a header with what the game asks of it,
// and a local stand-in that looks like the real service to the game (stand_in.h). A phone build would link
// the real services instead.

using ServiceFields = std::vector<std::pair<std::string, std::string>>;

// How a request to a service ended.
struct ServiceOutcome {
    enum class Kind { Completed, Cancelled, Failed };
    Kind kind = Kind::Completed;
    int errorCode = 0;  // the service's own code; 0 if the error came from elsewhere
    std::string error = {};

    bool IsCompleted() const { return kind == Kind::Completed; }
};
using ServiceAnswer = std::function<void(const ServiceOutcome&)>;
