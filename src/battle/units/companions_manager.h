#pragma once

#include <vector>

#include "engine/objects/object.h"

class CompanionController;
class CompanionInstance;

// Puts the player's companions beside his soldier.
class CompanionsManager : public Component {
public:
    std::vector<Ref<CompanionController>> currentCompanions;

    void Start() override;
    // Call this after every change of the slots.
    void UpdateGameplayCompanions();

private:
    void Place(const std::shared_ptr<CompanionInstance>& companion, Object& position);
};

void BuildCompanions();
