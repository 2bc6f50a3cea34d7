#include "savecodec/group_list.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "framework/number_text.h"
#include "framework/tarsel_parser.h"
#include "platform/log.h"

std::optional<std::string_view> AttributeList::Next() {
    const auto attribute = CutPiece(rest, attributesSeparator);
    if (attribute || !takesOpenEnd || rest.empty()) return attribute;
    return std::exchange(rest, {});
}

void AttributeList::operator()(int& value, Otherwise<int> otherwise) {
    if (writer) {
        writer->Add(value);
    } else if (const auto attribute = Next(); !attribute) {
        value = otherwise.missing;
    } else {
        ReadCount(*attribute, value, otherwise.unreadable);
    }
}

void AttributeList::ReadCount(std::string_view attribute, int& value, int unreadable) {
    if (!ReadInt(attribute, value)) value = TarselParser::TryParseInt(GetLogName(), attribute, unreadable);
    value = std::clamp(value, -mostTold, mostTold);
}

void AttributeList::operator()(float& value, Otherwise<float> otherwise) {
    if (writer) {
        writer->Add(WriteFloat(value));
    } else if (const auto attribute = Next(); !attribute) {
        value = otherwise.missing;
    } else if (!ReadFloat(*attribute, value)) {
        value = TarselParser::TryParseFloat(GetLogName(), *attribute, otherwise.unreadable);
    }
}

void AttributeList::operator()(bool& value) {
    if (writer) {
        writer->Add(value ? "T" : "F");
    } else {
        value = Next() == "T";
    }
}

void AttributeList::operator()(std::string& value) {
    if (writer) {
        writer->Add(value);
    } else if (const auto attribute = Next()) {
        value = *attribute;
    }
}

void AttributeList::operator()(std::string_view& value) {
    if (writer) {
        writer->Add(value);
    } else if (const auto attribute = Next()) {
        value = *attribute;
    }
}

void AttributeList::Level(int& value, int lowest, int highest, Otherwise<int> otherwise) {
    (*this)(value, otherwise);
    if (IsReading()) value = std::max(lowest, std::min(value, highest));
}

void AttributeList::Needed(int& value) {
    if (writer) return (*this)(value);
    ReadCount(Next().value_or(""), value, 0);
}

void AttributeList::Needed(float& value) {
    if (writer) return (*this)(value);
    const std::string_view attribute = Next().value_or("");
    if (!ReadFloat(attribute, value)) value = TarselParser::TryParseFloat(GetLogName(), attribute, 0);
}

void AttributeList::Date(DateTime& value, DateTime missing) {
    if (writer) {
        writer->Add(TarselDateTimeParser::CreateStringFromDateTime(value));
    } else if (const auto attribute = Next(); !attribute) {
        value = missing;
    } else if (const auto date = TarselDateTimeParser::CreateDateTimeFromString(*attribute)) {
        value = *date;
    } else if (*attribute != "NULL") {
        LogError(fmt::format("{}: \"{}\" is not a date", GetLogName(), *attribute));
    }
}

void AttributeList::Word(bool& value, Otherwise<bool> otherwise) {
    if (writer) {
        writer->Add(value ? "True" : "False");
    } else if (const auto attribute = Next()) {
        value = TarselParser::TryParseBool(GetLogName(), *attribute, otherwise.unreadable);
    } else {
        value = otherwise.missing;
    }
}

void AttributeList::AllDigits(double& value) {
    auto told = static_cast<float>(value);
    if (writer) {
        writer->Add(fmt::format("{}", told));
    } else {
        (*this)(told);
        value = told;
    }
}

void AttributeList::BigNumber(IdleNumber& value) {
    if (writer) {
        writer->Add(value.ToString());
    } else if (const auto attribute = Next()) {
        value = IdleNumber::TransformStringToIdleNumber(*attribute);
    }
}

void AttributeList::Marker(std::string_view text) { (*this)(text); }
