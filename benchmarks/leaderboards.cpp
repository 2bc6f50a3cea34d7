#include <fmt/format.h>

#include <filesystem>

#include "bench.h"
#include "engine/content/content.h"
#include "records/save_text.h"
#include "server/leaderboards.h"

namespace {

// Makes a save that contains the player's power and nothing else.
std::string MakeSave(int power) {
    SaveTextWriter writer;
    for (int group = 0; group < saveGroupCount; ++group) {
        if (static_cast<SaveGroup>(group) == SaveGroup::RankableVariables) {
            writer.Add("Rank").Add("").Add("").Add(Big(power).ToString()).EndElement();
        }
        writer.EndGroup();
    }
    return writer.Take();
}

struct CrowdedServer {
    Database database;
    UserRecords users{database};
    Leaderboards boards{database, users};

    CrowdedServer(const std::string& file, int players) : database(file) {
        database.RunTogether([&] {
            for (int i = 0; i < players; ++i)
                boards.Enter(fmt::format("user{}", i), MakeSave(i * 7919 % 100003));
            return true;
        });
    }
    void Ask() {
        boards.WriteGlobalBoard("TotalPowerData", "user0", *FindAsset<ServerTablesSO>("server_tables"));
    }
};

const Benchmark leaderboards([] {
    LoadContent("content");
    const std::string folder = "build/crowded_servers";
    std::filesystem::remove_all(folder);
    CrowdedServer few(folder + "/few.db", 1000), many(folder + "/many.db", 100000);
    Compare({.name = "A leaderboard of 100,000 players, against one of 1,000",
             .goal = Comparison::Goal::TimesTheCost,
             .wanted = 3,
             .ours = [&] { many.Ask(); },
             .baseline = [&] { few.Ask(); }});
    std::filesystem::remove_all(folder);
});

}  // namespace
