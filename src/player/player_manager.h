#pragma once

#include "engine/objects/object.h"

// Makes sure that there is a player after every load.
class PlayerManager : public Component {
public:
    void CheckIfPlayerInitialized();

    void Enabled() override;
    void Disabled() override;
};
