#pragma once

// Preferences that several features read. One that a single file knows has its name there.
namespace preferences {

inline constexpr const char* noAds = "NoAds";                    // 1: the videos are bought away
inline constexpr const char* consentAsked = "GDPRConsent";       // "True" once he has answered
inline constexpr const char* skillsOnAuto = "SkillsAutoToggle";  // "true" or "false"
inline constexpr const char* hasUpgradedAllGear = "EnhanceAll";  // "true" from the first time on
inline constexpr const char* wasAskedToRate = "RateApp";         // 1: never again
// 1 from a win until the daily quests have counted it.
inline constexpr const char* hasWonSpecialOps = "DidPlayerWonSpecialOps";

}  // namespace preferences
