#pragma once

class HordeDefenseManager;

void BuildDefenseHud(HordeDefenseManager& run);
