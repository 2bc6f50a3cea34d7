#pragma once

#include "framework/serializable_data_asset.h"

enum class TemporalGameEventType { None, World_Boss };
inline EnumNames NamesOf(TemporalGameEventType) { return {"None", "World_Boss"}; }

// An event that runs for a limited time. The server refers to it by its position in the content file, from 1.
class TemporalGameEventSO : public SerializableDataAsset {
public:
    TemporalGameEventType eventType = TemporalGameEventType::None;
    void Fields(FieldList& fields) override;
};

// The running event. It is set when the game starts, and not saved; get it with `Shared`.
class ActiveTemporalGameEvent : public Asset {
public:
    TemporalGameEventSO* activeTemporalGameEvent = nullptr;
};
