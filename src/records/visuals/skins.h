#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/asset.h"
#include "engine/content/prefab.h"
#include "engine/geometry.h"
#include "framework/idle_number.h"

class SkinStyleSO;
class StatisticSO;

// What figures wear. A figure's file has a small skin for each piece, such as a hat or a pair of eyes. A look
// is a list of pieces, with colours for their slots.

// A look made of ready-made skins: a body, one skin for each way to hold a weapon, and one for each kind of
// helmet.
class SkinSO : public Asset {
public:
    std::string skinName;
    std::string skinPath;  // put in front of all names below
    std::string bodySkin;
    std::string aimModeFolderPath;
    std::string aimModeLight, aimModeMedium, aimModeHeavy, aimModeShoulder, aimModeDual, aimModeUnarmed;
    std::string helmetModeFolderPath;
    std::string helmetOff, helmetOn, helmetOnFull;

    void Fields(FieldList& fields) override;
};

// A chosen piece: its folder, which ends with "/", and its name there.
struct ModularPieceCategory {
    std::string modularCategoryID;
    std::string modularCategoryPiece;
    bool headAccessoryHelmetOverride = false;  // a head accessory that stays on under a helmet

    std::string FullName() const { return modularCategoryID + modularCategoryPiece; }
    void Fields(FieldList& fields);
};

// The slots that get the colour with this key.
struct ModularPiecesColor {
    std::vector<std::string> modularSlotsID;
    std::string modularColorID;

    void Fields(FieldList& fields);
};

// All pieces in one folder that a figure builder offers, and their colours.
struct ModularPiecesCategory {
    std::string modularCategoryID;
    std::vector<std::string> modularCategoryPieces;
    std::vector<ModularPiecesColor> modularColors;

    void Fields(FieldList& fields);
};

class ModularCharacterPiecesListSO : public Asset {
public:
    std::vector<ModularPiecesCategory> ModularCategoryPiecesList;
    void Fields(FieldList& fields) override;
};
class ModularZombiePiecesListSO : public Asset {
public:
    std::vector<ModularPiecesCategory> ModularCategoryPiecesList;
    void Fields(FieldList& fields) override;
};

// The colour keys of people, in the order of a skin's colours.
// clang-format off
constexpr std::array<std::string_view, 47> humanColorKeys = {
    "SkinColor1", "SkinColor2", "EyeColor", "LipColor", "BeardColor", "EyebrowsColor", "HairColor",
    "HairDetailColor", "HeadAccessory1Color1", "HeadAccessory1Color2", "HeadAccessory2Color1",
    "HeadAccessory2Color2", "HeadAccessory3Color1", "HeadAccessory3Color2", "TorsoBaseColor1",
    "TorsoBaseColor2", "TorsoArmorColor1", "TorsoArmorColor2", "TorsoAccessory1Color1",
    "TorsoAccessory1Color2", "TorsoAccessory2Color1", "TorsoAccessory2Color2", "TorsoAccessory3Color1",
    "TorsoAccessory3Color2", "LegsBaseColor1", "LegsBaseColor2", "LegsArmorColor1", "LegsArmorColor2",
    "LegsAccessory1Color1", "LegsAccessory1Color2", "LegsAccessory2Color1", "LegsAccessory2Color2",
    "LegsAccessory3Color1", "LegsAccessory3Color2", "BootColor", "ArmsBaseColor1", "ArmsBaseColor2",
    "ArmsArmorColor1", "ArmsArmorColor2", "ArmsAccessory1Color1", "ArmsAccessory1Color2",
    "ArmsAccessory2Color1", "ArmsAccessory2Color2", "ArmsAccessory3Color1", "ArmsAccessory3Color2",
    "GlovesColor1", "GlovesColor2"};
// clang-format on
using HumanColors = std::array<Color, humanColorKeys.size()>;

// Returns the index of this key, or -1.
int FindHumanColor(std::string_view key);

// The look of a soldier or another human. A colour that nobody has chosen is invisible.
class ModularSkinSO : public Asset {
public:
    std::string BodyPath = "Modular/Body/DefaultBody";
    ModularPieceCategory HeadBase, Eyes, Mouth, Beard, Nose, Eyebrows, Hair;
    ModularPieceCategory TorsoBase, TorsoArmor, LegsBase, LegsArmor, ArmsBase, ArmsArmor, Hands;
    std::vector<ModularPieceCategory> HeadAccessories, TorsoAccessories, LegsAccessories, ArmsAccessories;
    HumanColors colors = MakeInvisible();
    std::vector<struct ModularPiecesColor> ModularPiecesColor;

    void Fields(FieldList& fields) override;

private:
    static HumanColors MakeInvisible();
};

// The colour keys of zombies, in the order of a skin's lists of colours.
constexpr std::array<std::string_view, 9> zombieColorKeys = {
    "Skin1Color",        "Skin2Color",          "MouthColor",      "EyesColor",        "HairColor",
    "PrimaryTorsoColor", "SecondaryTorsoColor", "PrimaryLegColor", "SecondaryLegColor"};
using ZombieColors = std::array<std::vector<Color>, zombieColorKeys.size()>;
constexpr int zombieEyesColor = 3;

// One look of a zombie. The collection also lists it, with its figure as the portrait.
class ModularZombieSkinSO : public Asset {
public:
    std::string figure;  // NAME.json below art/: the family whose pieces it wears
    StatisticSO* StatisticToRise = nullptr;
    IdleNumber RiseAmountPerLevel;  // percent for each level in the collection
    bool isBoss = false;
    SkinStyleSO* skinStyleSO = nullptr;
    float skinProbability = 0;  // how likely it is among the skins of its style
    Prefab projectileAttack;    // what it spits, instead of the usual spit
    ModularPieceCategory Skin, Hair;
    std::vector<ModularPieceCategory> HeadAccessories, TorsoAccessories, LegsAccessories, ArmsAccessories;
    std::vector<struct ModularPiecesColor> ModularPiecesColor;
    ZombieColors colors;  // for each key, the colours to choose from

    void Fields(FieldList& fields) override;
};
