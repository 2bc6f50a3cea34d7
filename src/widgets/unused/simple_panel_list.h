#pragma once

#include "engine/interface/button.h"
#include "engine/objects/object.h"

// The view of one record in a list. T is the record's handle.
template <class T>
class ISimplePanelListItem : public Component {
public:
    T instance = {};

    virtual void OnInstanceRemoved() {}
    virtual void OnInstanceConfigured() {}

    void Setup(T newInstance) {
        OnInstanceRemoved();
        instance = std::move(newInstance);
        OnInstanceConfigured();
        // Restarts everything that runs when the object is switched on, now with the new record.
        GetObject().SetActive(false);
        GetObject().SetActive(true);
    }
    void Disabled() override { OnInstanceRemoved(); }
};

template <class T>
class ISimplePanelListItemButton : public ISimplePanelListItem<T> {
public:
    Event<T> OnItemClicked;
    Button* button = nullptr;

    void Start() override {
        if (button) button->OnClick.Add(*this, [this] { OnItemClicked.Raise(this->instance); });
    }
};

// Shows one view U for each record of a list, in the same order.
template <class T, class U>
class ISimplePanelList : public Component {
public:
    Template prefab;  // adds a U to an object
    Object* parentObject = nullptr;
    std::vector<T> currentInstances;
    std::vector<U*> childrenPrefabInstances;

    void Setup(std::vector<T> instances) {
        ClearChildrend();
        currentInstances = std::move(instances);
        InstantiateChildren(currentInstances);
    }
    void ClearChildrend() {
        DestroyChildren(*parentObject);
        currentInstances.clear();
        childrenPrefabInstances.clear();
    }
    void InstantiateChildren(const std::vector<T>& instances) {
        for (const T& instance : std::vector<T>(instances)) {
            U* view = Create("Item", parentObject, prefab).template Get<U>();
            childrenPrefabInstances.push_back(view);
            view->Setup(instance);
            OnAddNewPrefabInstance(*view);
        }
    }

    virtual void OnAddNewPrefabInstance(U& view) = 0;
};
