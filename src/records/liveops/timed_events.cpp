#include "records/liveops/timed_events.h"

const AssetClasses<TemporalGameEventSO> timedEventClasses;

void TemporalGameEventSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("eventType", eventType);
}
