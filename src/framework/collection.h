#pragma once

#include <algorithm>
#include <type_traits>
#include <vector>

#include "engine/objects/event.h"
#include "engine/random.h"
#include "framework/instance.h"

// Any collection, whatever its items: what a chest or a shop section holds.
class ICollection : public SerializableDataAsset {
public:
    using AnyItem = std::shared_ptr<Tracked>;  // a record, or a model, which nobody owns

    virtual int GetCount() const = 0;
    virtual void Clear() = 0;
    // Ignores what does not belong here.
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

// A shared list of records or of models that tells when items come and go. The item type says which:
//
//     struct GearInstanceListSO : CollectionSO<std::shared_ptr<GearInstance>> {};  // what the player owns
//     struct GearModelListSO : CollectionSO<GearSO*> {};                            // what there is
//
// Loading a save sets the whole list and raises nothing; features add and remove single items. A list of one,
// like the player's profile, is read with `GetUnique`.
template <class Item>
class CollectionSO : public ICollection {
public:
    Event<Item> OnItemAdded;
    Event<Item> OnItemRemoved;
    Event<> OnCollectionUpdated;  // after every add and remove
    Event<> OnInstanceAdded;
    Event<> OnInstanceRemoved;

    // Does nothing when the item is there already.
    void AddItem(Item item) {
        if (Contains(item)) return;
        _collectionList.push_back(item);
        OnItemAdded.Raise(item);
        OnCollectionUpdated.Raise();
        OnInstanceAdded.Raise();
    }
    // All at once, without a look for duplicates; only `OnCollectionUpdated` hears of it.
    void AddItem(const std::vector<Item>& items) {
        const std::vector<Item> added = items;  // may be this very list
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

    // The live list.
    std::vector<Item>& GetItems() { return _collectionList; }
    const std::vector<Item>& GetItems() const { return _collectionList; }
    void SetInstances(std::vector<Item> items) { _collectionList = std::move(items); }
    void Clear() override { _collectionList.clear(); }

    // The first item, or none.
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
    // None outside the list.
    Item GetItemAt(int index) const {
        return index >= 0 && index < GetCount() ? _collectionList[index] : Item{};
    }
    Item GetLastInstanceAdded() const { return GetItemAt(GetCount() - 1); }
    // The listed record with the same `uid`, which another object may carry too. Models answer themselves.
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
    // Without repetition; all items in random order when more are wanted than there are.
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
