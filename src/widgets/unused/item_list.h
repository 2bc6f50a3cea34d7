#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"

// A row or a card that shows one item. It can be bound to another item later, and is refreshed whenever the
// item raises its `ChangeEvent`, if its class has one. T is the item's handle.
template <class T>
class ItemView : public Component {
public:
    T Model = {};
    bool isSelected = false;
    Event<T> OnClicked;

    virtual void Refresh() = 0;

    void Bind(T model) {
        if constexpr (requires { Model->ChangeEvent; }) {
            if (Model) Model->ChangeEvent.Remove(*this, &ItemView::Refresh);
            if (model) model->ChangeEvent.Add(*this, &ItemView::Refresh);
        }
        Model = std::move(model);
        Refresh();
    }
    void SetSelected(bool selected) {
        isSelected = selected;
        Refresh();
    }
    // Call this when the item is pressed.
    void Click() { OnClicked.Raise(Model); }
};

// Shows items in a list or grid. Every item gets its view as soon as it is added, so that screens can find
// and animate it. For hundreds of rows that no screen has to find, use AddRowList (engine/interface/build.h).
//
//     class GearCards : public ItemList<std::shared_ptr<GearInstance>, GearCard> {
//         void OnAddView(GearCard& view) override { view.OnClicked.Add(*this, &GearCards::Choose); }
//     };
template <class T, class View>
class ItemList : public Component {
public:
    Template itemTemplate;      // adds a View to an object
    Object* content = nullptr;  // where the views go, usually the content of a scroll list

    virtual void AddItem(T item) {
        View* view = Create("Item", content, itemTemplate).template Get<View>();
        views.push_back(view);
        view->Bind(std::move(item));
        OnAddView(*view);
    }
    void SetItems(const std::vector<T>& items) {
        Clear();
        for (const T& item : std::vector<T>(items)) AddItem(item);
    }
    void Clear() {
        for (View* view : std::exchange(views, {})) {
            OnRemoveView(*view);
            Destroy(view->GetObject());
        }
    }
    void Refresh() {
        for (View* view : views) view->Refresh();
    }

    const std::vector<View*>& GetAllItemViews() const { return views; }
    // Returns the view of this item, or null.
    View* GetItemView(const T& item) const {
        for (View* view : views) {
            if (view->Model == item) return view;
        }
        return nullptr;
    }

protected:
    virtual void OnAddView(View& /*view*/) {}
    virtual void OnRemoveView(View& /*view*/) {}

private:
    std::vector<View*> views;
};
