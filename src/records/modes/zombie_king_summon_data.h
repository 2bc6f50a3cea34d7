#pragma once

// What a run against the zombie king pays: the odds of each rarity in percent, and the number of cards.
struct ZombieKingSummonData {
    float CommonPercentage = 0;
    float UncommonPercentage = 0;
    float RarePercentage = 0;
    float EpicPercentage = 0;
    int CardsToSummonPerLevel = 0;
};
