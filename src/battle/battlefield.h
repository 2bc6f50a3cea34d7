#pragma once

// What a fight is made of. Side modes call `BuildBattlefield`, and `BuildTimeline` if they run against a
// clock, and bring their own rules; only the main battle has the campaign.

// The street, the soldier, the wave engine and all that they need.
void BuildBattlefield();

// Waves, stages and bosses of the campaign, with the strip, the banners and the tips that belong to them.
void BuildCampaign();
