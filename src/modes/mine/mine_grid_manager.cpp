#include "modes/mine/mine_grid_manager.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/objects/tween.h"
#include "modes/mine/mine_effects.h"
#include "modes/mine/mine_strata.h"
#include "modes/mine/mine_tile_unit.h"
#include "modes/mine/miner.h"
#include "widgets/celebration.h"
#include "widgets/sounds.h"
#include "widgets/vibration_manager.h"

namespace {

constexpr float shaftWidth = mineWidth * mineTileSize;
constexpr float gridTop = 10;
constexpr int touchedRows = 13;  // as many as a tall phone shows
constexpr float intensityPick = 10, intensityBombDrill = 20, shakeSeconds = 0.75f;
constexpr float lightSecondsPerTile = 0.05f;
constexpr float fuseShare = 0.45f;  // as a share of the bomb's time

const Sound dirtSound("mine_dirt"), stoneSound("mine_stone"), oreSound("mine_ore"), prizeSound("mine_prize");
const Sound drillSound("mine_drill"), fuseSound("mine_fuse"), bombSound("explosion"), sinkSound("mine_sink");

Place PlaceCell(int cell) {
    return At(static_cast<float>(cell % mineWidth) * mineTileSize,
              static_cast<float>(cell / mineWidth) * mineTileSize, mineTileSize, mineTileSize);
}

int CountSteps(int from, int to) {
    return std::abs(from % mineWidth - to % mineWidth) + std::abs(from / mineWidth - to / mineWidth);
}

// A cell that the player can touch. It stays in place while the tiles slide beneath it.
class MineCell : public Button {
public:
    Event<int> OnEntered, OnLeft;  // with the finger's number
    int lifted = 0;                // the finger of the last `OnPointerUp`

    void FingerEntered(int finger) override { OnEntered.Raise(finger); }
    void FingerUp(int finger, Vec2 point) override {
        lifted = finger;
        Button::FingerUp(finger, point);
    }
    void FingerLeft(int finger) override { OnLeft.Raise(finger); }
};

}  // namespace

// Shows the depth in metres beside each row.
class DepthScale : public Drawable {
public:
    int topDepth = 0, rows = 0;

    void Draw(Painter& painter, Rect area) override {
        for (int row = 0; row < rows; ++row) {
            const Vec2 mark = {area.End().x,
                               area.position.y + (static_cast<float>(row) + 0.5f) * mineTileSize};
            painter.Write(fmt::format("{}m", topDepth + row), mark + Vec2{-34, 10}, {27, theme::softText},
                          Align::Right);
            painter.Fill({mark - Vec2{26, 2}, {22, 5}}, theme::softText);
        }
    }
};

// --- Building ---

void MineGridManager::Wake() {
    shaken = &AddBox(*this, Fill(), "Shaken").GetObject();
    const Place ground = {Stretch(), Stretch(gridTop - MineRock::overhang, -MineRock::overhang)};
    rock = &AddBox(*shaken, ground, "Rock").GetObject().Add<MineRock>();
    constexpr float shaftHeight = touchedRows * mineTileSize;
    const Place shaft = {Middle(shaftWidth), Top(gridTop, shaftHeight)};
    sliding = &AddBox(AddBox(*shaken, shaft), Fill(), "Sliding").GetObject();
    scale = &AddBox(*sliding, {Left(-160, 146), Stretch()}).GetObject().Add<DepthScale>();
    tiles = &AddBox(*sliding, Fill(), "Tiles").GetObject();
    miner = &AddBox(*sliding, Center(mineTileSize, mineTileSize), "Miner").GetObject().Add<Miner>();
    // The tallest phones show the shaft below the last row. It is dark there, so that new rows do not appear
    // out of nothing.
    AddPlain(*shaken, {Middle(shaftWidth), Top(gridTop + shaftHeight, shaftHeight)}, theme::ink);

    Box& marks = AddBox(*shaken, shaft);
    auto& line =
        AddBox(marks, {Stretch(-8, -8), Top(goalRow * mineTileSize - 5, 10)}).GetObject().Add<Pattern>();
    line.picture = "mine/dash";
    line.tileSize = {40, 10};
    line.drift = {24, 0};
    Image& sign = AddImage(marks, At(-158, (goalRow + 0.5f) * mineTileSize - 76, 152, 152), "mine/sign");
    mineMaxDepth = &AddLabel(sign, {Stretch(12, 30), Middle(44, -2)}, "", {32, theme::text}, Align::Center);
    mineMaxDepth->GetObject().name = "Depth reached";
    BuildCells(AddBox(*this, shaft));

    GetMineManager().OnStruck.Add(
        *this, std::function([this](const MineStroke& stroke) { StartRoutine(PlayBack(stroke)); }));
    GetMineManager().OnChanged.Add(*this, &MineGridManager::ShowAim);
}

