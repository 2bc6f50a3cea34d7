#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/figures/figure.h"
#include "engine/objects/object.h"
#include "records/visuals/skins.h"

// Gives a zombie its look, in the world or in the interface: call `SetSkin` with the body, `LoadSkin`,
// `AddSkins`, and `LoadSkinColors` last, since adding skins resets the colours.
class EnemySkinSetupExecutor : public Component {
public:
    Ref<Figure> skeleton;
    std::vector<std::string> skinsToAdd;
    ZombieColors colors;  // of the latest look

    void SetSkeleton(Figure& newSkeleton) { skeleton = newSkeleton; }

    // Makes all four calls that are named above.
    void Dress(const ModularZombieSkinSO& skin, const std::vector<int>& colorIndex);

    void SetSkin(std::string_view skinName);
    void LoadSkin(const ModularZombieSkinSO& skin);
    void AddSkins();
    void AddSkins(const std::vector<std::string>& skinList);
    // `colorIndex` chooses a colour from each group. If it is empty, the first colour of each group is used,
    // with random eyes.
    void LoadSkinColors(const ModularZombieSkinSO& skin, std::vector<int> colorIndex);
};
