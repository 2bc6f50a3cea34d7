#pragma once

#include "engine/objects/object.h"
#include "modes/mine/mine_shaft.h"
#include "modes/mine/tile_rewards.h"

// One use of a tool. When `OnStruck` reports it, the tiles have already changed, and the loot is paid.
struct MineStroke {
    struct Hit {
        int cell;
        const MineTileSO* kind;
        std::shared_ptr<MineTileInstance> after;  // the tile that is there now
        std::vector<TileLoot> loot;

        bool IsBroken() const { return after->IsOpen(); }
    };

    SelectedTool tool;
    int cell;  // under the finger
    std::vector<Hit> hits;
    MineTileList passed;  // the rows that left at the top; cells are numbered from the first of them

    int CountRowsSunk() const { return static_cast<int>(passed.size()) / mineWidth; }
    // How long the animations take: first the tool at work, then the descent.
    float GetToolSeconds() const;
    float GetDescentSeconds() const;
};

// The rules of digging: the chosen tool, what it costs, what it hits and what that pays.
class MineManager : public Component {
public:
    Event<const MineStroke&> OnStruck;
    Event<> OnChanged;              // another tool was chosen, or the mine has come to rest
    Event<> OnRewardGivenToPlayer;  // for each broken tile, even an empty one

    SelectedTool GetSelectedTool() const { return selectedTool; }
    static ResourceConfigurationSO* GetResource(SelectedTool tool);
    static int Count(SelectedTool tool);
    static const MineTileList& GetTiles() { return GetMine().mineTilesInstanceListSO.GetItems(); }
    bool IsGridMoving() const { return moving.IsRunning(); }

    // Selects this tool. If there is no drill or bomb left, shows a notice instead. If there is no pickaxe
    // left, also offers some.
    void SelectTool(SelectedTool tool);

    // What a touch on this cell would hit.
    struct Aim {
        std::vector<int> cells;
        bool isForbidden = false;
    };
    Aim AimAt(int cell) const;
    // Uses the selected tool on this cell, where the finger was lifted.
    void Strike(int cell);

    void Start() override;

    // Call this when the screen opens. If a way down is already open, the mine sinks.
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
