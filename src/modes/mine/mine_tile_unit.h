#pragma once

#include "engine/interface/canvas.h"
#include "records/modes/mine.h"

constexpr float mineTileSize = 127.2f;  // units

// The picture of one tile. It shows the tile that it was last given, so it can lag behind the records while a
// tool is at work.
class MineTileUnit : public Drawable {
public:
    enum class Glow { None, Selected, Forbidden };
    Glow glow = Glow::None;
    int pos = 0;  // which quarter of a reward spot it is

    void SetupTile(const MineTileInstance& tile);
    // The tile's place in the mine decides the colour and the grain of its earth.
    void LieAt(int depth, int column);
    Color GetTint(const MineTileSO& tile) const;
    // Fades the light in or out after `delay` seconds.
    void SetShadowed(bool isShadowed, float delay);
    void SkipFade() { shade = shadowed ? 1 : 0; }
    void Flinch() { flinch = 1; }
    bool IsOpen() const { return kind->IsOpen(); }
    bool IsShadowed() const { return shadowed; }

    void Update() override;
    void Draw(Painter& painter, Rect area) override;

private:
    std::size_t ChooseSprite() const;
    void DrawLoot(Painter& painter, Rect area, Color light) const;

    const MineTileSO* kind = nullptr;
    Color earth;
    unsigned grain = 0;  // chooses among the pictures of earth
    bool isCracked = false, shadowed = true;
    float shade = 1, shadeDelay = 0;
    float flinch = 0;  // 1 when the tile is hit, then falls to 0
};
