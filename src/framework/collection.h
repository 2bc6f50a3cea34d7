#pragma once

#include <algorithm>
#include <type_traits>
#include <vector>

#include "engine/objects/event.h"
#include "engine/random.h"
#include "framework/instance.h"

// Any collection, for code that does not know the type of its items. No feature has such code yet.
class ICollection : public SerializableDataAsset {
public:
    using AnyItem = std::shared_ptr<Tracked>;  // a record, or a model, which is not owned

    virtual int GetCount() const = 0;
    virtual void Clear() = 0;
    // Ignores items of another type.
    void AddItem(const AnyItem& item) { AddAnyItem(item); }
    std::vector<AnyItem> GetItems() const { return GetAnyItems(); }
    AnyItem GetUnique() const { return GetCount() > 0 ? GetItems().front() : nullptr; }
    std::vector<IModel*> GetModels() const {  // those items that are models
        std::vector<IModel*> models;
        for (const AnyItem& item : GetItems()) {
            if (auto* model = dynamic_cast<IModel*>(item.get())) models.push_back(model);
        }
        return models;
    }

private:
    virtual void AddAnyItem(const AnyItem& item) = 0;
    virtual std::vector<AnyItem> GetAnyItems() const = 0;
};

// A shared list of records or of models, with events for added and removed items. The item type says which:
//
//     struct GearInstanceListSO : CollectionSO<std::shared_ptr<GearInstance>> {};  // what the player owns
//     struct GearModelListSO : CollectionSO<GearSO*> {};                            // all gear in the game
//
// For a list with one item, such as the player's mine, use `GetUnique`.
template <class Item>
class CollectionSO : public ICollection {
public:
    Event<Item> OnItemAdded;
    Event<Item> OnItemRemoved;
    Event<> OnCollectionUpdated;  // after every add and remove
    Event<> OnInstanceAdded;
    Event<> OnInstanceRemoved;

    // Does nothing if the item is already in the list.
    void AddItem(Item item) {
        if (Contains(item)) return;
        _collectionList.push_back(item);
        OnItemAdded.Raise(item);
        OnCollectionUpdated.Raise();
        OnInstanceAdded.Raise();
    }
    // Adds all items at once, even duplicates. Raises only `OnCollectionUpdated`.
    void AddItem(const std::vector<Item>& items) {
        const std::vector<Item> added = items;  // a copy, because `items` may be this very list
        _collectionList.insert(_collectionList.end(), added.begin(), added.end());
        OnCollectionUpdated.Raise();
    }
    void RemoveItem(Item item) {
        const int index = GetIndexOf(item);
        if (index < 0) return;
        _collectionList.erase(_collectionList.begin() + index);
        OnItemRemoved.Raise(item);
        OnCollectionUpdated.Raise();
        OnInstanceRemoved.Raise();
    }

    // Returns the list itself, not a copy.
    std::vector<Item>& GetItems() { return _collectionList; }
    const std::vector<Item>& GetItems() const { return _collectionList; }
    void SetInstances(std::vector<Item> items) { _collectionList = std::move(items); }
    void Clear() override { _collectionList.clear(); }

    // Returns the first item, or null.
    Item GetUnique() const { return HasInstances() ? _collectionList.front() : Item{}; }
    void SetUnique(Item item) {
        Clear();
        AddItem(item);
    }

    int GetCount() const override { return static_cast<int>(_collectionList.size()); }
    bool HasInstances() const { return !_collectionList.empty(); }
    bool Contains(const Item& item) const { return GetIndexOf(item) >= 0; }
    int GetIndexOf(const Item& item) const {
        const auto found = std::find(_collectionList.begin(), _collectionList.end(), item);
        return found == _collectionList.end() ? -1 : static_cast<int>(found - _collectionList.begin());
    }
    // Returns null if there is no such item.
    Item GetItemAt(int index) const {
        return index >= 0 && index < GetCount() ? _collectionList[index] : Item{};
    }
    Item GetLastInstanceAdded() const { return GetItemAt(GetCount() - 1); }
    // Returns the listed record with the same `uid`, which may be another object. For models, returns `item`
    // itself.
    Item GetItemWithSameUID(const Item& item) const {
        if constexpr (std::is_pointer_v<Item>) {
            return item;
        } else {
            if (!item) return {};
            for (const Item& listed : _collectionList) {
                if (listed->UID() == item->UID()) return listed;
            }
            return {};
        }
    }

    Item GetRandomItem() const { return GetItemAt(RandomInt(0, GetCount())); }
    std::vector<Item> GetRandomItems(int count) const {
        std::vector<Item> picked;
        for (int i = 0; i < count; ++i) picked.push_back(GetRandomItem());
        return picked;
    }
    // Returns different items: all of them, in random order, if there are no more than `count`.
    std::vector<Item> GetRandomDifferentItems(int count) const {
        std::vector<Item> left = _collectionList, picked;
        while (!left.empty() && static_cast<int>(picked.size()) < count) {
            const int index = RandomInt(0, static_cast<int>(left.size()));
            picked.push_back(left[index]);
            left.erase(left.begin() + index);
        }
        return picked;
    }

    void Fields(FieldList& fields) override {
        SerializableDataAsset::Fields(fields);
        fields("_collectionList", _collectionList);
    }

private:
    void AddAnyItem(const AnyItem& item) override {
        if constexpr (std::is_pointer_v<Item>) {
            if (auto* model = dynamic_cast<Item>(item.get())) AddItem(model);
        } else {
            if (auto record = std::dynamic_pointer_cast<typename Item::element_type>(item)) AddItem(record);
        }
    }
    std::vector<AnyItem> GetAnyItems() const override {
        std::vector<AnyItem> items;
        for (const Item& item : _collectionList) {
            if constexpr (std::is_pointer_v<Item>) {
                items.push_back(AnyItem(AnyItem(), item));
            } else {
                items.push_back(item);
            }
        }
        return items;
    }

    std::vector<Item> _collectionList;
};
