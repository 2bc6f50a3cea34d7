#pragma once

// Puts film marks on the buttons where a video can make up for a shortage. They are the badges
// "Gems video/Little summon", "Gems video/Big summon", "Gems video/Mastery", "Gems video/Research" and
// "Energy video". The mine and the hero's page turn their own buttons into offers.
void BuildLowResourceBadges();
