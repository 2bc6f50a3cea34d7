#pragma once

#include <string>

#include "engine/content/content.h"
#include "engine/objects/event.h"
#include "engine/objects/object.h"

// Events that are assets, so that components can use the same event without knowing each other.
//
//     auto* loaded = FindAsset<EmptyEventSO>("onPersistencyLoaded");
//     loaded->emptyEvent.Add(*this, &PlayerStatisticsUpgradeGUI::Setup);  // until this component dies
//     loaded->RaiseEmptyEvent();
class DescriptionSO : public Asset {
public:
    std::string description;  // a designer's note
    void Fields(FieldList& fields) override { fields("description", description); }
};

class GameEventSO : public DescriptionSO {};

class EmptyEventSO : public GameEventSO {
public:
    Event<> emptyEvent;
    void RaiseEmptyEvent() { emptyEvent.Raise(); }
};

template <class T>
class GenericEventSO : public GameEventSO {
public:
    Event<T> genericEvent;
    void RaiseEvent(T value) { genericEvent.Raise(value); }
};

// No feature uses these three yet.
class IntegerEventSO : public GenericEventSO<int> {};
class TransformEventSO : public GenericEventSO<Object*> {};
class StringEventSO : public GenericEventSO<std::string> {
public:
    bool showDebugs = false;  // logs every text before the event is raised
    void Fields(FieldList& fields) override;
    void RaiseStringListener(const std::string& value);
};
