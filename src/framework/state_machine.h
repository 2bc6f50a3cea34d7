#pragma once

#include <list>
#include <string>
#include <string_view>

#include "engine/objects/event.h"

struct State {
    std::string name;
    bool isActive = false;
};

// Named states of which one is active: a skill is "Executing" or in "Cooldown". States are made when they are
// first needed; at the beginning none is active.
class StateMachine {
public:
    Event<const State&> OnStateActivated;  // also when the state was active already

    void SetStateActive(std::string_view stateKey);
    bool IsActiveState(std::string_view stateKey) const;
    State& GetState(std::string_view stateKey);

private:
    std::list<State> states;  // grows without moving those that listeners hold
};
