#include "records/startup/game_scenes.h"

#include <algorithm>

#include "engine/objects/scenes.h"

const AssetClasses<GameSceneSO, GameScenesListSO, GameSceneEventSO, GameModeSO> gameSceneClasses;

void GameSceneSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("sceneName", sceneName);
}

void GameSceneSO::Check(const ContentComplaint& complain) const {
    if (IsWholeGame() && !std::ranges::count(ListSceneNames(), sceneName))
        complain("sceneName: there is no scene \"" + sceneName + "\"");
}

void GameModeSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("gameSceneList", gameSceneList);
}

void GameModeSO::Check(const ContentComplaint& complain) const {
    if (gameSceneList.empty()) complain("gameSceneList is empty");
}
