#pragma once

constexpr float showroomFightHeight = 800;  // of the screen, from its upper edge

void CreateShowroomFight();
