#include "records/modes/mine.h"

#include <algorithm>

#include "records/cards/summons.h"
#include "records/shared.h"

namespace {

const AssetClasses<MineTileSO, MineTileProbabilitiesSO, MineDepthRewardSO, MinePickaxeRewardSO, MineSO,
                   MineInstanceListSO>
    mineClasses;

struct TileKind {
    char letter;
    const char* weightField;
};
constexpr TileKind tileKinds[TileValues::kinds] = {
    {'E', "emptyTile"},  {'D', "emptyDirt"},   {'R', "emptyReward"},  {'S', "stoneTile"},
    {'B', "bronzeDirt"}, {'V', "silverDirt"},  {'G', "goldDirt"},     {'J', "gemDirt"},
    {'X', "shardDirt"},  {'C', "chestDirt"},   {'P', "pickaxeDirt"},  {'O', "bombDirt"},
    {'I', "drillDirt"},  {'H', "chestReward"}, {'Z', "bronzeReward"}, {'Y', "silverReward"},
    {'A', "goldReward"}, {'U', "cubeReward"},  {'W', "gemReward"},    {'Q', "shardReward"}};
constexpr std::string_view rewardLetters = "HZYAUWQ";

}  // namespace

// --- Tiles ---

bool MineTileSO::IsReward() const { return rewardLetters.find(Letter()) != std::string_view::npos; }

std::shared_ptr<MineTileInstance> MineTileSO::GetInstance() {
    auto tile = std::make_shared<MineTileInstance>();
    tile->currentHealth = tileHealth;
    return tile;
}

void MineTileSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("tileHealth", tileHealth);
    fields("tileSprites", tileSprites);
    fields("lootSprite", lootSprite);
    fields("tileColor", tileColor);
    fields("chipColor", chipColor);
}

void MineTileSO::Check(const ContentComplaint& complain) const {
    if (ID.size() != 1) complain("the name of a tile must be one letter");
    if (IsInSpot() && tileSprites.size() != 4) complain("tileSprites must be the four quarters of a spot");
}

void MineTileInstance::DoDamage(int damage) {
    currentHealth -= damage;
    tileKilled = currentHealth <= 0;
}

// --- The depth table ---

float TileValues::GetWeight(char letter) const {
    const TileKind* kind = std::ranges::find(tileKinds, letter, &TileKind::letter);
    return kind == std::end(tileKinds) ? 0 : weights[kind - tileKinds];
}

void TileValues::Fields(FieldList& fields) {
    fields("depth", depth);
    for (std::size_t i = 0; i < kinds; ++i) fields(tileKinds[i].weightField, weights[i]);
}

const TileValues& MineTileProbabilitiesSO::GetRow(int depth) const {
    const auto next = std::ranges::find_if(tileProbabilities,
                                           [depth](const TileValues& row) { return row.depth >= depth; });
    return next == tileProbabilities.begin() ? *next : *(next - 1);
}

void MineTileProbabilitiesSO::Fields(FieldList& fields) { fields("tileProbabilities", tileProbabilities); }

void MineTileProbabilitiesSO::Check(const ContentComplaint& complain) const {
    if (tileProbabilities.empty()) complain("tileProbabilities is empty");
    if (!std::ranges::is_sorted(tileProbabilities, {}, &TileValues::depth))
        complain("tileProbabilities must go from the top down");
}

// --- Milestones ---

void MinePrize::Fields(FieldList& fields) {
    fields("hoursQuantity", hoursQuantity);
    fields("summonQuantity", summonQuantity);
    fields("promotionManualQuantity", promotionManualQuantity);
    if (IsIdleGoldReward() || IsChestReward() || IsPromotionManualReward()) {
        fields.Optional("reward", reward);
    } else {
        fields("reward", reward);
    }
}

void MineDepthRewardSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("depth", depth);
    prize.Fields(fields);
}

void MinePickaxeRewardSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("targetAmount", targetAmount);
    prize.Fields(fields);
}

void MinePickaxeRewardInstance::AddStep(int value) {
    currentValue += value;
    if (currentValue >= GetModel()->targetAmount) isCompleted = true;
}

void MinePickaxeRewardInstance::Reset() {
    currentValue = 0;
    isCompleted = isClaimed = false;
}

// --- The mine ---

std::shared_ptr<MineInstance> MineSO::GetInstance() {
    auto mine = std::make_shared<MineInstance>();
    mine->mineTilesInstanceListSO.SetInstances(GetNewInstances(MineFirstMetersPreset));
    mine->mineDepthRewardInstanceListSO.Complete();
    mine->minePickaxeRewardInstanceListSO.Complete();
    return mine;
}

void MineSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("MineFirstMetersPreset", MineFirstMetersPreset);
    fields("tileProbabilitiesSO", tileProbabilitiesSO);
    fields("lastGemsReward", lastGemsReward);
    fields("shopSection", shopSection);
    fields("permittedShopInstances", permittedShopInstances);
}

void MineSO::Check(const ContentComplaint& complain) const {
    if (MineFirstMetersPreset.empty() || MineFirstMetersPreset.size() % mineWidth != 0)
        complain("MineFirstMetersPreset must be whole rows");
}

MineInstance& GetMine() { return *Shared<MineInstanceListSO>().GetUnique(); }

Event<>& OnMinedTile() {
    static Event<> event;
    return event;
}
