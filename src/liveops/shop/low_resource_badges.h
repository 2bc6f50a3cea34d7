#pragma once

// Puts a film icon on the buttons where a video can make up for a shortage. These are the badges "Gems
// video/Little summon", "Gems video/Big summon", "Gems video/Mastery", "Gems video/Research" and "Energy
// video". The mine and the hero's page turn their own buttons into offers instead.
void BuildLowResourceBadges();
