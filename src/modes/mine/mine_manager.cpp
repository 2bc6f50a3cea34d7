#include "modes/mine/mine_manager.h"

#include "modes/mine/mine_tracks.h"
#include "modes/mine/recharge_pickaxes_manager.h"
#include "player/feature_lock.h"
#include "player/resources_manager.h"
#include "records/liveops/vip.h"
#include "records/player/resource_kinds.h"
#include "records/player/unlocking.h"
#include "startup/saving/persistency_manager.h"
#include "stats/rankable_variables_manager.h"
#include "widgets/unlock_information_display.h"

namespace {

const NamedAsset<UnlockeableSlotSO> mineLock("mine");
constexpr int pickaxeDamage = 1, drillOrBombDamage = 2;
constexpr int metresBetweenSaves = 10;
constexpr float secondsPerRow = 0.3f;
constexpr float drillSeconds = 0.7f, bombSeconds = 0.55f;

RechargePickaxesManager& GetRecharge() { return *Singleton<RechargePickaxesManager>::get(); }

bool IsLit(int cell) { return IlluminatePathFromTopRow(MineManager::GetTiles())[cell]; }

// Picking up the prize of a reward spot costs no pickaxe.
bool IsFree(int cell) { return MineManager::GetTiles()[cell]->GetModel()->IsReward(); }

void OfferPickaxes() { GetWallet().OnResourceMissing.Raise(kinds::pickaxes); }

}  // namespace

float MineStroke::GetToolSeconds() const {
    return tool == SelectedTool::Drill ? drillSeconds : tool == SelectedTool::Bomb ? bombSeconds : 0;
}

float MineStroke::GetDescentSeconds() const { return secondsPerRow * static_cast<float>(CountRowsSunk()); }

// Every start cancels all reminders, so schedule this one again. When this event is raised, the pickaxes that
// grew back while the game was closed have been added.
void MineManager::Start() {
    OnVipCalculated().Add(*this, [] {
        const auto* recharge = Singleton<RechargePickaxesManager>::get();
        if (recharge && FeatureLock{mineLock, "Mine"}.IsOpen()) recharge->SetPickaxesNotification();
    });
}

// --- Tools ---

ResourceConfigurationSO* MineManager::GetResource(SelectedTool tool) {
    return tool == SelectedTool::Drill  ? kinds::drills
           : tool == SelectedTool::Bomb ? kinds::bombs
                                        : kinds::pickaxes;
}

int MineManager::Count(SelectedTool tool) { return GetOwned(GetResource(tool)).amountInteger; }

void MineManager::SelectTool(SelectedTool tool) {
    const bool isOut = Count(tool) <= 0;
    if (isOut && tool == SelectedTool::Drill) return ShowNotice("You're out of Drills!");
    if (isOut && tool == SelectedTool::Bomb) return ShowNotice("You're out of Bombs!");
    selectedTool = tool;
    OnChanged.Raise();
    if (isOut) OfferPickaxes();
}

MineManager::Aim MineManager::AimAt(int cell) const {
    const int cellCount = static_cast<int>(GetTiles().size());
    if (IsGridMoving() || cell >= cellCount) return {};
    const bool isOut = Count(selectedTool) <= 0;
    if (selectedTool != SelectedTool::Pickaxe)
        return isOut ? Aim() : Aim{ListCoveredCells(selectedTool, cell, cellCount)};
    if (GetTiles()[cell]->IsOpen()) return {};
    return {{cell}, !IsLit(cell) || (isOut && !IsFree(cell))};
}

// --- A stroke ---

