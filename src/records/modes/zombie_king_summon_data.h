#pragma once

// What one summon at the zombie king's gives: the odds of each rarity in percent, and how many cards.
struct ZombieKingSummonData {
    float CommonPercentage = 0;
    float UncommonPercentage = 0;
    float RarePercentage = 0;
    float EpicPercentage = 0;
    int CardsToSummonPerLevel = 0;
};
