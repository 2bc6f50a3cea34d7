#include "visuals/skin_setup_executor.h"

#include <fmt/format.h>

#include "platform/log.h"

void SkinSetupExecutor::Dress(const ModularSkinSO& skin, const std::string& hands, const std::string& hair,
                              int helmetIndex) {
    SetSkin("Modular/Body/DefaultBody");
    LoadSkin(skin, hands, hair, helmetIndex);
    AddSkins();
    LoadSkinColors(skin);
}

void SkinSetupExecutor::SetSkin(std::string_view skinName) {
    if (skeleton) skeleton->SetSkin(skinName);
}

void SkinSetupExecutor::LoadSkin(const ModularSkinSO& skin, const std::string& modularAimSkin,
                                 const std::string& modularHairSkin, int helmetIndex, bool isDead) {
    skinsToAdd.clear();
    auto add = [this](const ModularPieceCategory& piece) { skinsToAdd.push_back(piece.FullName()); };

    if (helmetIndex < 2) {
        add(skin.HeadBase);
        skinsToAdd.push_back(isDead ? skin.Eyes.modularCategoryID + "Eyes_Death" : skin.Eyes.FullName());
        for (const auto* piece : {&skin.Mouth, &skin.Beard, &skin.Nose, &skin.Eyebrows}) add(*piece);
        skinsToAdd.push_back(modularHairSkin);
    }
    for (const auto* piece : {&skin.TorsoBase, &skin.TorsoArmor, &skin.LegsBase, &skin.LegsArmor,
                              &skin.ArmsBase, &skin.ArmsArmor}) {
        add(*piece);
    }
    skinsToAdd.push_back(modularAimSkin);

    for (const ModularPieceCategory& accessory : skin.HeadAccessories) {
        if (helmetIndex <= 0 || accessory.headAccessoryHelmetOverride) add(accessory);
    }
    for (const auto* accessories : {&skin.TorsoAccessories, &skin.ArmsAccessories, &skin.LegsAccessories}) {
        for (const ModularPieceCategory& accessory : *accessories) add(accessory);
    }
}

void SkinSetupExecutor::AddSkins() {
    if (skeleton) skeleton->AddSkins(skinsToAdd);
}

void SkinSetupExecutor::AddSkins(const std::vector<std::string>& skinList) {
    skinsToAdd = skinList;
    AddSkins();
}

void SkinSetupExecutor::LoadSkinColors(const ModularSkinSO& skin) {
    colors = skin.colors;
    if (!skeleton) return;
    for (const ModularPiecesColor& binding : skin.ModularPiecesColor) {
        const int color = FindHumanColor(binding.modularColorID);
        if (color < 0) continue;
        for (const std::string& slot : binding.modularSlotsID) {
            if (DebugColors) LogInfo(fmt::format("{} SLOT: {}", binding.modularColorID, slot));
            skeleton->SetSlotColor(slot, colors[color]);
        }
    }
}
