#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "framework/date_time.h"
#include "framework/idle_number.h"
#include "records/save_text.h"

// Two visitors through which one description of a record both writes and reads it:
//
//     elements.OfRecords("Research ", player.researchInstances,
//                        [](AttributeList& attributes, ResearchInstance& research) {
//                            attributes(research.levelResearch, research.adsViewed);
//                        });
//
// Writing adds an element for every record. Reading goes through the elements of a text, finds the record
// that each one names, and fills it.

// What a value becomes whose attribute is missing because the element ends before it, or cannot be read.
template <class Value>
struct Otherwise {
    Value missing = {}, unreadable = {};
};

// The attributes of one element, in their order.
class AttributeList {
public:
    explicit AttributeList(SaveTextWriter& writer) : writer(&writer) {}
    explicit AttributeList(std::string_view element) : rest(element) {}

    bool IsReading() const { return !writer; }
    // True when reading has come to the element's end.
    bool IsAtEnd() const { return rest.empty(); }
    // From now on the log calls an unreadable value by this name.
    AttributeList& Named(std::string_view name, std::string_view id = "") {
        valueName = name;
        recordID = id;
        return *this;
    }

    void operator()(int& value, Otherwise<int> otherwise = {});
    void operator()(float& value, Otherwise<float> otherwise = {});  // two decimals survive
    void operator()(bool& value);                                    // "T" or "F"
    void operator()(std::string& value);                             // stays when its attribute is missing
    void operator()(std::string_view& value);
    void operator()(DateTime& value) { Date(value, {}); }  // stays when it is no date

    template <class First, class Second, class... More>
    void operator()(First& first, Second& second, More&... more) {
        (*this)(first);
        (*this)(second, more...);
    }

    void Date(DateTime& value, DateTime missing);
    void Word(bool& value, Otherwise<bool> otherwise = {});  // "True" or "False"
    void AllDigits(float& value);
    void BigNumber(IdleNumber& value);   // "1.23B"
    void Marker(std::string_view text);  // for people who look at the text; reading skips it

private:
    std::optional<std::string_view> Next() { return CutPiece(rest, attributesSeparator); }
    std::string GetLogName() const { return std::string(valueName) + std::string(recordID); }

    SaveTextWriter* writer = nullptr;  // none while reading
    std::string_view rest;
    std::string_view valueName, recordID;
};

// The name by which a save knows a record.
template <class Record>
std::string_view GetID(const Record& record) {
    const auto* model = record.GetModel();
    return model ? std::string_view(model->ID) : std::string_view();
}
// The first record of this name, or none.
template <class Record>
std::shared_ptr<Record> FindRecord(const std::vector<std::shared_ptr<Record>>& records, std::string_view id) {
    const auto found =
        std::ranges::find_if(records, [&](const auto& record) { return GetID(*record) == id; });
    return found == records.end() ? nullptr : *found;
}

// The elements of one group.
class ElementList {
public:
    explicit ElementList(SaveTextWriter& writer) : writer(&writer) {}
    explicit ElementList(std::string_view group) : text(group) {}

    bool IsReading() const { return !writer; }

    // Writing: visits the places 0 to `count` - 1. Reading: visits every element of the text, whatever
    // `count`.
    template <class Visit>
    void OfPlaces(int count, Visit visit) {
        std::string_view rest = text;
        for (int place = 0;; ++place) {
            if (writer) {
                if (place >= count) return;
                AttributeList attributes(*writer);
                visit(attributes, place);
                writer->EndElement();
            } else {
                const std::optional<std::string_view> element = CutPiece(rest, elementsSeparator);
                if (!element) return;
                AttributeList attributes(*element);
                visit(attributes, place);
            }
        }
    }

    // A group that has one element.
    template <class Visit>
    void Single(std::string_view valueName, Visit visit) {
        OfPlaces(1, [&](AttributeList& attributes, int) { visit(attributes.Named(valueName)); });
    }

    // An element for each record, found again by its model's ID. Unknown ones are left out, and records that
    // no element names stay as they are. `valueName` and the ID tell the log whose number is unreadable.
    template <class Records, class Visit>
    void OfRecords(std::string_view valueName, const Records& records, Visit visit) {
        const int count = static_cast<int>(records.size());
        int next = 0;  // elements come in the order of the records
        OfPlaces(count, [&](AttributeList& attributes, int place) {
            std::string_view id = writer ? GetID(*records[place]) : std::string_view();
            attributes(id);
            if (!writer) {
                for (place = next; place < next + count && GetID(*records[place % count]) != id;) ++place;
                if (place == next + count) return;
                place %= count;
                next = place + 1;
            }
            visit(attributes.Named(valueName, id), *records[place]);
        });
    }

private:
    SaveTextWriter* writer = nullptr;  // none while reading
    std::string_view text;
};
