#include <nlohmann/json.hpp>

#include "bench.h"
#include "engine/objects/scenes.h"
#include "framework/server_session.h"
#include "records/modes/zombie_collection.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "savecodec/group_list.h"
#include "savecodec/optimized_persistence_manager.h"
#include "savecodec/save_groups.h"

namespace {

using Json = nlohmann::json;

// Converts a save to nested JSON arrays of groups, elements and attributes, with numbers as numbers.
Json ToJson(const std::string& save) {
    Json json = Json::array();
    const SaveGroups groups(save);
    for (std::string_view group : groups.texts) {
        Json& elements = json.emplace_back(Json::array());
        while (auto element = CutPiece(group, elementsSeparator)) {
            Json& attributes = elements.emplace_back(Json::array());
            while (const auto attribute = CutPiece(*element, attributesSeparator)) {
                const Json number = Json::parse(*attribute, nullptr, false);
                attributes.push_back(number.is_number() ? number : Json(*attribute));
            }
        }
    }
    return json;
}

const Benchmark saveText([] {
    LoadContent("content");
    auto* codec = &Create("Codec", nullptr).Add<OptimizedPersistenceManager>();
    codec->SetDefaultDataInstances();
    GetServerSession().networkTime = *DateTime::From({2026, 3, 15, 14, 5, 9});
    for (const auto& amount : Shared<ResourceInstanceListSO>().GetItems()) {
        amount->amountIdleNumber = {123.45f, 7};
        amount->amountInteger = 12345;
    }
    for (const auto& zombie : GetPlayerData()->ZombieCollectionInstanceList) zombie->defeatedTimes = 678;
    const std::string save = codec->GeneratePersistanceSaveDataString();
    const Json json = ToJson(save);
    const std::string jsonText = json.dump();

    Compare({.name = "Reading a save into the player's records, against parsing JSON",
             .goal = Comparison::Goal::TimesFaster,
             .wanted = 5,
             .ours =
                 [&] {
                     const SaveGroups texts(save);
                     GroupList groups(texts);
                     VisitSaveGroups(groups);
                 },
             .baseline = [&] { (void)Json::parse(jsonText); }});
    Compare({.name = "Writing a save, against dumping JSON",
             .goal = Comparison::Goal::TimesFaster,
             .wanted = 2,
             .ours =
                 [&] {
                     SaveTextWriter writer(save.size());
                     GroupList groups(writer);
                     VisitSaveGroups(groups);
                     groups.CloseAll();
                 },
             .baseline = [&] { (void)json.dump(); }});
    UnloadEverything();
});

}  // namespace
