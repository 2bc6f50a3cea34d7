#pragma once

#include <string>
#include <vector>

#include "framework/collection.h"
#include "framework/event_channels.h"

// A scene as content names it.
class GameSceneSO : public SerializableDataAsset {
public:
    std::string sceneName = "TarselTabsScene";
    const std::string& GetSceneName() const { return sceneName; }
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class GameScenesListSO : public CollectionSO<GameSceneSO*> {
public:
    int GetCurrentLevelsLength() const { return GetCount(); }
};

// What asks for a scene, and what tells that one came or went.
class GameSceneEventSO : public GenericEventSO<GameSceneSO*> {};

// The scenes that stand side by side while one way of playing runs: the main battle, a dungeon.
class GameModeSO : public SerializableDataAsset {
public:
    std::vector<GameSceneSO*> gameSceneList;  // loaded in this order, unloaded from the last to the first
    const std::vector<GameSceneSO*>& GameSceneList() const { return gameSceneList; }
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
