#pragma once

#include "engine/content/asset.h"
#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "framework/idle_number.h"
#include "modes/board/connect_grid.h"

struct ItemData {
    Color itemColor;
    std::string itemSprite;

    void Fields(FieldList& fields);
};

class BoardSO : public Asset {
public:
    std::vector<ItemData> typesItemList;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// The board behind the COLLECT tab: a chain of three or more equal pieces pays gold, the longer the better.
class BoardConnectManager : public Component {
public:
    static constexpr float secondsBetweenPops = 0.08f;

    // The view listens to these.
    Event<ConnectCell> OnItemSpawned, OnItemConnected;
    Event<ConnectCell, float> OnItemRemoved;  // the seconds until it disappears
    Event<> OnConnectionEnded;
    Event<ConnectCell, IdleNumber, int> OnRewardGiven;  // the chain's last cell, the gold, the chain's length

    const ConnectGrid& GetGrid() const { return grid; }
    const ItemData& GetItem(ConnectCell cell) const;
    bool IsGridActive() const { return gridActive; }  // false while pieces are being replaced
    static IdleNumber CalculateGold(int chainLength);

    void AddToConnection(ConnectCell cell);
    void EndConnection();

    void Start() override { StartRoutine(SpawnFigures()); }

private:
    Routine SpawnFigures();
    Routine SpawnNewItemsInEmptiedCells(float delay);
    void SpawnNewItem(ConnectCell cell);
    void DeleteFigures();

    ConnectGrid grid;
    bool gridActive = false;
};

void BuildBoard();
