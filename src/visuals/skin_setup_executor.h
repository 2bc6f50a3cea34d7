#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/figures/figure.h"
#include "engine/objects/object.h"
#include "records/visuals/skins.h"

// Puts a look on a human figure, in the world or in the interface. Classic: `SetSkin` with the body, then
// `AddSkins` with the chosen skins. Modular: `SetSkin` with the base, `LoadSkin`, `AddSkins`, and the colours
// last, since adding skins resets them.
class SkinSetupExecutor : public Component {
public:
    bool DebugColors = false;  // logs every slot that takes a colour
    Ref<Figure> skeleton;
    std::vector<std::string> skinsToAdd;
    HumanColors colors = {};  // of the look worn last

    void SetSkeleton(Figure& newSkeleton) { skeleton = newSkeleton; }

    // All four steps for a modular look; hands, hair and helmet as for `LoadSkin`.
    void Dress(const ModularSkinSO& skin, const std::string& hands, const std::string& hair,
               int helmetIndex = 0);

    void SetSkin(std::string_view skinName);
    // Gathers the pieces of a look. The caller chooses the hands, which hold a weapon, and the hair, which
    // may lie under a helmet. `helmetIndex`: 0 none, 1 over the hair, 2 over the whole head.
    void LoadSkin(const ModularSkinSO& targetModularSkin, const std::string& modularAimSkin,
                  const std::string& modularHairSkin, int helmetIndex, bool isDead = false);
    // Wears the gathered pieces over what the figure wears now.
    void AddSkins();
    void AddSkins(const std::vector<std::string>& skinList);
    void LoadSkinColors(const ModularSkinSO& targetModularSkin);
};
