#pragma once

#include <optional>

#include "records/modes/mine.h"

// The shape of the mine: what is lit, what a tool covers, when the mine sinks, and what comes up from below.
// A cell is an index in the list of tiles, which is ordered row by row from the upper left.

enum class SelectedTool { Pickaxe, Drill, Bomb };

constexpr int goalRow = 6;  // an open way down to this row lets the mine sink

// Returns for each cell whether it is next to an open way from the top row.
std::vector<bool> IlluminatePathFromTopRow(const MineTileList& tiles);

// Returns the cells that a tool covers when it is held over this one, including open cells.
std::vector<int> ListCoveredCells(SelectedTool tool, int cell, int cellCount);

// Returns how many rows the mine sinks now, or 0 if no open way reaches the goal row.
int CountDescent(const MineTileList& tiles);

// Lets the mine sink and adds new rows, occasionally with a reward spot.
class MineDescent {
public:
    MineDescent();

    // Lets the mine sink as far as its open ways go, and returns the rows that left at the top.
    MineTileList CheckEmptySpace(MineInstance& mine);

private:
    void FillSpawnProbabilities(const TileValues& weights);
    void AddRows(MineTileList& tiles, int rows);
    std::shared_ptr<MineTileInstance> AddTileInstance();
    void SetupRewardSpots(MineTileList& tiles, int marker) const;

    std::vector<MineTileSO*> tileProbabilities, rewardProbabilities;  // more entries mean a higher chance
    int depthTillReward = 0;                                          // fewest rows from one spot to the next
};

// Returns a new tile of one of these kinds: dirt ('D'), an open tile ('E') or part of a reward spot ('R').
std::shared_ptr<MineTileInstance> MakeTile(char letter);
