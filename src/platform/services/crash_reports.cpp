#include "platform/services/crash_reports.h"

#include "platform/services/stand_in.h"

namespace {
StandIn service("crash_reports");
}

void SetCrashReportUser(const std::string& userId) { service.Note("user " + userId); }
void SetCrashCollection(CrashCollection collection) {
    service.Note(collection == CrashCollection::On ? "on" : "off");
}
