#pragma once

// How the main screen is divided, in units from its top. The fight ends just above the purse.
constexpr float folderTabsTop = 724;  // an open page's folder tabs cover the lower edge of the fight
constexpr float purseTop = 826;
constexpr float belowPurse = 900;
constexpr float belowSkills = 1078;
constexpr float footHeight = 164;  // the bar with the six tabs, at the bottom

// On a wider screen, purse and skills stay in a column in the middle.
constexpr float mainColumnWidth = 1080;
