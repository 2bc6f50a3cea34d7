#pragma once

class HordeSurvivalManager;

void BuildSurvivalHud(HordeSurvivalManager& run);
