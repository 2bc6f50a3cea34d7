#pragma once

// Saves the game soon after a stage is won.
void BuildSaveAfterStage();
