#pragma once

class Object;

// The bar below a fight with all that it fires: the slots' skills, the ultimate and the hero's own skill.
// For every scene that has a battlefield; it needs no campaign. Answers its canvas.
Object& BuildSkillBar();

// What equips skills, behind the SKILLS page of the hero. For the main mode.
void BuildSkillInventory();
