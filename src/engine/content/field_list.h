#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/content/asset.h"
#include "engine/geometry.h"

class Prefab;

// The names of an enum's values, in their order. Beside each enum that stands in content:
//
//     enum class Rarity { Common, Rare };
//     inline EnumNames NamesOf(Rarity) { return {"Common", "Rare"}; }
using EnumNames = std::vector<std::string_view>;

// A record inside an asset: a class with `void Fields(FieldList& fields)`.
template <class T>
concept RecordWithFields = requires(T& record, FieldList& fields) { record.Fields(fields); };

// A value written as one text: a big number, a date.
template <class T>
concept TextValue = requires(T& value, std::string_view text) {
    { value.ReadText(text) } -> std::same_as<bool>;
    { value.WriteText() } -> std::convertible_to<std::string>;
};

// Visits the fields of assets and records, see asset.h. Reading leaves a field that the file does not name as
// it is; a value that does not fit is reported and left out.
//
// Once the whole game's content is read, every field is checked. A reference must name an asset, and a prefab
// field a prefab, unless it is `Optional`; a whole number must not be below 0 unless it is `Signed`; and the
// pictures that are named ("icons/coin") must be there. Fields called `...Sprite`, `...Icon` or `picture`
// hold nothing else.
class FieldList {
public:
    void operator()(const char* name, bool& value);
    void operator()(const char* name, int& value);
    void operator()(const char* name, std::int64_t& value);
    void operator()(const char* name, float& value);
    void operator()(const char* name, double& value);
    void operator()(const char* name, std::string& value);
    void operator()(const char* name, Color& value);  // "#RRGGBB" or "#RRGGBBAA"
    void operator()(const char* name, Vec2& value);   // [x, y]
    void operator()(const char* name, Vec3& value);   // [x, y, z]
    void operator()(const char* name, Prefab& value);

    template <class Enum>
        requires std::is_enum_v<Enum>
    void operator()(const char* name, Enum& value) {
        value = static_cast<Enum>(Choose(name, static_cast<int>(value), NamesOf(value)));
    }
    template <TextValue T>
    void operator()(const char* name, T& value) {
        std::string text = value.WriteText();
        // What was worked out from other fields is checked like what was read.
        if ((Text(name, text) || IsChecking()) && !value.ReadText(text))
            Complain(name, "cannot read \"" + text + "\"");
    }
    template <RecordWithFields T>
    void operator()(const char* name, T& record) {
        if (!Open(name)) return;
        record.Fields(*this);
        Close();
    }
    // Player records that stand in content, like the wallet of a new player.
    template <class T>
    void operator()(const char* name, std::shared_ptr<T>& record) {
        if (!Open(name)) return;
        if (!record) record = std::make_shared<T>();
        record->Fields(*this);
        Close();
    }
    // Another asset, by its ID. T may be a base class of what is meant.
    template <class T>
    void operator()(const char* name, T*& asset) {
        auto fits = [](Asset* candidate) { return dynamic_cast<T*>(candidate) != nullptr; };
        asset = dynamic_cast<T*>(Refer(name, asset, typeid(T), fits));
    }
    // What may be left out. Once it says anything, all of it is checked.
    template <class T>
    void Optional(const char* name, T& value) {
        if (!IsChecking() || value != T()) (*this)(name, value);
    }
    template <RecordWithFields T>
    void Optional(const char* name, T& record) {
        if (!IsChecking() || !record.IsEmpty()) (*this)(name, record);
    }
    void Signed(const char* name, int& value) {
        if (!IsChecking()) (*this)(name, value);
    }
    template <class T>
    void operator()(const char* name, std::vector<T>& list) {
        const int count = OpenList(name, static_cast<int>(list.size()));
        if (count < 0) return;
        list.resize(count);
        for (T& item : list) (*this)("", item);
        Close();
    }
    // A list whose length is fixed.
    template <class T, std::size_t Count>
    void operator()(const char* name, std::array<T, Count>& list) {
        const int count = OpenList(name, Count);
        if (count < 0) return;
        if (count == Count) {
            for (T& item : list) (*this)("", item);
        } else {
            Complain("", "needs " + std::to_string(Count) + " entries and has " + std::to_string(count));
        }
        Close();
    }

    // For what no type can tell: once all is read, `Fields` may ask more of a field, and complain.
    bool IsChecking() const;
    void Complain(const char* name, std::string_view what);

    // For content.cpp, which knows the files.
    struct Cursor;
    explicit FieldList(Cursor& cursor) : cursor(cursor) {}

private:
    bool Open(const char* name);
    int OpenList(const char* name, int count);  // answers the count to visit; negative: leave the list alone
    void Close();
    int Choose(const char* name, int value, const EnumNames& names);
    bool Text(const char* name, std::string& text);  // whether a text was read
    Asset* Refer(const char* name, Asset* asset, const std::type_info& type, bool (*fits)(Asset*));

    Cursor& cursor;
};
