#pragma once

#include "engine/interface/button.h"
#include "engine/objects/object.h"

// One record of a list, as the player sees it. T is a record's handle.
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
        // What reacts to being switched on runs again, now with the new record.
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

// Shows one view U for each record of a list, in its order.
template <class T, class U>
class ISimplePanelList : public Component {
public:
    Template prefab;  // furnishes an object with a U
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
