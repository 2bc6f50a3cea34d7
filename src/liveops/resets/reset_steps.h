#pragma once

// The steps of a daily and a weekly reset, in the order in which they run.
enum class ResetStep {
    DailyQuests,
    AdSummons,
    DungeonKeys,
    DailyIAP,
    DailySeasonPassQuests,
    DailyLogin,
    DailyRouletteSpins,
    VIPRouletteSpins,
    DailyChallenge,
    NotEnoughResourcesAdTries,
    WorldBossKeys,
    Mailbox,
    DaysEntered,
    DoubleSpeed,

    WeeklyIAP,
    WeeklySeasonPassQuests,
    PickaxeRewards,
    RankableVariables,
};

// Defines what a step does. Most steps are in reset_steps.cpp, others with their feature:
//
//     const RegisteredResetStep dailyOffers(ResetStep::DailyIAP, ResetDailyIAP);
//
// A step only changes records. `ResetAction` saves them and tells the server.
struct RegisteredResetStep {
    RegisteredResetStep(ResetStep step, void (*renew)());
};

// Each of these runs the steps of its period, if it has any, then raises the period's event.
void DailyReset();
void WeelkyReset();
void MonthlyReset();
void YearlyReset();
