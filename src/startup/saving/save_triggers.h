#pragma once

#include "engine/objects/object.h"

// Opens or closes the way to saving when its scene opens. The only switch that opens it.
class AllowSaveAction : public Component {
public:
    bool allowData = false;
    void Wake() override;

private:
    Routine AllowSaveSequence();
};

// Loads the player's state when its scene opens, where no loading screen does.
class LoadOnStart : public Component {
public:
    void Wake() override;
};

// Asks for a throttled save, again and again.
class SaveAllEveryXSecondsAction : public Component {
public:
    float secondsToSaveAll = 3;
    void Start() override;

private:
    Routine SaveAllSequence();
};

// Leaving the app is the last chance to save: it may never come back.
class SaveOnLostFocus : public Component {
public:
    void Focused(bool focused) override;
};
