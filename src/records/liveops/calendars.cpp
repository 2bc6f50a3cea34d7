#include "records/liveops/calendars.h"

const AssetClasses<DailyLoginDataSO, DailyResetDataContainerSO, DailyResetDataContainerInstanceListSO,
                   ProgressionRewardsLootSO>
    calendarClasses;

std::shared_ptr<DailyResetDataContainerInstance> DailyResetDataContainerInstanceListSO::GetInstanceByID(
    std::string_view searchedID) const {
    for (const auto& container : GetItems()) {
        if (container->GetModel()->ID == searchedID) return container;
    }
    return nullptr;
}
