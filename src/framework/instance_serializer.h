#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "framework/instance.h"

// Records as JSON text, for saves that are no list of numbers. Only classes that the caller names are made,
// and what a text names wrongly is left out.
struct InstanceSerializer {
    template <class Record>
    static std::string SerializeInstance(Record& record) {
        return WriteFields([&](FieldList& fields) { record.Fields(fields); });
    }
    // None when the text is no record.
    template <class Record>
    static std::shared_ptr<Record> DeserializeInstance(std::string_view text) {
        auto record = std::make_shared<Record>();
        const auto faults = ReadFields(text, [&](FieldList& fields) { record->Fields(fields); });
        return faults.empty() ? record : nullptr;
    }
};
