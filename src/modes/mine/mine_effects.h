#pragma once

#include <functional>

#include "engine/interface/build.h"
#include "modes/mine/tile_rewards.h"

// The effects that fly over the mine. Points are in screen coordinates. Each effect removes itself.
class MineEffects : public Component {
public:
    // Returns the counter to which pieces of this kind fly. If it returns null, they only scatter.
    std::function<Object*(const ResourceConfigurationSO*)> findCounter;

    void ShowChips(Vec2 point, Color color, int count);
    void ShowSpark(Vec2 point);
    void ShowLoot(Vec2 point, const TileLoot& loot);
    void ShowDrill(Vec2 from, Vec2 to, float seconds);
    void ShowBomb(Vec2 point, float fuseSeconds);

    void Disabled() override { DestroyChildren(GetObject()); }

private:
    Image& AddPicture(Vec2 point, float size, const std::string& picture, float seconds);
    class ParticleImage& AddBurst(Vec2 point, const std::string& picture, float size, int count,
                                  float seconds);
    void ShowRewardQuantitySequence(Vec2 point, const TileLoot& loot);
    Routine Flip(Ref<Image> image, std::string pictures, int count, float seconds);
    Routine Explode(Vec2 point, float fuseSeconds);
};
