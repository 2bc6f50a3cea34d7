#pragma once

#include <string>
#include <vector>

#include "framework/collection.h"
#include "framework/event_channels.h"

// A scene, as content files name it.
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

// Events that request a scene, or report that one was loaded or unloaded.
class GameSceneEventSO : public GenericEventSO<GameSceneSO*> {};

// The scenes that are loaded together for one way of playing, such as the main battle or a dungeon.
class GameModeSO : public SerializableDataAsset {
public:
    std::vector<GameSceneSO*> gameSceneList;  // loaded in this order, unloaded from the last to the first
    const std::vector<GameSceneSO*>& GameSceneList() const { return gameSceneList; }
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
