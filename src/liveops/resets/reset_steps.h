#pragma once

// What a new day and a new week renew, in their order.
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

// Says what a step does. Those that need no more than a record stand in reset_steps.cpp; any other stands
// with its feature:
//
//     const RegisteredResetStep dailyOffers(ResetStep::DailyIAP, ResetDailyIAP);
//
// A step changes records and nothing else: the save behind it, and the server, are `ResetAction`'s.
struct RegisteredResetStep {
    RegisteredResetStep(ResetStep step, void (*renew)());
};

// Each ends with the event of its period.
void DailyReset();
void WeelkyReset();
void MonthlyReset();
void YearlyReset();
