#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "framework/instance.h"

// Converts records to JSON text and back. Creates no class other than the one that the caller names. No
// feature uses this yet: saves have a format of their own (savecodec/save_groups.cpp).
struct InstanceSerializer {
    template <class Record>
    static std::string SerializeInstance(Record& record) {
        return WriteFields([&](FieldList& fields) { record.Fields(fields); });
    }
    // Returns null if the text has any faults.
    template <class Record>
    static std::shared_ptr<Record> DeserializeInstance(std::string_view text) {
        auto record = std::make_shared<Record>();
        const auto faults = ReadFields(text, [&](FieldList& fields) { record->Fields(fields); });
        return faults.empty() ? record : nullptr;
    }
};
