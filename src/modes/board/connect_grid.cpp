#include "modes/board/connect_grid.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <utility>

ConnectGrid::ConnectGrid() {
    for (auto& column : itemTypes) column.fill(empty);
}

std::vector<ConnectCell> ConnectGrid::ListCells() {
    std::vector<ConnectCell> cells;
    for (int x = 0; x < xSize; ++x) {
        for (int y = 0; y < ySize; ++y) cells.push_back({x, y});
    }
    return cells;
}

bool ConnectGrid::IsAdjacent(ConnectCell one, ConnectCell other) {
    return std::max(std::abs(one.posX - other.posX), std::abs(one.posY - other.posY)) == 1;
}

// In any group of three or more connected equal pieces, at least one has two equal neighbours.
bool ConnectGrid::IsValidMoveAvailable() const {
    const std::vector<ConnectCell> cells = ListCells();
    return std::ranges::any_of(cells, [&](ConnectCell middle) {
        const auto joins = [&](ConnectCell other) {
            return IsAdjacent(middle, other) && (*this)[other] == (*this)[middle];
        };
        return (*this)[middle] != empty && std::ranges::count_if(cells, joins) >= 2;
    });
}

bool ConnectGrid::AddToConnection(ConnectCell cell) {
    if ((*this)[cell] == empty || std::ranges::count(currentConnection, cell) > 0) return false;
    if (!currentConnection.empty()) {
        const ConnectCell last = currentConnection.back();
        if (!IsAdjacent(last, cell) || (*this)[last] != (*this)[cell]) return false;
    }
    currentConnection.push_back(cell);
    return true;
}

std::vector<ConnectCell> ConnectGrid::EndConnection() {
    std::vector<ConnectCell> chain = std::exchange(currentConnection, {});
    if (chain.size() < shortestChain) return {};
    for (const ConnectCell cell : chain) (*this)[cell] = empty;
    return chain;
}