void MineGridManager::BuildCells(Parent parent) {
    for (int cell = 0; cell < touchedRows * mineWidth; ++cell) {
        auto& button =
            AddBox(parent, PlaceCell(cell), fmt::format("Tile {}", cell)).GetObject().Add<MineCell>();
        button.pressAnimation = false;
        button.OnEntered.Add(*this, [this, cell](int finger) {
            hovered[finger] = cell;
            ShowAim();
        });
        button.OnLeft.Add(*this, [this](int finger) { StopHovering(finger); });
        button.OnPointerUp.Add(*this, [this, &button] {
            const std::optional<int> struck = StopHovering(button.lifted);
            if (struck && !isPlayingBack) GetMineManager().Strike(*struck);
        });
    }
}

void MineGridManager::Enabled() {
    isPlayingBack = false;
    hovered.clear();
    tween::Kill(*this);
    SetupGrid({});
    Slide(0);
    Illuminate(0, 0);
    for (MineTileUnit* unit : tileUnits) unit->SkipFade();
    minerCell = goalRow * mineWidth + mineWidth / 2;
    PlaceMiner();
    miner->StandAt(GetPlace(minerCell));
    mineMaxDepth->text = fmt::format("{}m", GetMine().mineMaxDepth);
}

// --- Touches ---

// Returns the cell that the finger was on.
std::optional<int> MineGridManager::StopHovering(int finger) {
    const auto left = hovered.extract(finger);
    ShowAim();
    return left ? std::optional(left.mapped()) : std::nullopt;
}

void MineGridManager::ShowAim() {
    using Glow = MineTileUnit::Glow;
    for (MineTileUnit* unit : tileUnits) unit->glow = Glow::None;
    if (isPlayingBack) return;
    for (const auto& [finger, aimedAt] : hovered) {
        const MineManager::Aim aim = GetMineManager().AimAt(aimedAt);
        for (const int cell : aim.cells)
            tileUnits[cell]->glow = aim.isForbidden ? Glow::Forbidden : Glow::Selected;
    }
}

// --- The tiles ---

// Shows the tiles of the records and, above them, the rows that have just left the records and still have to
// slide out of sight.
void MineGridManager::SetupGrid(const MineTileList& passed) {
    MineTileList shown = passed;
    shown.insert(shown.end(), MineManager::GetTiles().begin(), MineManager::GetTiles().end());
    while (tileUnits.size() < shown.size())
        tileUnits.push_back(&AddBox(*tiles, {}, "Tile").GetObject().Add<MineTileUnit>());
    for (; tileUnits.size() > shown.size(); tileUnits.pop_back()) Destroy(tileUnits.back()->GetObject());

    scale->topDepth = GetMine().mineMaxDepth - goalRow - static_cast<int>(passed.size()) / mineWidth;
    // A reward spot has four quarters. If its upper two have left the mine, its first tile here is the third.
    int quarter =
        std::ranges::count_if(shown, [](const auto& tile) { return tile->GetModel()->IsInSpot(); }) % 4 == 0
            ? 0
            : 2;
    for (int cell = 0; cell < std::ssize(shown); ++cell) {
        MineTileUnit& unit = *tileUnits[cell];
        unit.GetObject().Get<Box>()->SetPlace(PlaceCell(cell));
        unit.SetupTile(*shown[cell]);
        unit.LieAt(scale->topDepth + cell / mineWidth, cell % mineWidth);
        if (shown[cell]->GetModel()->IsInSpot()) unit.pos = quarter++ % 4;
    }
    scale->rows = static_cast<int>(shown.size()) / mineWidth;
}

// The light spreads outwards from the cell that was struck.
void MineGridManager::Illuminate(int rowsPassed, int fromCell) {
    int cell = rowsPassed * mineWidth;
    for (const bool isLit : IlluminatePathFromTopRow(MineManager::GetTiles())) {
        tileUnits[cell]->SetShadowed(!isLit,
                                     static_cast<float>(CountSteps(fromCell, cell)) * lightSecondsPerTile);
        ++cell;
    }
}

void MineGridManager::Slide(float rows) {
    sliding->position.y = -rows * mineTileSize;
    rock->topDepth = static_cast<float>(scale->topDepth) + rows;
}

// Chooses the miner's next cell: the nearest open one that he can reach and that has solid ground below it.
void MineGridManager::PlaceMiner() {
    const MineTileList& now = MineManager::GetTiles();
    const std::vector<bool> isLit = IlluminatePathFromTopRow(now);
    std::optional<int> nearest;
    for (int cell = 0; cell + mineWidth < std::ssize(now); ++cell) {
        if (!now[cell]->IsOpen() || now[cell + mineWidth]->IsOpen() || !(isLit[cell] || cell < mineWidth))
            continue;
        if (!nearest || CountSteps(minerCell, cell) < CountSteps(minerCell, *nearest)) nearest = cell;
    }
    minerCell = nearest.value_or(0);
}

Vec2 MineGridManager::GetPlace(int cell) const { return tileUnits[cell]->GetObject().position.Flat(); }

Vec2 MineGridManager::GetScreenPoint(int cell) const {
    return tileUnits[cell]->GetObject().GetWorldPosition().Flat();
}

// --- A stroke ---

