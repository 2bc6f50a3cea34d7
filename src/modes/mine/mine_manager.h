#pragma once

#include "engine/objects/object.h"
#include "modes/mine/mine_shaft.h"
#include "modes/mine/tile_rewards.h"

// One use of a tool. All of it is in the records by the time that anybody hears of it.
struct MineStroke {
    struct Hit {
        int cell;
        const MineTileSO* kind;
        std::shared_ptr<MineTileInstance> after;  // what lies there now
        std::vector<TileLoot> loot;

        bool IsBroken() const { return after->IsOpen(); }
    };

    SelectedTool tool;
    int cell;  // under the finger
    std::vector<Hit> hits;
    MineTileList passed;  // the rows that left at the top; cells count from the first of them

    int CountRowsSunk() const { return static_cast<int>(passed.size()) / mineWidth; }
    // How long it is shown: first the tool at work, then the descent.
    float GetToolSeconds() const;
    float GetDescentSeconds() const;
};

// The rules of digging: the chosen tool, what it costs, what it hits and what that pays.
class MineManager : public Component {
public:
    Event<const MineStroke&> OnStruck;
    Event<> OnChanged;              // the tool, or the mine has come to rest
    Event<> OnRewardGivenToPlayer;  // after each broken tile, whatever it held

    SelectedTool GetSelectedTool() const { return selectedTool; }
    static ResourceConfigurationSO* GetResource(SelectedTool tool);
    static int Count(SelectedTool tool);
    static const MineTileList& GetTiles() { return GetMine().mineTilesInstanceListSO.GetItems(); }
    bool IsGridMoving() const { return moving.IsRunning(); }

    // Says so when the player has none of it.
    void SelectTool(SelectedTool tool);

    // What a finger over this cell would hit.
    struct Aim {
        std::vector<int> cells;
        bool isForbidden = false;
    };
    Aim AimAt(int cell) const;
    // The finger lifts there.
    void Strike(int cell);

    void Start() override;

    // As the screen opens: a way that is open already lets the mine sink.
    void SetupTiles();

private:
    bool MayUsePickaxe(int cell) const;
    void DoDamage(MineStroke& stroke, const std::vector<int>& cells) const;
    void SpendTool(const MineStroke& stroke) const;
    void TellOfTiles(const MineStroke& stroke);
    void Finish(const MineStroke& stroke);
    Routine WaitForGrid(float seconds);

    SelectedTool selectedTool = SelectedTool::Pickaxe;
    MineDescent descent;
    RoutineHandle moving;
};

inline MineManager& GetMineManager() { return *Singleton<MineManager>::get(); }

void BuildMine();
