#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/figures/figure.h"
#include "engine/objects/object.h"
#include "records/visuals/skins.h"

// Puts a look on a zombie, in the world or in the interface: `SetSkin` with the body, `LoadSkin`, `AddSkins`,
// and the colours last, since adding skins resets them.
class EnemySkinSetupExecutor : public Component {
public:
    Ref<Figure> skeleton;
    std::vector<std::string> skinsToAdd;
    ZombieColors colors;  // of the look worn last

    void SetSkeleton(Figure& newSkeleton) { skeleton = newSkeleton; }

    // All four steps.
    void Dress(const ModularZombieSkinSO& skin, const std::vector<int>& colorIndex);

    void SetSkin(std::string_view skinName);
    void LoadSkin(const ModularZombieSkinSO& skin);
    void AddSkins();
    void AddSkins(const std::vector<std::string>& skinList);
    // `colorIndex` chooses a colour of each group; when empty, the first ones are taken and any eyes.
    void LoadSkinColors(const ModularZombieSkinSO& skin, std::vector<int> colorIndex);
};
