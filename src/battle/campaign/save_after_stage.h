#pragma once

// A won stage is worth a save of its own.
void BuildSaveAfterStage();
