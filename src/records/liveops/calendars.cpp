#include "records/liveops/calendars.h"

const AssetClasses<DailyLoginDataSO, DailyResetDataContainerSO, DailyResetDataContainerInstanceListSO>
    calendarClasses;

std::shared_ptr<DailyResetDataContainerInstance> DailyResetDataContainerInstanceListSO::GetInstanceByID(
    std::string_view searchedID) const {
    for (const auto& container : GetItems()) {
        if (container->GetModel()->ID == searchedID) return container;
    }
    return nullptr;
}

Event<>& OnDailyReset() {
    static Event<> event;
    return event;
}

Event<>& OnWeeklyReset() {
    static Event<> event;
    return event;
}

Event<>& OnMonthlyReset() {
    static Event<> event;
    return event;
}

Event<>& OnYearlyReset() {
    static Event<> event;
    return event;
}

Event<>& OnResetActionEnded() {
    static Event<> event;
    return event;
}
