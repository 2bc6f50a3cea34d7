#pragma once

#include <map>
#include <optional>

#include "engine/interface/build.h"
#include "modes/mine/mine_manager.h"

class MineEffects;
class MineRock;
class MineTileUnit;
class Miner;

// Shows the shaft and handles touches on it. A stroke changes the records first. Then this plays the stroke
// back, until the shaft matches the records.
class MineGridManager : public Component {
public:
    explicit MineGridManager(MineEffects& effects) : effects(effects) {}

    void Wake() override;
    void Enabled() override;

private:
    void BuildCells(Parent parent);
    std::optional<int> StopHovering(int finger);
    void ShowAim();

    void SetupGrid(const MineTileList& passed);
    void Illuminate(int rowsPassed, int fromCell);
    void Slide(float rows);
    void PlaceMiner();

    Routine PlayBack(MineStroke stroke);
    void SwingPickaxe(const MineStroke& stroke);
    Routine RunDrill(const MineStroke& stroke);
    Routine SetOffBomb(const MineStroke& stroke);
    Routine Sink(const MineStroke& stroke);
    void ShowHit(const MineStroke::Hit& hit);
    void ShakeUI(float intensity);

    Vec2 GetPlace(int cell) const;  // relative to the tiles' parent
    Vec2 GetScreenPoint(int cell) const;

    MineEffects& effects;
    std::vector<MineTileUnit*> tileUnits;
    std::map<int, int> hovered;  // the cell that each finger is on
    int minerCell = 0;
    bool isPlayingBack = false;

    Object* shaken = nullptr;
    Object* tiles = nullptr;
    Object* sliding = nullptr;
    MineRock* rock = nullptr;
    class DepthScale* scale = nullptr;
    Label* mineMaxDepth = nullptr;
    Miner* miner = nullptr;
};
