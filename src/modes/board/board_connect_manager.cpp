#include "modes/board/board_connect_manager.h"

#include "engine/interface/screens.h"
#include "engine/random.h"
#include "modes/board/board_view.h"
#include "player/resources_manager.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "stats/owned_effects_manager.h"
#include "widgets/canvas_order.h"

namespace {

constexpr float secondsBetweenNewItems = 0.05f, settleSeconds = 0.3f;
constexpr float clearingSeconds = 0.0075f;  // times column times row: a wave from the upper left corner

const AssetClasses<BoardSO> boardClasses;
const NamedAsset<BoardSO> board("board");

}  // namespace

void ItemData::Fields(FieldList& fields) {
    fields("itemColor", itemColor);
    fields("itemSprite", itemSprite);
}

void BoardSO::Fields(FieldList& fields) { fields("typesItemList", typesItemList); }

void BoardSO::Check(const ContentComplaint& complain) const {
    if (typesItemList.empty()) complain("typesItemList is empty");
}

const ItemData& BoardConnectManager::GetItem(ConnectCell cell) const {
    return board->typesItemList[grid[cell]];
}

// --- Dealing the pieces ---

Routine BoardConnectManager::SpawnFigures() {
    for (;;) {
        for (const ConnectCell cell : ConnectGrid::ListCells()) {
            if (grid[cell] == ConnectGrid::empty) SpawnNewItem(cell);
        }
        if (grid.IsValidMoveAvailable()) break;
        DeleteFigures();
        co_await Seconds(settleSeconds);
    }
    gridActive = true;
}

void BoardConnectManager::SpawnNewItem(ConnectCell cell) {
    grid[cell] = RandomInt(0, static_cast<int>(board->typesItemList.size()));
    OnItemSpawned.Raise(cell);
}

void BoardConnectManager::DeleteFigures() {
    for (const ConnectCell cell : ConnectGrid::ListCells()) {
        grid[cell] = ConnectGrid::empty;
        OnItemRemoved.Raise(cell, clearingSeconds * static_cast<float>(cell.posX * cell.posY + 1));
    }
}

// --- A chain ---

void BoardConnectManager::AddToConnection(ConnectCell cell) {
    if (gridActive && grid.AddToConnection(cell)) OnItemConnected.Raise(cell);
}

void BoardConnectManager::EndConnection() {
    const std::vector<ConnectCell> chain = grid.EndConnection();
    float delay = -secondsBetweenPops;
    for (const ConnectCell cell : chain) OnItemRemoved.Raise(cell, delay += secondsBetweenPops);
    OnConnectionEnded.Raise();
    if (chain.empty()) return;

    gridActive = false;
    const int length = static_cast<int>(chain.size());
    const IdleNumber gold = CalculateGold(length);
    AddResource({kinds::gold, gold});
    OnRewardGiven.Raise(chain.back(), gold, length);
    StartRoutine(SpawnNewItemsInEmptiedCells(delay));
}

// Returns a boss's gold for every pair that the chain's pieces can form: 3 pieces form 3 pairs, 4 form 6.
IdleNumber BoardConnectManager::CalculateGold(int chainLength) {
    const GlobalLevelProgression& place = GetPlayerData()->globalLevelProgression;
    const GlobalLevelDifficultySO& difficulty = *place.currentLevelDifficulty;
    const IdleNumber bossGold =
        difficulty.bossGoldAmounts[place.GetTableRow()] * difficulty.bossGoldMultiplierDifficulty;
    return Singleton<OwnedEffectsManager>::get()->CalculateTotalGoldEarningOwnedAndEquippedEffect(
        bossGold * Big(chainLength * (chainLength - 1) / 2));
}

Routine BoardConnectManager::SpawnNewItemsInEmptiedCells(float delay) {
    co_await Seconds(delay);
    for (const ConnectCell cell : ConnectGrid::ListCells()) {
        if (grid[cell] != ConnectGrid::empty) continue;
        SpawnNewItem(cell);
        co_await Seconds(secondsBetweenNewItems);
    }
    co_await Seconds(settleSeconds);
    co_await SpawnFigures();
}

void BuildBoard() {
    CreateCanvas("Board", canvas_order::statistics,
                 [](Object& canvas) { AddBoardView(canvas, canvas.Add<BoardConnectManager>()); });
}
