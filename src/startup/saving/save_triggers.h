#pragma once

#include "engine/objects/object.h"

// Allows or forbids saving when its scene opens.
class AllowSaveAction : public Component {
public:
    bool allowData = false;
    void Wake() override;

private:
    Routine AllowSaveSequence();
};

// Loads the player's state when its scene opens. No scene uses this yet: the loading screen
// loads the state.
class LoadOnStart : public Component {
public:
    void Wake() override;
};

// Calls `SaveAll` every few seconds, which saves only if the last save was long enough ago.
class SaveAllEveryXSecondsAction : public Component {
public:
    float secondsToSaveAll = 3;
    void Start() override;

private:
    Routine SaveAllSequence();
};

// Saves when the app loses the focus. This may be the last chance, because the app may never get it back.
class SaveOnLostFocus : public Component {
public:
    void Focused(bool focused) override;
};
