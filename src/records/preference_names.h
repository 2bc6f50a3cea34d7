#pragma once

// Preferences that several files use. If only one file uses a preference, its name is in that file.
namespace preferences {

inline constexpr const char* noAds = "NoAds";                    // 1: the player has paid to remove videos
inline constexpr const char* consentAsked = "GDPRConsent";       // "True" once the player was asked
inline constexpr const char* skillsOnAuto = "SkillsAutoToggle";  // "true" or "false"
inline constexpr const char* hasUpgradedAllGear = "EnhanceAll";  // "true" once "Upgrade all" was pressed
inline constexpr const char* wasAskedToRate = "RateApp";         // 1: do not ask again
// 1 after a win, until the daily quests have counted it.
inline constexpr const char* hasWonSpecialOps = "DidPlayerWonSpecialOps";
inline constexpr const char* renewedDay = "LastDailyReset";  // in days since 1970

}  // namespace preferences
