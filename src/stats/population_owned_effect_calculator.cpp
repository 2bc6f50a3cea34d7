#include "stats/population_owned_effect_calculator.h"

#include "records/player/resources.h"
#include "records/shared.h"
#include "records/specialops/population.h"
#include "stats/stat_sources.h"

IdleNumber GetPopulationOwnedATK() {
    const PopulationBonusDataSO* steps = Shared<StatSourcesSO>().popDataSO;
    if (!steps) return {};
    const ResourceAmount* people = Shared<ResourceInstanceListSO>().Find(steps->populationResourceSO);
    return Big(steps->GetBonus(people ? people->amountInteger : 0));
}
