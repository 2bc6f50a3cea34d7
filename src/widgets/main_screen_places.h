#pragma once

// How the main screen is divided, in units from its top. The fight fills what lies above the folder tabs.
constexpr float folderTabsTop = 724;  // those of an open tab stand on the road
constexpr float purseTop = 826;
constexpr float belowPurse = 900;
constexpr float belowSkills = 1078;
constexpr float footHeight = 164;  // the bar with the six tabs, at the bottom

// Purse and skills keep to a column in the middle of a wider screen.
constexpr float mainColumnWidth = 1080;
