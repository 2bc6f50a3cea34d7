#pragma once

// The parts of a fight. The dungeons and the prologue also call `BuildBattlefield`, and add their own rules.
// Only the main battle has the campaign.

// Builds the street, the soldier, his companions and the wave engine.
void BuildBattlefield();

// Builds the waves, stages and bosses of the campaign, with their strip, banners and tips.
void BuildCampaign();
