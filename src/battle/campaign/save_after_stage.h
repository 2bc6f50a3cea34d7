#pragma once

// Saves the game soon after the player has won a stage, except for the last one of a round.
void BuildSaveAfterStage();
