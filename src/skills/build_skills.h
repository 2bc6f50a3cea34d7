#pragma once

// The bar below a fight with all that it fires: the slots' skills, the ultimate and the hero's own skill.
// For every scene that has a battlefield; it needs no campaign.
void BuildSkillBar();

// What equips skills, behind the SKILLS page of the hero. For the main mode.
void BuildSkillInventory();
