#include "modes/mine/mine_shaft.h"

#include <algorithm>

#include "engine/content/named_asset.h"
#include "engine/random.h"

namespace {

constexpr int litRows = 11;
constexpr int bombRows = 9;  // a bomb reaches no deeper
constexpr int fewestRows = 13;
constexpr int fewestRowsBetweenSpots = 20, mostRowsBetweenSpots = 39;
constexpr float drawsPerWeight = 10;
constexpr int mostDescentsAtOnce = 20;  // otherwise, a table of only open tiles would sink the mine for ever

const NamedAsset<MineTileSO> dirt("D"), dugOut("E"), spotFrame("R");

struct Step {
    int columns, rows;
};
constexpr Step neighbours[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}};
constexpr Step diamond[] = {{-2, 0}, {-1, 1}, {0, 1}, {1, 1}, {2, 0}, {-1, -1}, {0, -1},
                            {1, -1}, {-1, 0}, {0, 0}, {1, 0}, {0, 2}, {0, -2}};

int CountRows(const MineTileList& tiles) { return static_cast<int>(tiles.size()) / mineWidth; }

// Returns the cell that is this step away, or nothing if it is beyond the walls or the first `rows` rows.
std::optional<int> Walk(int cell, Step step, int rows) {
    const int column = cell % mineWidth + step.columns, row = cell / mineWidth + step.rows;
    if (column < 0 || column >= mineWidth || row < 0 || row >= rows) return {};
    return row * mineWidth + column;
}

// Returns the open cells that are connected to the top row, within the first `rows` rows.
std::vector<int> FindOpenWay(const MineTileList& tiles, int rows) {
    std::vector<int> way;
    const auto enter = [&](int cell) {
        if (tiles[cell]->IsOpen() && std::ranges::count(way, cell) == 0) way.push_back(cell);
    };
    for (int cell = 0; cell < mineWidth && rows > 0; ++cell) enter(cell);
    for (std::size_t i = 0; i < way.size(); ++i) {
        for (const Step step : neighbours) {
            if (const std::optional<int> next = Walk(way[i], step, rows)) enter(*next);
        }
    }
    return way;
}

bool IsOpenFromAbove(const MineTileList& tiles, int row) {
    for (int cell = row * mineWidth; cell < (row + 1) * mineWidth; ++cell) {
        if (tiles[cell]->IsOpen() && tiles[cell - mineWidth]->IsOpen()) return true;
    }
    return false;
}

int DrawRowsUntilSpot() { return RandomInt(fewestRowsBetweenSpots, mostRowsBetweenSpots + 1); }

MineTileSO* DrawFrom(const std::vector<MineTileSO*>& models) { return RandomItem(models); }

}  // namespace

std::vector<bool> IlluminatePathFromTopRow(const MineTileList& tiles) {
    const int rows = std::min(litRows, CountRows(tiles));
    std::vector<bool> isLit(tiles.size());
    for (const int cell : FindOpenWay(tiles, rows)) {
        for (const Step step : neighbours) {
            if (const std::optional<int> next = Walk(cell, step, rows)) isLit[*next] = true;
        }
    }
    return isLit;
}

std::vector<int> ListCoveredCells(SelectedTool tool, int cell, int cellCount) {
    std::vector<int> cells;
    const auto cover = [&](int from, Step step, int rows) {
        if (const std::optional<int> next = Walk(from, step, std::min(rows, cellCount / mineWidth)))
            cells.push_back(*next);
    };
    if (tool == SelectedTool::Pickaxe) cover(cell, {0, 0}, cellCount);
    if (tool == SelectedTool::Bomb) {
        for (const Step step : diamond) cover(cell, step, bombRows);
    }
    if (tool == SelectedTool::Drill) {
        const int top = cell % mineWidth;
        for (int row = 0; row <= goalRow; ++row) cover(top, {0, row}, goalRow + 1);
        for (const int side : {-1, 1}) cover(top, {side, goalRow}, goalRow + 1);
    }
    return cells;
}

