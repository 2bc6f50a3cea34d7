#pragma once

class Object;

// Builds the bar below a fight, and the managers that fire the skills in its slots, the ultimate and the
// hero's own skill. Any scene with a battlefield can use it, even without the campaign. Returns the bar's
// canvas.
Object& BuildSkillBar();

// Builds the manager that equips skills, for the hero's SKILLS page. Only for the main mode.
void BuildSkillInventory();
