#pragma once

#include <array>
#include <vector>

struct ConnectCell {
    int posX = 0, posY = 0;
    bool operator==(const ConnectCell&) const = default;
};

// The rules of the board: which piece is in which cell, and the chain that is being drawn through them.
class ConnectGrid {
public:
    static constexpr int xSize = 5, ySize = 4;
    static constexpr int empty = -1;
    static constexpr std::size_t shortestChain = 3;

    ConnectGrid();

    static std::vector<ConnectCell> ListCells();                 // column by column
    static bool IsAdjacent(ConnectCell one, ConnectCell other);  // including diagonally

    int& operator[](ConnectCell cell) { return itemTypes[cell.posX][cell.posY]; }
    int operator[](ConnectCell cell) const { return itemTypes[cell.posX][cell.posY]; }
    bool IsValidMoveAvailable() const;

    // A chain can start at any piece, and grows by equal neighbours of its last one. It never gets shorter.
    // Returns whether it grew.
    bool AddToConnection(ConnectCell cell);
    // Ends the chain. If it is long enough, empties its cells and returns them.
    std::vector<ConnectCell> EndConnection();
    const std::vector<ConnectCell>& GetConnection() const { return currentConnection; }

private:
    std::array<std::array<int, ySize>, xSize> itemTypes;
    std::vector<ConnectCell> currentConnection;
};