int CountDescent(const MineTileList& tiles) {
    const auto isInGoalRow = [](int cell) { return cell / mineWidth == goalRow; };
    if (std::ranges::none_of(FindOpenWay(tiles, CountRows(tiles)), isInGoalRow)) return 0;
    int rows = 1;
    while (goalRow + rows < CountRows(tiles) && IsOpenFromAbove(tiles, goalRow + rows)) ++rows;
    return rows;
}

std::shared_ptr<MineTileInstance> MakeTile(char letter) {
    return (letter == 'E' ? dugOut : letter == 'R' ? spotFrame : dirt)->GetNewInstance();
}

// --- The descent ---

MineDescent::MineDescent() : depthTillReward(DrawRowsUntilSpot()) {}

MineTileList MineDescent::CheckEmptySpace(MineInstance& mine) {
    MineTileList tiles = mine.mineTilesInstanceListSO.GetItems(), passed;
    // A damaged save may have too few rows left to dig in.
    while (CountRows(tiles) < fewestRows) {
        for (int column = 0; column < mineWidth; ++column) tiles.push_back(MakeTile('D'));
    }
    for (int descent = 0; descent < mostDescentsAtOnce; ++descent) {
        const int rows = CountDescent(tiles);
        if (rows == 0) break;
        FillSpawnProbabilities(mine.GetModel()->tileProbabilitiesSO->GetRow(mine.mineMaxDepth));
        mine.rewardCounter += rows;
        if (CountRows(tiles) - rows < fewestRows) AddRows(tiles, rows);
        passed.insert(passed.end(), tiles.begin(), tiles.begin() + rows * mineWidth);
        tiles.erase(tiles.begin(), tiles.begin() + rows * mineWidth);
        mine.mineMaxDepth += rows;
    }
    mine.mineTilesInstanceListSO.SetInstances(std::move(tiles));
    return passed;
}

void MineDescent::FillSpawnProbabilities(const TileValues& weights) {
    tileProbabilities.clear();
    rewardProbabilities.clear();
    for (MineTileSO* model : AllAssets<MineTileSO>()) {
        std::vector<MineTileSO*>& list = model->IsReward() ? rewardProbabilities : tileProbabilities;
        const int draws = static_cast<int>(weights.GetWeight(model->Letter()) * drawsPerWeight);
        list.insert(list.end(), std::max(draws, 0), model);
    }
}

void MineDescent::AddRows(MineTileList& tiles, int rows) {
    std::optional<int> marker;
    for (int added = 0; added < rows * mineWidth; ++added) {
        tiles.push_back(AddTileInstance());
        if (tiles.back()->GetModel() == spotFrame) marker = static_cast<int>(tiles.size()) - 1;
    }
    if (marker) SetupRewardSpots(tiles, *marker);
}

std::shared_ptr<MineTileInstance> MineDescent::AddTileInstance() {
    if (tileProbabilities.empty()) return MakeTile('D');
    MineTileSO* model = DrawFrom(tileProbabilities);
    if (model != spotFrame) return model->GetNewInstance();
    if (GetMine().rewardCounter < depthTillReward || rewardProbabilities.empty()) return MakeTile('D');
    GetMine().rewardCounter = 0;
    depthTillReward = DrawRowsUntilSpot();
    return MakeTile('R');
}

// Builds a reward spot of two by two tiles. It touches neither wall, and its prize is in the lower row.
void MineDescent::SetupRewardSpots(MineTileList& tiles, int marker) const {
    const int column = marker % mineWidth;
    const int lowerLeft = column == 0 ? marker + 1 : column >= mineWidth - 2 ? marker - 2 : marker;
    std::swap(tiles[marker], tiles[lowerLeft]);
    for (const int step : {1, -mineWidth, 1 - mineWidth}) tiles[lowerLeft + step] = tiles[lowerLeft];
    std::shared_ptr<MineTileInstance>& prize = tiles[lowerLeft + RandomInt(0, 2)];
    prize = DrawFrom(rewardProbabilities)->GetNewInstance();
    prize->currentHealth = 0;  // the first hit with any tool collects it
}