void MineManager::Strike(int cell) {
    const std::vector<int> cells = AimAt(cell).cells;
    if (cells.empty() || (selectedTool == SelectedTool::Pickaxe && !MayUsePickaxe(cell))) return;
    bool saves = GetMine().mineMaxDepth % metresBetweenSaves == 0;

    MineStroke stroke = {selectedTool, cell};
    DoDamage(stroke, cells);
    SpendTool(stroke);
    for (MineStroke::Hit& hit : stroke.hits) {
        if (!hit.IsBroken()) continue;
        hit.loot = GiveRewardToPlayer(*hit.kind);
        // The number of gems is random. Save immediately, so that nobody can restart the game to get a better
        // number.
        saves |= std::ranges::count(hit.loot, kinds::gems.Get(), &TileLoot::kind) > 0;
    }
    GetRecharge().SetPickaxesNotification();
    stroke.passed = descent.CheckEmptySpace(GetMine());

    // Raise the events only now: a listener may save.
    Finish(stroke);
    TellOfTiles(stroke);
    if (saves) ForceSaveAll();
}

bool MineManager::MayUsePickaxe(int cell) const {
    if (!IsLit(cell)) {
        ShowNotice("You can't mine here!");
        return false;
    }
    if (Count(SelectedTool::Pickaxe) > 0 || IsFree(cell)) return true;
    OfferPickaxes();
    ShowNotice("You're out of pickaxes!");  // last, to appear above the offer and not on its title
    return false;
}

void MineManager::DoDamage(MineStroke& stroke, const std::vector<int>& cells) const {
    MineTileList tiles = GetTiles();
    for (const int cell : cells) {
        std::shared_ptr<MineTileInstance>& tile = tiles[cell];
        if (tile->IsOpen()) continue;
        const MineTileSO* kind = tile->GetModel();
        tile->DoDamage(stroke.tool == SelectedTool::Pickaxe ? pickaxeDamage : drillOrBombDamage);
        if (tile->tileKilled) tile = MakeTile(kind->IsReward() ? 'R' : 'E');
        stroke.hits.push_back({cell, kind, tile});
    }
    GetMine().mineTilesInstanceListSO.SetInstances(std::move(tiles));
}

void MineManager::SpendTool(const MineStroke& stroke) const {
    auto& track = *GetObject().Get<MinePickaxeRewardManager>();
    if (stroke.tool != SelectedTool::Pickaxe) {
        SubstractResources({GetResource(stroke.tool), 1});
        return track.CountUsedDrillOrBomb();
    }
    if (!stroke.hits.front().kind->IsReward()) {
        SubstractResources({kinds::pickaxes, 1});
        track.CountUsedPickaxe();
    }
    GetRecharge().StartRecharging();
}

void MineManager::TellOfTiles(const MineStroke& stroke) {
    for (const MineStroke::Hit& hit : stroke.hits) {
        // For drills and bombs, tiles that only crack count as well.
        if (hit.IsBroken() || stroke.tool != SelectedTool::Pickaxe) {
            ++GetMine().minedTiles;
            RankableVariablesManager::AddMinedTile(1);
            OnMinedTile().Raise();
        }
        if (hit.IsBroken()) OnRewardGivenToPlayer.Raise();
    }
}

void MineManager::SetupTiles() {
    if (!IsGridMoving()) Finish({SelectedTool::Pickaxe, 0, {}, descent.CheckEmptySpace(GetMine())});
}

void MineManager::Finish(const MineStroke& stroke) {
    if (Count(SelectedTool::Drill) <= 0 || Count(SelectedTool::Bomb) <= 0)
        selectedTool = SelectedTool::Pickaxe;
    OnStruck.Raise(stroke);
    moving = StartRoutine(WaitForGrid(stroke.GetToolSeconds() + stroke.GetDescentSeconds()));
}

Routine MineManager::WaitForGrid(float seconds) {
    if (seconds > 0) co_await Seconds(seconds);
    GetObject().Get<MineDepthRewardManager>()->UpdateMineDepth();
    OnChanged.Raise();
}

void BuildMine() {
    Create("Mine manager", nullptr, [](Object& object) {
        object.Add<MineManager>();
        object.Add<MineDepthRewardManager>();
        object.Add<MinePickaxeRewardManager>();
    });
}
