#include "savecodec/optimized_persistence_manager.h"

#include "framework/date_time.h"
#include "framework/single_asset.h"
#include "framework/variables_validation_manager.h"
#include "platform/application.h"
#include "records/player.h"
#include "records/player_tracking.h"
#include "records/save_text.h"
#include "records/shared.h"

std::string OptimizedPersistenceManager::GeneratePersistanceSaveDataString() {
    const auto* seeds = Singleton<VariablesValidationManager>::get();
    SaveTextWriter writer;
    writer.Add(seeds ? seeds->GetSeedString() : "0").EndElement().EndGroup();
    writer.Add(TarselDateTimeParser::CreateStringFromDateTime(TarselDateTimeParser::DateTimeUtcNow()));
    writer.Add("v" + TheApplication().version).EndElement().EndGroup();
    const std::string text = writer.Take();
    if (oldData.empty()) oldData = text;
    OnPersistenceDataGenerated.Raise();
    return text;
}

void OptimizedPersistenceManager::SetDefaultDataInstances() {
    auto* model = GetSingleAsset<PlayerProfileSO>();
    if (!model) return;
    Shared<PlayerProfilesInstanceListSO>().SetInstances({model->GetNewInstance()});
    for (const auto& amount : Shared<ResourceInstanceListSO>().GetItems()) {
        amount->amountIdleNumber = {};
        amount->amountInteger =
            amount->GetModel() == FindAsset<ResourceConfigurationSO>("world_boss_tickets") ? 2 : 0;
    }
    if (auto* seeds = Singleton<VariablesValidationManager>::get()) seeds->SetSeed(newPlayerSeed);
}

void OptimizedPersistenceManager::SetDataInstances(const std::string& data) {
    SetDefaultDataInstances();
    oldData = data;
    OnPersistenceDataLoaded.Raise();
}
