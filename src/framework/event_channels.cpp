#include "framework/event_channels.h"

#include "platform/log.h"

const AssetClasses<EmptyEventSO, IntegerEventSO, StringEventSO, TransformEventSO> classes;

void StringEventSO::Fields(FieldList& fields) {
    GameEventSO::Fields(fields);
    fields("showDebugs", showDebugs);
}

void StringEventSO::RaiseStringListener(const std::string& value) {
    if (showDebugs) LogInfo("String Event with: " + value);
    genericEvent.Raise(value);
}
