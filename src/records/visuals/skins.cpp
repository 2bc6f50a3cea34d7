#include "records/visuals/skins.h"

#include <algorithm>

#include "engine/content/content.h"
#include "records/battle/enemies.h"
#include "records/stats/statistics.h"

const AssetClasses<SkinSO, ModularSkinSO, ModularZombieSkinSO, ModularCharacterPiecesListSO,
                   ModularZombiePiecesListSO>
    skinClasses;

void SkinSO::Fields(FieldList& fields) {
    fields("skinName", skinName);
    fields("skinPath", skinPath);
    fields("bodySkin", bodySkin);
    fields("aimModeFolderPath", aimModeFolderPath);
    fields("aimModeLight", aimModeLight);
    fields("aimModeMedium", aimModeMedium);
    fields("aimModeHeavy", aimModeHeavy);
    fields("aimModeShoulder", aimModeShoulder);
    fields("aimModeDual", aimModeDual);
    fields("aimModeUnarmed", aimModeUnarmed);
    fields("helmetModeFolderPath", helmetModeFolderPath);
    fields("helmetOff", helmetOff);
    fields("helmetOn", helmetOn);
    fields("helmetOnFull", helmetOnFull);
}

void ModularPieceCategory::Fields(FieldList& fields) {
    fields("modularCategoryID", modularCategoryID);
    fields("modularCategoryPiece", modularCategoryPiece);
    fields("headAccessoryHelmetOverride", headAccessoryHelmetOverride);
}

void ModularPiecesColor::Fields(FieldList& fields) {
    fields("modularColorID", modularColorID);
    fields("modularSlotsID", modularSlotsID);
}

void ModularPiecesCategory::Fields(FieldList& fields) {
    fields("modularCategoryID", modularCategoryID);
    fields("modularCategoryPieces", modularCategoryPieces);
    fields("modularColors", modularColors);
}

void ModularCharacterPiecesListSO::Fields(FieldList& fields) {
    fields("ModularCategoryPiecesList", ModularCategoryPiecesList);
}
void ModularZombiePiecesListSO::Fields(FieldList& fields) {
    fields("ModularCategoryPiecesList", ModularCategoryPiecesList);
}

int FindHumanColor(std::string_view key) {
    const auto found = std::find(humanColorKeys.begin(), humanColorKeys.end(), key);
    return found == humanColorKeys.end() ? -1 : static_cast<int>(found - humanColorKeys.begin());
}

HumanColors ModularSkinSO::MakeInvisible() {
    HumanColors colors;
    colors.fill({0, 0, 0, 0});
    return colors;
}

void ModularSkinSO::Fields(FieldList& fields) {
    // The folders are fixed, whatever the file says.
    auto piece = [&](const char* name, ModularPieceCategory& category, const char* folder) {
        fields(name, category);
        category.modularCategoryID = folder;
    };
    fields("BodyPath", BodyPath);
    piece("HeadBase", HeadBase, "Modular/Head/Base/");
    piece("Eyes", Eyes, "Modular/Head/Eyes/");
    piece("Mouth", Mouth, "Modular/Head/Mouth/");
    piece("Beard", Beard, "Modular/Head/Beard/");
    piece("Nose", Nose, "Modular/Head/Nose/");
    piece("Eyebrows", Eyebrows, "Modular/Head/EyeBrows/");
    piece("Hair", Hair, "Modular/Head/Hair/");
    piece("TorsoBase", TorsoBase, "Modular/Torso/Base/");
    piece("TorsoArmor", TorsoArmor, "Modular/Torso/Armor/");
    piece("LegsBase", LegsBase, "Modular/Legs/Base/");
    piece("LegsArmor", LegsArmor, "Modular/Legs/Armor/");
    piece("ArmsBase", ArmsBase, "Modular/Arms/Base/");
    piece("ArmsArmor", ArmsArmor, "Modular/Arms/Armor/");
    piece("Hands", Hands, "Modular/Hands/");
    fields("HeadAccessories", HeadAccessories);
    fields("TorsoAccessories", TorsoAccessories);
    fields("LegsAccessories", LegsAccessories);
    fields("ArmsAccessories", ArmsAccessories);
    for (std::size_t i = 0; i < colors.size(); ++i) {
        // The only field whose name differs from its key.
        const bool isLips = humanColorKeys[i] == "LipColor";
        fields(isLips ? "LipsColor" : humanColorKeys[i].data(), colors[i]);
    }
    fields("ModularPiecesColor", ModularPiecesColor);
}

void ModularZombieSkinSO::Fields(FieldList& fields) {
    fields("figure", figure);
    fields("StatisticToRise", StatisticToRise);
    fields("RiseAmountPerLevel", RiseAmountPerLevel);
    fields("isBoss", isBoss);
    fields("skinStyleSO", skinStyleSO);
    fields("skinProbability", skinProbability);
    fields.Optional("projectileAttack", projectileAttack);
    fields("Skin", Skin);
    Skin.modularCategoryID = "Modular/";
    fields("Hair", Hair);
    Hair.modularCategoryID = "Modular/Hair/";
    fields("HeadAccessories", HeadAccessories);
    fields("TorsoAccessories", TorsoAccessories);
    fields("LegsAccessories", LegsAccessories);
    fields("ArmsAccessories", ArmsAccessories);
    fields("ModularPiecesColor", ModularPiecesColor);
    constexpr std::array names = {"Skin1Color",  "Skin2Color",  "MouthColor", "EyesColor", "HairColor",
                                  "Torso1Color", "Torso2Color", "Leg1Color",  "Leg2Color"};
    for (std::size_t i = 0; i < names.size(); ++i) fields(names[i], colors[i]);
}