Routine MineGridManager::PlayBack(MineStroke stroke) {
    isPlayingBack = true;
    if (stroke.tool == SelectedTool::Drill) co_await RunDrill(stroke);
    if (stroke.tool == SelectedTool::Bomb) co_await SetOffBomb(stroke);
    if (stroke.tool == SelectedTool::Pickaxe && !stroke.hits.empty()) SwingPickaxe(stroke);
    SetupGrid(stroke.passed);
    Illuminate(stroke.CountRowsSunk(), stroke.cell);
    if (!stroke.passed.empty()) co_await Sink(stroke);
    isPlayingBack = false;
    ShowAim();

    co_await Seconds(0.2f);
    if (isPlayingBack) co_return;
    PlaceMiner();
    miner->LeapTo(GetPlace(minerCell));
}

void MineGridManager::SwingPickaxe(const MineStroke& stroke) {
    for (const int step : {mineWidth, 1, -1, -mineWidth}) {
        const int beside = stroke.cell + step;
        const bool isThere =
            beside >= 0 && beside < std::ssize(tileUnits) && CountSteps(beside, stroke.cell) == 1;
        if (isThere && tileUnits[beside]->IsOpen() && !tileUnits[beside]->IsShadowed()) minerCell = beside;
    }
    miner->Swing(GetPlace(minerCell), GetPlace(stroke.cell));
    const MineStroke::Hit& hit = stroke.hits.front();
    if (hit.kind->IsReward()) miner->Cheer();
    PlayOneShotUI(hit.kind->IsReward() ? prizeSound : hit.kind->tileHealth > 1 ? stoneSound : dirtSound);
    effects.ShowSpark(GetScreenPoint(stroke.cell));
    ShowHit(hit);
    ShakeUI(intensityPick);
    VibrationManager::Light();
}

Routine MineGridManager::RunDrill(const MineStroke& stroke) {
    const int top = stroke.cell % mineWidth;
    const float seconds = stroke.GetToolSeconds() * 0.85f;
    minerCell = top + goalRow * mineWidth;
    effects.ShowDrill(GetScreenPoint(top) - Vec2{0, mineTileSize}, GetScreenPoint(minerCell), seconds);
    PlayOneShotUI(drillSound);
    ShakeUI(intensityBombDrill);
    VibrationManager::Medium();
    for (int row = 0; row <= goalRow; ++row) {
        for (const MineStroke::Hit& hit : stroke.hits) {
            if (hit.cell / mineWidth == row) ShowHit(hit);
        }
        co_await Seconds(seconds / (goalRow + 1));
    }
}

Routine MineGridManager::SetOffBomb(const MineStroke& stroke) {
    constexpr int rings = 3;
    const float fuse = stroke.GetToolSeconds() * fuseShare;
    effects.ShowBomb(GetScreenPoint(stroke.cell), fuse);
    PlayOneShotUI(fuseSound);
    co_await Seconds(fuse);
    PlayOneShotUI(bombSound);
    ShakeUI(intensityBombDrill);
    VibrationManager::Heavy();
    for (int ring = 0; ring < rings; ++ring) {
        for (const MineStroke::Hit& hit : stroke.hits) {
            if (CountSteps(hit.cell, stroke.cell) == ring) ShowHit(hit);
        }
        co_await Seconds(0.06f);
    }
}

Routine MineGridManager::Sink(const MineStroke& stroke) {
    const int passed = static_cast<int>(stroke.passed.size());
    minerCell = std::max(minerCell - passed, minerCell % mineWidth);
    PlaceMiner();
    tween::Count(*this, 0, static_cast<float>(stroke.CountRowsSunk()), stroke.GetDescentSeconds(),
                 [this](float rows) { Slide(rows); })
        .SetEase(Ease::Linear);
    PlayOneShotUI(sinkSound);
    co_await Seconds(0.1f);
    miner->LeapTo(GetPlace(minerCell + passed));
    co_await Seconds(stroke.GetDescentSeconds() - 0.1f);

    tween::Kill(*this);
    for (int cell = 0; cell < passed; ++cell) Destroy(tileUnits[cell]->GetObject());
    tileUnits.erase(tileUnits.begin(), tileUnits.begin() + passed);
    SetupGrid({});
    Slide(0);
    miner->StandAt(GetPlace(minerCell));
    mineMaxDepth->text = fmt::format("{}m", GetMine().mineMaxDepth);
    SpringFrom(*mineMaxDepth->GetObject().GetParent(), 1.25f, 0.25f);
}

void MineGridManager::ShowHit(const MineStroke::Hit& hit) {
    const Vec2 point = GetScreenPoint(hit.cell);
    tileUnits[hit.cell]->SetupTile(*hit.after);
    if (!hit.IsBroken()) tileUnits[hit.cell]->Flinch();
    effects.ShowChips(point, tileUnits[hit.cell]->GetTint(*hit.kind) * hit.kind->chipColor,
                      hit.IsBroken() ? 7 : 3);
    for (const TileLoot& loot : hit.loot) effects.ShowLoot(point, loot);
    if (!hit.loot.empty()) PlayOneShotUI(oreSound);
}

void MineGridManager::ShakeUI(float intensity) {
    tween::Kill(*shaken);
    shaken->position = {};
    tween::ShakePosition(*shaken, shakeSeconds, {intensity, intensity});
}
