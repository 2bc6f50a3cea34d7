#include "startup/saving/player_persistency_manager.h"

#include "engine/content/field_list.h"
#include "savecodec/optimized_persistence_manager.h"

namespace {

struct PlayerSaveData : IPersistentData {
    std::string state;
    void Fields(FieldList& fields) override { fields("state", state); }
};

}  // namespace

std::shared_ptr<IPersistentData> PlayerPersistencyManager::GetPersistentData() {
    auto data = std::make_shared<PlayerSaveData>();
    data->state = Singleton<OptimizedPersistenceManager>::get()->GeneratePersistanceSaveDataString();
    return data;
}

void PlayerPersistencyManager::SetPersistentData(std::shared_ptr<IPersistentData> data) {
    const auto save = std::dynamic_pointer_cast<PlayerSaveData>(data);
    Singleton<OptimizedPersistenceManager>::get()->SetDataInstances(save ? save->state : "");
}
