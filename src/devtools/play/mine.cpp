#include <fmt/format.h>

#include <algorithm>

#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "engine/content/named_asset.h"
#include "modes/mine/mine_manager.h"
#include "player/feature_lock.h"
#include "records/player/unlocking.h"

namespace {

constexpr int mostStrokesAtOnce = 80;
constexpr int reachedRows = 9;  // even the shortest screen shows this many
constexpr int worthOfAFind = 3, leastWorthOfATool = 2 * worthOfAFind;

const NamedAsset<UnlockeableSlotSO> mineLock("mine");

// Returns what a tile is worth. Plain dirt and stone contain nothing.
int RateTile(const MineTileInstance& tile) {
    const char letter = tile.GetModel()->Letter();
    return tile.IsOpen() || letter == 'D' || letter == 'S' ? 0 : worthOfAFind;
}

// Prefers tiles that contain something, and then tiles that lead down.
std::optional<int> ChooseTileToPick() {
    const MineTileList& tiles = MineManager::GetTiles();
    const std::vector<bool> isLit = IlluminatePathFromTopRow(tiles);
    const auto rate = [&](int cell) {
        return RateTile(*tiles[cell]) * 10 + cell / mineWidth * 2 - tiles[cell]->currentHealth;
    };
    std::optional<int> best;
    for (int cell = 0; cell < reachedRows * mineWidth; ++cell) {
        if (isLit[cell] && !tiles[cell]->IsOpen() && (!best || rate(cell) > rate(*best))) best = cell;
    }
    return best;
}

// Returns the best tile for a bomb or a drill, or nothing if the tool would be wasted.
std::optional<int> ChooseTileToBlast(SelectedTool tool) {
    const MineTileList& tiles = MineManager::GetTiles();
    std::optional<int> best;
    int bestWorth = leastWorthOfATool;
    for (int cell = 0; cell < reachedRows * mineWidth && MineManager::Count(tool) > 0; ++cell) {
        int worth = 0;
        for (const int covered : ListCoveredCells(tool, cell, std::ssize(tiles)))
            worth += RateTile(*tiles[covered]);
        if (worth > bestWorth) best = cell, bestWorth = worth;
    }
    return best;
}

Routine Strike(const char* tool, SelectedTool selected, int cell) {
    if (GetMineManager().GetSelectedTool() != selected) co_await Press(fmt::format("Mine/{}", tool));
    co_await Press(fmt::format("Mine/Tile {}", cell));
    co_await WaitFor([] { return !GetMineManager().IsGridMoving(); }, 10);
    co_await Frames(6);
}

Routine Dig() {
    co_await Press("Tabs/Camp");
    co_await Press("Camp/Mine");
    for (int stroke = 0; stroke < mostStrokesAtOnce && MineManager::Count(SelectedTool::Pickaxe) > 0;
         ++stroke) {
        if (const std::optional<int> cell = ChooseTileToBlast(SelectedTool::Bomb)) {
            co_await Strike("Bomb", SelectedTool::Bomb, *cell);
        } else if (const std::optional<int> cell = ChooseTileToBlast(SelectedTool::Drill)) {
            co_await Strike("Drill", SelectedTool::Drill, *cell);
        } else if (const std::optional<int> cell = ChooseTileToPick()) {
            co_await Strike("Pickaxe", SelectedTool::Pickaxe, *cell);
        }
    }
    // Claim the rewards last, because cards and manuals open windows of their own.
    for (const char* claim : {"Mine/Depth/Claim", "Mine/Tools/Claim"}) {
        while (CanPress(claim)) co_await Press(claim);
    }
}

bool HasPickaxes() { return FeatureLock{mineLock}.IsOpen() && MineManager::Count(SelectedTool::Pickaxe) > 0; }

std::optional<Reading> ReadTile(const Words& words) {
    const std::optional<double> cell = words.size() == 1 ? ReadNumber(words[0]) : std::nullopt;
    if (!cell || *cell < 0 || *cell >= std::ssize(MineManager::GetTiles())) return {};
    return MineManager::GetTiles()[static_cast<int>(*cell)]->GetModel()->ID;
}

const RegisteredReading readings[] = {
    {"depth", "the depth of the mine, in metres", [] { return GetMine().mineMaxDepth; }},
    {"mined", "how many tiles of the mine have been destroyed", [] { return GetMine().minedTiles; }},
    {"tile", "the letter of a tile of the mine: expect tile 31 = E", ReadTile},
};
const RegisteredHabit mine("mine", 600, HasPickaxes, Dig);

}  // namespace
