#include "startup/loading/initial_analytics_action.h"

#include "platform/services/analytics.h"
#include "startup/loading/initial_check_action.h"

void InitialAnalyticsAction::InitializeAnalytics() {
    StartAnalytics();
    Singleton<InitialCheckAction>::get()->InitialLoad();
}
