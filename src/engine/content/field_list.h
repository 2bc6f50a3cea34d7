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

// The names of an enum's values, in order. Every enum that is used in content has a function like this beside
// it:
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

// Visits the fields of assets and records, see asset.h. Fields that the file does not name keep their values;
// a value that does not fit is reported.
//
// After the content of the whole game is loaded, every field is checked. A reference must name an asset, and
// a prefab field a prefab, unless it is `Optional`; a whole number must not be below 0 unless it is `Signed`;
// and all pictures that are named ("icons/coin") must exist. Fields called `...Sprite`, `...Icon` or
// `picture` may only name pictures.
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
        // While checking, also read the text back: the value may have been worked out from other fields.
        if ((Text(name, text) || IsChecking()) && !value.ReadText(text))
            Complain(name, "cannot read \"" + text + "\"");
    }
    template <RecordWithFields T>
    void operator()(const char* name, T& record) {
        if (!Open(name)) return;
        record.Fields(*this);
        Close();
    }
    // A record of the player, such as an amount in his wallet.
    template <class T>
    void operator()(const char* name, std::shared_ptr<T>& record) {
        if (!Open(name)) return;
        if (!record) record = std::make_shared<T>();
        record->Fields(*this);
        Close();
    }
    // Another asset, by its ID. T may be a base class of that asset's class.
    template <class T>
    void operator()(const char* name, T*& asset) {
        auto fits = [](Asset* candidate) { return dynamic_cast<T*>(candidate) != nullptr; };
        asset = dynamic_cast<T*>(Refer(name, asset, typeid(T), fits));
    }
    // A field that may be empty. If it has a value, all of it is checked.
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

    // For rules that a type cannot express: while `IsChecking` is true, `Fields` may look more closely at a
    // field, and call `Complain`.
    bool IsChecking() const;
    void Complain(const char* name, std::string_view what);

    // Only for the source files of this folder.
    struct Cursor;
    explicit FieldList(Cursor& cursor) : cursor(cursor) {}

private:
    bool Open(const char* name);
    // Returns how many items to visit, or a negative number to skip the list.
    int OpenList(const char* name, int count);
    void Close();
    int Choose(const char* name, int value, const EnumNames& names);
    bool Text(const char* name, std::string& text);  // returns whether it has read a text
    Asset* Refer(const char* name, Asset* asset, const std::type_info& type, bool (*fits)(Asset*));

    Cursor& cursor;
};
