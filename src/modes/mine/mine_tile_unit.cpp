#include "modes/mine/mine_tile_unit.h"

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/interface/theme.h"
#include "modes/mine/mine_strata.h"

namespace {

constexpr Color shadowTint = Color::Hex(0x82749E), lootShadowTint = Color::Hex(0xDCD4EC);
constexpr float fadeSeconds = 0.22f, flinchSeconds = 0.25f;
constexpr float flinchSquash = 0.16f;
constexpr float lootRim = 21, prizeRim = 10;  // units around the icon

bool IsEarth(const MineTileSO& tile) { return !tile.IsInSpot() && tile.tileHealth <= 1; }

}  // namespace

void MineTileUnit::SetupTile(const MineTileInstance& tile) {
    kind = tile.GetModel();
    isCracked = tile.currentHealth < kind->tileHealth;
}

void MineTileUnit::LieAt(int depth, int column) {
    earth = GetStratum(depth).earth;
    // The pattern looks random, but it is the same at every visit and does not use the game's random numbers.
    const auto cell = static_cast<unsigned>(depth * mineWidth + column);
    grain = cell * cell * 2654435761u >> 16;
}

Color MineTileUnit::GetTint(const MineTileSO& tile) const {
    return IsEarth(tile) ? tile.tileColor * earth : tile.tileColor;
}

void MineTileUnit::SetShadowed(bool isShadowed, float delay) {
    if (std::exchange(shadowed, isShadowed) != isShadowed) shadeDelay = delay;
}

void MineTileUnit::Update() {
    const float seconds = Now().frameSeconds;
    flinch = std::max(flinch - seconds / flinchSeconds, 0.0f);
    shadeDelay -= seconds;
    if (shadeDelay <= 0)
        shade = std::clamp(shade + (shadowed ? seconds : -seconds) / fadeSeconds, 0.0f, 1.0f);
}

void MineTileUnit::Draw(Painter& painter, Rect area) {
    const Color light = Mix({}, shadowTint, shade);
    const std::vector<std::string>& sprites = kind->tileSprites;
    if (!sprites.empty()) {
        const float squash = flinchSquash * flinch * std::cos((1 - flinch) * 3 * pi) * area.size.x;
        painter.Draw(FindPicture(sprites[ChooseSprite()]), area.Inset(squash / 2), GetTint(*kind) * light);
    }
    if (!kind->lootSprite.empty()) DrawLoot(painter, area, Mix({}, lootShadowTint, shade));
    if (glow != Glow::None) {
        painter.Draw(FindPicture("mine/chosen"), area,
                     glow == Glow::Selected ? theme::number : theme::danger);
    }
}

std::size_t MineTileUnit::ChooseSprite() const {
    if (kind->IsInSpot()) return pos;
    if (IsEarth(*kind)) return grain % kind->tileSprites.size();
    return isCracked ? kind->tileSprites.size() - 1 : 0;
}

void MineTileUnit::DrawLoot(Painter& painter, Rect area, Color light) const {
    if (!kind->IsReward()) return painter.Draw(FindPicture(kind->lootSprite), area.Inset(lootRim), light);
    const auto time = static_cast<float>(std::fmod(Now().gameTime, 360.0));
    const Affine upright = painter.transform;
    painter.transform = upright * Affine::From({}, time * 30, {1, 1});
    painter.Draw(FindPicture("mine/rays"), area, light);
    painter.transform = upright * Affine::From({0, std::sin(time * pi) * 4}, 0, {1, 1});
    painter.Draw(FindPicture(kind->lootSprite), area.Inset(prizeRim), light);
    painter.transform = upright;
}
