#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/figures/figure.h"
#include "engine/objects/object.h"
#include "records/visuals/skins.h"

// Gives a human figure its look, in the world or in the interface. For a classic look, call `SetSkin` with
// the body, then `AddSkins` with the chosen skins. For a modular look, call `SetSkin` with the base,
// `LoadSkin`, `AddSkins`, and `LoadSkinColors` last, since adding skins resets the colours.
class SkinSetupExecutor : public Component {
public:
    bool DebugColors = false;  // logs every slot that gets a colour
    Ref<Figure> skeleton;
    std::vector<std::string> skinsToAdd;
    HumanColors colors = {};  // of the latest look

    void SetSkeleton(Figure& newSkeleton) { skeleton = newSkeleton; }

    // Makes all four calls for a modular look. Hands, hair and helmet are the same as for `LoadSkin`.
    void Dress(const ModularSkinSO& skin, const std::string& hands, const std::string& hair,
               int helmetIndex = 0);

    void SetSkin(std::string_view skinName);
    // Collects the pieces of a look. The caller chooses the hands, which can hold a weapon, and the hair,
    // which can be under a helmet. `helmetIndex`: 0 none, 1 over the hair, 2 over the whole head.
    void LoadSkin(const ModularSkinSO& targetModularSkin, const std::string& modularAimSkin,
                  const std::string& modularHairSkin, int helmetIndex, bool isDead = false);
    // Adds the collected pieces to what the figure is wearing.
    void AddSkins();
    void AddSkins(const std::vector<std::string>& skinList);
    void LoadSkinColors(const ModularSkinSO& targetModularSkin);
};
