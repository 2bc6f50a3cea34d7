#include "framework/state_machine.h"

State& StateMachine::GetState(std::string_view stateKey) {
    for (State& state : states) {
        if (state.name == stateKey) return state;
    }
    return states.emplace_back(State{std::string(stateKey)});
}

bool StateMachine::IsActiveState(std::string_view stateKey) const {
    for (const State& state : states) {
        if (state.isActive) return state.name == stateKey;
    }
    return false;
}

void StateMachine::SetStateActive(std::string_view stateKey) {
    State& activated = GetState(stateKey);
    for (State& state : states) state.isActive = &state == &activated;
    OnStateActivated.Raise(activated);
}
