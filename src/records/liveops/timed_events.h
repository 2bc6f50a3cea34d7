#pragma once

#include "framework/serializable_data_asset.h"

enum class TemporalGameEventType { None, World_Boss };
inline EnumNames NamesOf(TemporalGameEventType) { return {"None", "World_Boss"}; }

// Something that runs for a while. The server names it by its place in the content file, from 1.
class TemporalGameEventSO : public SerializableDataAsset {
public:
    TemporalGameEventType eventType = TemporalGameEventType::None;
    void Fields(FieldList& fields) override;
};

// Which one runs, as the server said at this start. Not saved; found with `Shared`.
class ActiveTemporalGameEvent : public Asset {
public:
    TemporalGameEventSO* activeTemporalGameEvent = nullptr;
};
