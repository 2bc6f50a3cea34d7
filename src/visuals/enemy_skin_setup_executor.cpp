#include "visuals/enemy_skin_setup_executor.h"

#include <algorithm>

#include "engine/random.h"

void EnemySkinSetupExecutor::Dress(const ModularZombieSkinSO& skin, const std::vector<int>& colorIndex) {
    SetSkin(skin.Skin.FullName());
    LoadSkin(skin);
    AddSkins();
    LoadSkinColors(skin, colorIndex);
}

void EnemySkinSetupExecutor::SetSkin(std::string_view skinName) {
    if (skeleton) skeleton->SetSkin(skinName);
}

void EnemySkinSetupExecutor::LoadSkin(const ModularZombieSkinSO& skin) {
    skinsToAdd = {skin.Skin.FullName(), skin.Hair.FullName()};
    for (const auto* accessories :
         {&skin.HeadAccessories, &skin.TorsoAccessories, &skin.ArmsAccessories, &skin.LegsAccessories}) {
        for (const ModularPieceCategory& accessory : *accessories) skinsToAdd.push_back(accessory.FullName());
    }
}

void EnemySkinSetupExecutor::AddSkins() {
    if (skeleton) skeleton->AddSkins(skinsToAdd);
}

void EnemySkinSetupExecutor::AddSkins(const std::vector<std::string>& skinList) {
    skinsToAdd = skinList;
    AddSkins();
}

void EnemySkinSetupExecutor::LoadSkinColors(const ModularZombieSkinSO& skin, std::vector<int> colorIndex) {
    colors = skin.colors;
    if (!skeleton) return;
    if (colorIndex.empty()) {
        colorIndex.assign(colors.size(), 0);
        colorIndex[zombieEyesColor] = RandomInt(0, static_cast<int>(colors[zombieEyesColor].size()));
    }
    for (const ModularPiecesColor& binding : skin.ModularPiecesColor) {
        const auto key = std::find(zombieColorKeys.begin(), zombieColorKeys.end(), binding.modularColorID);
        if (key == zombieColorKeys.end()) continue;
        const std::size_t group = key - zombieColorKeys.begin();
        const std::size_t choice = group < colorIndex.size() ? colorIndex[group] : 0;
        if (choice >= colors[group].size()) continue;
        for (const std::string& slot : binding.modularSlotsID) {
            skeleton->SetSlotColor(slot, colors[group][choice]);
        }
    }
}
