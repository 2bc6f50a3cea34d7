#pragma once

#include <optional>

#include "records/modes/mine.h"

// The shape of the mine: what is lit, what a tool covers, when it sinks, and what comes from below. A cell is
// a place in the list of tiles, counted row by row from the upper left.

enum class SelectedTool { Pickaxe, Drill, Bomb };

constexpr int goalRow = 6;  // an open way down to here lets the mine sink

// For each cell, whether it lies beside an open way from the top row.
std::vector<bool> IlluminatePathFromTopRow(const MineTileList& tiles);

// The cells that a tool covers when it is held over this one, open ones too.
std::vector<int> ListCoveredCells(SelectedTool tool, int cell, int cellCount);

// By how many rows the mine sinks now; 0 while no way reaches the goal row.
int CountDescent(const MineTileList& tiles);

// Brings new rows, and now and then a reward spot among them.
class MineDescent {
public:
    MineDescent();

    // Lets the mine sink as far as its open ways go, and answers the rows that left at the top.
    MineTileList CheckEmptySpace(MineInstance& mine);

private:
    void FillSpawnProbabilities(const TileValues& weights);
    void AddRows(MineTileList& tiles, int rows);
    std::shared_ptr<MineTileInstance> AddTileInstance();
    void SetupRewardSpots(MineTileList& tiles, int marker) const;

    std::vector<MineTileSO*> tileProbabilities, rewardProbabilities;  // each kind as often as it weighs
    int depthTillReward = 0;                                          // rows from one spot to the next
};

// A new tile of one of the kinds that the rules need: 'D', 'E' or 'R'.
std::shared_ptr<MineTileInstance> MakeTile(char letter);
