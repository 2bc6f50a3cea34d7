// A page that calculates how many zombies of each look players meet. It does not spawn any.

#include <fmt/format.h>

#include <algorithm>
#include <cstdint>
#include <set>
#include <utility>

#include "devtools/pages/dev_page.h"
#include "engine/content/content.h"
#include "engine/random.h"
#include "framework/stable_sort.h"
#include "platform/log.h"
#include "records/battle/campaign.h"
#include "records/battle/drawn_skin.h"
#include "records/visuals/skins.h"

namespace {

constexpr std::int64_t mostDraws = 20'000'000;  // the game freezes during the simulation

// Counts the zombies of each look. Looks with equal counts stay in the order in which they first came up.
class SkinCounts {
public:
    void Add(const ModularZombieSkinSO* skin) {
        const auto found = std::ranges::find(counts, skin, &Count::skin);
        ++(found == counts.end() ? counts.emplace_back(Count{skin}) : *found).zombies;
    }

    std::string WriteLines() {
        StableSort(counts,
                   [](const Count& left, const Count& right) { return left.zombies > right.zombies; });
        std::string lines;
        for (const Count& count : counts) lines += fmt::format("{},{}\n", count.skin->ID, count.zombies);
        return lines + "\n";
    }

private:
    struct Count {
        const ModularZombieSkinSO* skin;
        int zombies = 0;
    };
    std::vector<Count> counts;
};

int AverageWave(const GlobalLevelDifficultySO& difficulty) {
    return (difficulty.minEnemiesPerWave + difficulty.maxEnemiesPerWave + 1) / 2;
}

std::int64_t DrawsPerRound(const GlobalLevelDifficultySO& difficulty, std::int64_t minutes) {
    return minutes * difficulty.wavesPerMinute * AverageWave(difficulty);
}

class TarselEnemySimulatorDevTool : public DevPage {
public:
    TarselEnemySimulatorDevTool() : DevPage("Enemy Simulator") {}

    void DrawTool(DevToolLayout& layout) override {
        minutes = layout.TextField("Minutes", minutes);
        layout.Space();
        if (layout.Button("Simulation Values Per Difficulty")) Simulation(Output::PerDifficulty);
        if (layout.Button("Simulation Values Per Skin")) Simulation(Output::PerSkin);
    }

private:
    enum class Output { PerDifficulty, PerSkin };

    void Simulation(Output output) {
        const std::optional<int> length = ReadTypedNumber(minutes);
        if (!length) return;
        const auto difficulties = AllAssets<GlobalLevelDifficultySO>();
        std::int64_t draws = 0;
        for (const auto* difficulty : difficulties)
            draws += DrawsPerRound(*difficulty, *length) * std::ssize(difficulty->rounds);
        if (draws > mostDraws)
            return LogError(fmt::format("{} zombies are too many: {} at most", draws, mostDraws));

        toldMisses.clear();
        std::string text;
        SkinCounts totals;
        for (const auto* difficulty : difficulties) {
            SkinCounts counts;
            Simulate(*difficulty, *length, output == Output::PerSkin ? totals : counts);
            text += fmt::format(
                "{} - {} minutes per round. {} waves per minute. {} average enemies per wave.\n{}",
                difficulty->difficultyName, minutes, difficulty->wavesPerMinute, AverageWave(*difficulty),
                counts.WriteLines());
        }
        LogAndCopy(output == Output::PerSkin ? "Total Enemies\n" + totals.WriteLines() : text);
    }

    void Simulate(const GlobalLevelDifficultySO& difficulty, int length, SkinCounts& counts) {
        for (const RoundData* round : difficulty.rounds) {
            for (std::int64_t left = DrawsPerRound(difficulty, length); left > 0; --left) {
                const EnemyUnitModelSO& model = *round->GiveRandomPonderedEnemyModel();
                if (!model.ModularSkinSO.empty()) counts.Add(GiveRandomEnemySkin(model, difficulty));
            }
        }
    }

    const ModularZombieSkinSO* GiveRandomEnemySkin(const EnemyUnitModelSO& model,
                                                   const GlobalLevelDifficultySO& difficulty) {
        const float styleDraw = RandomFloat(0, 1);
        const DrawnSkin drawn = DrawSkin(model, difficulty.skinProbabilityData, styleDraw, RandomFloat(0, 1));
        if (drawn.skin) return drawn.skin;
        if (toldMisses.insert({&model, drawn.style}).second) {
            LogInfo(fmt::format(
                "<color=red>PROBABILITY: </color>{}|| <color=red>NO SKIN FOUND FOR SELECTED STYLE: </color>{}"
                "<color=red>, CHECK IF THIS ENEMY </color><color=yellow>{}</color><color=red> IS CORRECT AND "
                "SHOULD APPEAR IN THIS PROGRESSION. </color><color=cyan>SETTING DEFAULT SKIN!!! </color>",
                styleDraw, DescribeAsset(drawn.style), DescribeAsset(&model)));
        }
        return model.ModularSkinSO.front();
    }

    std::string minutes = "0";
    std::set<std::pair<const EnemyUnitModelSO*, const SkinStyleSO*>> toldMisses;  // to log each one only once
};

const DevComponents<TarselEnemySimulatorDevTool> pages;

}  // namespace
