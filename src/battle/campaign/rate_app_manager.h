#pragma once

#include "engine/interface/canvas.h"

// Asks once, after a boss has fallen, whether the player would rate the game.
class RateAppManager : public Component {
public:
    void Wake() override;
    void Start() override;
    void StartPanelRateApp();

private:
    Routine AskAfterVictory();
    void OpenAppRate();
    void HidePanel();

    Group* panelRate = nullptr;
    std::string url;
};

void BuildRatePrompt();
