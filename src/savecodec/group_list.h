#pragma once

#include "framework/collection.h"
#include "framework/date_time.h"
#include "framework/idle_number.h"
#include "records/save_text.h"

// With these two classes, the same description of the player's state both writes and reads it:
//
//     void Research(AttributeList& attributes, ResearchInstance& research) {
//         attributes(research.levelResearch, research.adsViewed, research.dateTimeResearchGoal);
//     }
//
//     groups.Records(SaveGroup::Research, "Research ", player.researchInstances, Research);
//
// Writing adds an element for each record. Reading goes through the elements of the text, finds the record
// that each one names, and fills it.

// What a value is set to if its attribute is missing, because the element ends before it, or if the attribute
// is unreadable.
template <class Value>
struct Otherwise {
    Value missing = {}, unreadable = {};
};

// The attributes of one element, in order. Each call writes or reads the next ones.
class AttributeList {
public:
    explicit AttributeList(SaveTextWriter& writer) : writer(&writer) {}
    explicit AttributeList(std::string_view element) : rest(element) {}

    bool IsReading() const { return !writer; }
    bool HasMore() const { return IsReading() && !rest.empty(); }
    // From now on, accepts a last attribute without a closing separator.
    void TakeOpenEnd() { takesOpenEnd = true; }
    // From now on, the log uses this name for an unreadable value.
    AttributeList& Named(std::string_view name, std::string_view id = "") {
        valueName = name;
        recordID = id;
        return *this;
    }

    // When reading, limits the number to `mostTold`, so that the game can still add to it.
    void operator()(int& value, Otherwise<int> otherwise = {});
    void operator()(float& value, Otherwise<float> otherwise = {});  // keeps two decimals
    void operator()(bool& value);                                    // "T" or "F"
    // If the attribute is missing, the text keeps its value.
    void operator()(std::string& value);
    void operator()(std::string_view& value);
    // If the attribute is "NULL" or not a date, the date keeps its value.
    void operator()(DateTime& value) { Date(value, {}); }

    template <class First, class Second, class... More>
    void operator()(First& first, Second& second, More&... more) {
        (*this)(first);
        (*this)(second, more...);
    }

    // When reading, limits the number to this range, so that no formula gets an absurd level.
    void Level(int& value, int lowest, int highest, Otherwise<int> otherwise = {});
    // Like the operators above, but a missing attribute is logged as well.
    void Needed(int& value);
    void Needed(float& value);
    void Date(DateTime& value, DateTime missing);
    void Word(bool& value, Otherwise<bool> otherwise = {});  // "True" or "False"
    void AllDigits(double& value);                           // as many digits as a float has
    void BigNumber(IdleNumber& value);                       // "1.23B"
    void Marker(std::string_view text);  // for people and servers that read the text; the game ignores it

private:
    std::optional<std::string_view> Next();
    void ReadCount(std::string_view attribute, int& value, int unreadable);
    std::string GetLogName() const { return std::string(valueName) + std::string(recordID); }

    SaveTextWriter* writer = nullptr;  // null while reading
    std::string_view rest;
    bool takesOpenEnd = false;
    std::string_view valueName, recordID;
};

// The name that a record has in a save.
template <class Record>
std::string_view GetID(const Record& record) {
    const auto* model = record.GetModel();
    return model ? std::string_view(model->ID) : std::string_view();
}
// The first record with this name, or null.
template <class Record>
std::shared_ptr<Record> FindRecord(const std::vector<std::shared_ptr<Record>>& records, std::string_view id) {
    const auto found =
        std::ranges::find_if(records, [&](const auto& record) { return GetID(*record) == id; });
    return found == records.end() ? nullptr : *found;
}

// A list can be a collection, or a range such as a vector.
template <class List>
const auto& GetItems(const List& list) {
    if constexpr (requires { list.GetItems(); }) {
        return list.GetItems();
    } else {
        return list;
    }
}

// The groups of a save, visited in order. The log uses `valueName` for unreadable values, unless `visit`
// calls `Named`.
class GroupList {
public:
    explicit GroupList(SaveTextWriter& writer) : writer(&writer) {}
    explicit GroupList(const SaveGroups& texts) : texts(&texts) {}

    bool IsReading() const { return !writer; }

    // A group with one element.
    template <class Record, class Visit>
    void Single(SaveGroup group, std::string_view valueName, Record& record, Visit visit) {
        Places(group, 1, [&](AttributeList& attributes, int) { visit(attributes.Named(valueName), record); });
    }

    // A group with one element for each record. Reading finds the record by its model's ID and skips unknown
    // IDs. Records without an element keep their values. Several lists may share a group.
    template <class List, class Visit>
    void Records(SaveGroup group, std::string_view valueName, const List& list, Visit visit) {
        const auto& records = GetItems(list);
        const int count = static_cast<int>(records.size());
        int next = 0;  // the elements are usually in the order of the records
        Places(group, count, [&](AttributeList& attributes, int place) {
            std::string_view id = IsReading() ? std::string_view() : GetID(*records[place]);
            attributes(id);
            if (IsReading()) {
                int tried = 0;
                while (tried < count && GetID(*records[(next + tried) % count]) != id) ++tried;
                if (tried == count) return;
                place = (next + tried) % count;
                next = place + 1;
            }
            visit(attributes.Named(valueName, id), *records[place]);
        });
    }

    // Writing visits the places from 0 to `count` - 1; reading visits all elements that the text has.
    template <class Visit>
    void Places(SaveGroup group, int count, Visit visit) {
        if (IsReading()) {
            std::string_view text = (*texts)[group];
            for (int place = 0; const auto element = CutPiece(text, elementsSeparator); ++place) {
                AttributeList attributes(*element);
                visit(attributes, place);
            }
            return;
        }
        CloseGroupsBefore(static_cast<int>(group));
        for (int place = 0; place < count; ++place) {
            AttributeList attributes(*writer);
            visit(attributes, place);
            writer->EndElement();
        }
    }

    // Call this at the end of writing.
    void CloseAll() { CloseGroupsBefore(saveGroupCount); }

private:
    void CloseGroupsBefore(int group) {
        for (; openGroup < group; ++openGroup) writer->EndGroup();
    }

    SaveTextWriter* writer = nullptr;  // null while reading
    const SaveGroups* texts = nullptr;
    int openGroup = 0;
};
