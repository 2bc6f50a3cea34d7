#include "records/startup/game_scenes.h"

const AssetClasses<GameSceneSO, GameScenesListSO, GameSceneEventSO, GameModeSO> gameSceneClasses;

void GameSceneSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("sceneName", sceneName);
}

void GameSceneSO::Check(const ContentComplaint& complain) const {
    if (sceneName.empty()) complain("a scene needs a name");
}

void GameModeSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("gameSceneList", gameSceneList);
}
