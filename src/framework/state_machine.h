#pragma once

#include <list>
#include <string>
#include <string_view>

#include "engine/objects/event.h"

struct State {
    std::string name;
    bool isActive = false;
};

// Named states, one of which is active: a skill is "Executing" or in "Cooldown". States are created when they
// are first needed. At the beginning, none is active.
class StateMachine {
public:
    Event<const State&> OnStateActivated;  // even if the state was already active

    void SetStateActive(std::string_view stateKey);
    bool IsActiveState(std::string_view stateKey) const;
    State& GetState(std::string_view stateKey);

private:
    std::list<State> states;  // a list, because states must not move while listeners hold them
};
