// The builder of soldiers: pieces, colours, weapons and motions, shown on a moving figure.

#include <algorithm>
#include <array>
#include <utility>

#include "devtools/builders/builder_pieces.h"
#include "devtools/builders/color_picker_control.h"
#include "devtools/builders/skin_builder.h"
#include "devtools/pages/builder_scenes.h"
#include "devtools/pages/dev_tools_manager.h"
#include "engine/content/named_asset.h"
#include "engine/interface/screens.h"
#include "records/battle/weapons.h"
#include "records/visuals/figure_animations.h"
#include "visuals/figure_templates.h"
#include "visuals/pictured_gear.h"
#include "visuals/player_animation_executor.h"
#include "visuals/skin_setup_executor.h"
#include "widgets/celebration.h"

namespace {

using enum Section::Need;
using Catalogue = NamedAsset<ModularCharacterPiecesListSO>;

constexpr float chipHeight = 76, chipWidth = 170, colorsHeight = 264, figureHeight = 600;
constexpr Color stageColor = Color::Hex(0x3B5FA8), floorColor = Color::Hex(0x6FB4FF);
constexpr char headAccessories[] = "Modular/Head/Accessories/",
               torsoAccessories[] = "Modular/Torso/Accessories/";
constexpr char armsAccessories[] = "Modular/Arms/Accessories/",
               legsAccessories[] = "Modular/Legs/Accessories/";

const Section sections[] = {
    {"Head", "Modular/Head/Base/", Always, {"SkinColor1"}},
    {"Eyes", "Modular/Head/Eyes/", Always, {"EyeColor"}},
    {"Brows", "Modular/Head/EyeBrows/", Optional, {"EyebrowsColor"}},
    {"Nose", "Modular/Head/Nose/", Optional, {"SkinColor1"}},
    {"Mouth", "Modular/Head/Mouth/", Always, {"LipColor"}},
    {"Beard", "Modular/Head/Beard/", Optional, {"BeardColor"}},
    {"Hair", "Modular/Head/Hair/", Always, {"HairColor"}},
    {"Hat 1", headAccessories, Optional, {"HeadAccessory2Color1", "HeadAccessory1Color1"}},
    {"Hat 2", headAccessories, Optional, {"HeadAccessory2Color1", "HeadAccessory1Color1"}},
    {"Hat 3", headAccessories, Optional, {"HeadAccessory2Color1", "HeadAccessory1Color1"}},
    {"Torso", "Modular/Torso/Base/", Always, {"TorsoBaseColor1", "TorsoBaseColor2"}},
    {"Armor", "Modular/Torso/Armor/", Optional, {"TorsoArmorColor1"}},
    {"Kit 1", torsoAccessories, Optional, {"TorsoAccessory3Color1"}},
    {"Kit 2", torsoAccessories, Optional, {"TorsoAccessory3Color1"}},
    {"Arms", "Modular/Arms/Base/", Always, {"ArmsBaseColor1"}},
    {"Pads", "Modular/Arms/Armor/", Optional, {"ArmsArmorColor1"}},
    {"Arm kit", armsAccessories, Optional, {"ArmsAccessory1Color1"}},
    {"Hands", "Modular/Hands/", Always, {"GlovesColor1"}},
    {"Legs", "Modular/Legs/Base/", Always, {"LegsBaseColor1", "BootColor"}},
    {"Knees", "Modular/Legs/Armor/", Optional, {"LegsArmorColor1"}},
    {"Leg kit", legsAccessories, Optional, {"LegsAccessory1Color1"}},
};

constexpr std::array singlePieces = {
    &ModularSkinSO::HeadBase,  &ModularSkinSO::Eyes,      &ModularSkinSO::Mouth,
    &ModularSkinSO::Beard,     &ModularSkinSO::Nose,      &ModularSkinSO::Eyebrows,
    &ModularSkinSO::Hair,      &ModularSkinSO::TorsoBase, &ModularSkinSO::TorsoArmor,
    &ModularSkinSO::LegsBase,  &ModularSkinSO::LegsArmor, &ModularSkinSO::ArmsBase,
    &ModularSkinSO::ArmsArmor, &ModularSkinSO::Hands};
constexpr std::pair<std::vector<ModularPieceCategory> ModularSkinSO::*, const char*> accessoryGroups[] = {
    {&ModularSkinSO::HeadAccessories, headAccessories},
    {&ModularSkinSO::TorsoAccessories, torsoAccessories},
    {&ModularSkinSO::ArmsAccessories, armsAccessories},
    {&ModularSkinSO::LegsAccessories, legsAccessories}};

struct BodyKind {
    const char* name;
    Catalogue catalogue;
};
const BodyKind bodies[] = {
    {"Normal", Catalogue("soldier")}, {"Strong", Catalogue("strong")}, {"Female", Catalogue("female")}};
const NamedAsset<HelmetDrawingSO> helmet("steel");

constexpr const char* weaponClasses[] = {"Light", "Medium", "Heavy", "Shoulder"};
constexpr char unarmed[] = "Unarmed";

enum class Hands { Armed, Empty, AsTheyAre };
struct PreviewMotion {
    const char* name;
    Hands hands;
    void (*play)(PlayerAnimationExecutor& soldier);
};
constexpr PreviewMotion motions[] = {
    {"Idle", Hands::Armed, [](auto& soldier) { soldier.Idle(Force::Yes); }},
    {"Run", Hands::Armed, [](auto& soldier) { soldier.Run(Force::Yes); }},
    {"Aim", Hands::Armed,
     [](auto& soldier) {
         soldier.Idle(Force::Yes);
         soldier.RunAiming();
     }},
    {"Shoot", Hands::Armed,
     [](auto& soldier) {
         soldier.Idle(Force::No);
         soldier.Shoot(1);
     }},
    {"Death", Hands::AsTheyAre, [](auto& soldier) { soldier.Death(); }},
    {"Show 1", Hands::Empty, [](auto& soldier) { soldier.ShowOff(0); }},
    {"Show 2", Hands::Empty, [](auto& soldier) { soldier.ShowOff(1); }},
    {"Rest", Hands::Empty, [](auto& soldier) { soldier.Idle(Force::Yes); }},
};

bool IsSet(Color color) { return color.a == 255; }

std::vector<WeaponSO*> ListWeapons(std::string_view weaponClass) {
    std::vector<WeaponSO*> weapons = AllAssets<WeaponSO>();
    std::erase_if(weapons, [&](const WeaponSO* weapon) {
        return !weapon->drawing || !weapon->weaponAnimationSO ||
               weapon->weaponAnimationSO->animationType != weaponClass;
    });
    return weapons;
}

class ModularCharacterManager : public SkinBuilder {
public:
    void Wake() override {
        // Reads no values: this only sets the folders of the skin's pieces.
        ReadFields("{}", [this](FieldList& fields) { auxModularSkinSO.Fields(fields); });
        auxModularSkinSO.colors.fill(theme::text);

        const Parts parts =
            BuildScreen({"Soldier builder", modularCharacterScene, sections, 7, chipHeight, colorsHeight});
        BuildStage(parts.stage);
        BuildMotions(parts.above);
        BuildColors(parts.below);
        wardrobe->OnChanged.Add(*this, &ModularCharacterManager::Rebuild);
        wardrobe->OnTypeSelected.Add(*this, &ModularCharacterManager::SelectSection);
        ChooseBody(0);
    }

private:
    // --- The screen ---

    void BuildStage(Box& stage) {
        AddFrame(stage, Fill(), frames::panel, stageColor, 0.72f);
        Box& sky = AddBox(stage, Fill(9));
        sky.clips = true;
        auto& rays = sky.GetObject().Add<SunRays>();
        rays.count = 12;
        rays.turnSpeed = 4;
        rays.color = theme::text.WithAlpha(0.08f);
        Box& stand = AddBox(sky, {Middle(figureHeight, -30), Middle(figureHeight, -14)});
        AddImage(stand, {Middle(460, 18), Bottom(21 - 230, 460)}, "stage/floor", floorColor);
        Object& figure = AddBox(stand, Fill(), "Preview").GetObject();
        preview = &figure.Add<InterfaceFigure>("soldier");
        skinSetupExecutor = &figure.Add<SkinSetupExecutor>();
        gear = &figure.Add<PicturedGear>();
        soldier = &figure.Add<PlayerAnimationExecutor>();

        const auto atSide = [](Span across, std::size_t row) -> Place {
            return {across, Top(20 + static_cast<float>(row) * (chipHeight + 8), chipHeight)};
        };
        for (std::size_t i = 0; i < std::size(bodies); ++i) {
            bodyButtons.push_back(&AddChip(stage, bodies[i].name, atSide(Left(20, chipWidth), i)));
            bodyButtons.back()->OnClick.Add(*this, [this, i] { ChooseBody(i); });
        }
        for (std::size_t i = 0; i < std::size(weaponClasses); ++i) {
            weaponButtons.push_back(&AddChip(stage, weaponClasses[i], atSide(Right(20, chipWidth), i)));
            weaponButtons.back()->OnClick.Add(*this, [this, i] { SetWeapon(weaponClasses[i]); });
        }
        Button& toggleHelmet = AddChip(stage, "Helmet", {Left(20, chipWidth), Bottom(20, chipHeight)});
        toggleHelmet.OnClick.Add(*this, [this, &toggleHelmet] {
            gear->helmet = gear->helmet ? nullptr : helmet.Get();
            LightChip(toggleHelmet, gear->helmet != nullptr);
        });

        const StepperParts arrows = AddStepper(stage, "Weapon", {Right(20, 470), Bottom(20, chipHeight)});
        weaponName = &AddLabel(arrows.well, Fill(14), "", {28, theme::text}, Align::Center);
        arrows.left.OnClick.Add(*this, [this] { StepWeapon(1); });
        arrows.right.OnClick.Add(*this, [this] { StepWeapon(-1); });
    }

    void BuildMotions(Box& row) {
        for (int i = 0; i < std::ssize(motions); ++i) {
            AddChip(row, motions[i].name, {Column(i, std::size(motions)), Stretch()}, theme::action)
                .OnClick.Add(*this, [this, i] { SetAnimation(motions[i]); });
        }
    }

    void BuildColors(Box& room) {
        Frame& panel = AddFrame(room, Fill(), frames::panel, theme::panel, 0.6f);
        Box& keys = AddBox(panel, {Left(16, 440), Stretch(16, 16)});
        for (const int rank : {0, 1}) {
            Button& button =
                AddChip(keys, rank == 0 ? "Primary" : "Secondary", {Column(rank, 2), Top(0, chipHeight)});
            button.GetObject().GetInChildren<Label>()->GetObject().Get<Box>()->SetPlace(
                {Stretch(54, 10), Stretch(6, 14)});
            Frame& swatch =
                AddFrame(button, {Left(12, 40), Middle(40, -4)}, frames::panel, theme::text, 0.35f);
            swatch.receivesTouches = false;
            colorButtons.push_back({&button, &swatch});
            button.OnClick.Add(*this, [this, rank] { SelectColorType(rank); });
        }
        Box& words = AddBox(keys, {Stretch(), Top(chipHeight + 6, 70)}, "Colour key");
        textSelectedColorType =
            &AddLabel(words, {Stretch(), Top(2, 26)}, "", {22, theme::mutedText}, Align::Center);
        textSelectedColor = &AddLabel(words, {Stretch(), Top(28, 40)}, "", {32, theme::text}, Align::Center);

        auto& picker = panel.GetObject().Add<ColorPickerControl>();
        picker.Build(AddBox(panel, {Stretch(472, 16), Stretch(16, 16)}),
                     AddBox(keys, {Stretch(), Bottom(0, 72)}));
        picker.OnColor.Add(*this, &ModularCharacterManager::SetColor);
    }

    // --- Pieces ---

    void ChooseBody(std::size_t chosen) {
        for (std::size_t i = 0; i < bodyButtons.size(); ++i) LightChip(*bodyButtons[i], i == chosen);
        soldier->currentMovementType = unarmed;
        wardrobe->SetCatalogue(bodies[chosen].catalogue->ModularCategoryPiecesList);
        PutWeaponAway();
        soldier->Idle(Force::Yes);
    }

    void Rebuild() {
        Compose(auxModularSkinSO);
        soldier->SetSkeleton(preview->figure, &auxModularSkinSO, nullptr, FollowGameSpeed::No);
        soldier->ResetTo(soldier->currentMovementType, "Off");
        Bounce();
    }

    // Keeps the skin's own settings for which accessories stay on under a helmet.
    void Compose(ModularSkinSO& skin) const {
        for (const auto piece : singlePieces) {
            (skin.*piece).modularCategoryPiece =
                wardrobe->GetPiece((skin.*piece).modularCategoryID).modularCategoryPiece;
        }
        for (const auto& [group, categoryID] : accessoryGroups) {
            std::vector<ModularPieceCategory> chosen = wardrobe->GetAccessories(categoryID);
            for (ModularPieceCategory& accessory : chosen) {
                const auto worn =
                    std::ranges::find(skin.*group, accessory.FullName(), &ModularPieceCategory::FullName);
                if (worn != (skin.*group).end()) accessory = *worn;
            }
            skin.*group = std::move(chosen);
        }
        skin.ModularPiecesColor = wardrobe->GetBindings();
    }

    // --- Colours ---

    void SelectSection(const Section& section) {
        currentSection = &section;
        SelectColorType(0);
    }

    // `rank` is 0 for the primary colour. If a section has only that one, both buttons change it.
    void SelectColorType(std::size_t rank) {
        const std::vector<std::string>& keys = currentSection->colorIDList;
        CurrentSelectedColor = FindHumanColor(rank < keys.size() ? keys[rank] : keys.front());
        textSelectedColorType->text = rank == 0 ? "PRIMARY" : "SECONDARY";
        textSelectedColor->text = rank < keys.size() ? keys[rank] : "NO SECONDARY COLOR";
        for (std::size_t i = 0; i < colorButtons.size(); ++i) LightChip(*colorButtons[i].button, i == rank);
        ShowSwatches();
    }

    void SetColor(Color newColor) {
        auxModularSkinSO.colors[CurrentSelectedColor] = newColor;
        isEdited = true;
        skinSetupExecutor->LoadSkinColors(auxModularSkinSO);
        ShowSwatches();
    }

    void ShowSwatches() {
        const std::vector<std::string>& keys = currentSection->colorIDList;
        for (std::size_t i = 0; i < colorButtons.size(); ++i) {
            colorButtons[i].swatch->color = i < keys.size() ? auxModularSkinSO.colors[FindHumanColor(keys[i])]
                                                            : theme::deepWell.WithAlpha(0.3f);
        }
    }

    // --- Weapons and motions ---

    void StepWeapon(int step) {
        weaponIndex += step;
        SetWeapon(currentWeaponType);
    }

    void SetWeapon(std::string weaponType) {
        const std::vector<WeaponSO*> weapons = ListWeapons(weaponType);
        if (weapons.empty()) return;
        const int last = static_cast<int>(weapons.size()) - 1;
        weaponIndex = weaponIndex > last ? 0 : weaponIndex < 0 ? last : weaponIndex;
        currentWeaponType = weaponType;
        Hold(weapons[weaponIndex], weaponType);
        soldier->Idle(Force::Yes);
    }

    void PutWeaponAway() { Hold(nullptr, unarmed); }

    void Hold(const WeaponSO* weapon, std::string_view weaponType) {
        gear->weapon = weapon ? weapon->drawing : nullptr;
        soldier->ResetTo(weaponType, "Off");
        weaponName->text = weapon ? weapon->ID : unarmed;
        for (Button* button : weaponButtons) LightChip(*button, button->GetObject().name == weaponType);
    }

    void SetAnimation(const PreviewMotion& motion) {
        if (motion.hands == Hands::Armed && !soldier->IsArmed) SetWeapon(weaponClasses[0]);
        if (motion.hands == Hands::Empty) PutWeaponAway();
        motion.play(*soldier);
    }

    // --- The target ---

    ModularSkinSO& GetTarget() const { return static_cast<ModularSkinSO&>(*target); }

    std::vector<Asset*> ListTargets() const override {
        std::vector<ModularSkinSO*> skins = AllAssets<ModularSkinSO>();
        std::ranges::rotate(skins, std::ranges::find(skins, "rook", &Asset::ID));  // puts the heroes first
        return {skins.begin(), skins.end()};
    }

    void AddPortrait(Object& box, Asset& skin) const override {
        AddSoldierPicture(box, static_cast<ModularSkinSO&>(skin), InterfaceFigure::View::WholeBody);
    }

    // A skin does not name its body, but only one catalogue has its torso.
    void ChooseBodyOfTarget() override {
        const std::string& torso = GetTarget().TorsoBase.modularCategoryPiece;
        const auto body = std::ranges::find_if(bodies, [&](const BodyKind& candidate) {
            return std::ranges::any_of(
                candidate.catalogue->ModularCategoryPiecesList, [&](const auto& category) {
                    return std::ranges::count(category.modularCategoryPieces, torso) > 0;
                });
        });
        ChooseBody(body == std::end(bodies) ? 0 : body - bodies);
    }

    int ReadTarget() override {
        const ModularSkinSO& skin = GetTarget();
        std::ranges::transform(skin.colors, auxModularSkinSO.colors.begin(),
                               [](Color color) { return IsSet(color) ? color : theme::text; });
        ShowSwatches();
        std::vector<ModularPieceCategory> skinsToAdd;
        for (const auto piece : singlePieces) skinsToAdd.push_back(skin.*piece);
        for (const auto& [group, categoryID] : accessoryGroups) {
            skinsToAdd.insert(skinsToAdd.end(), (skin.*group).begin(), (skin.*group).end());
        }
        return wardrobe->Load(skinsToAdd);
    }

    // If the skin lacks a colour, white is not written into its file: pieces are drawn in white anyway.
    void WriteTarget() override {
        ModularSkinSO& skin = GetTarget();
        Compose(skin);
        for (std::size_t key = 0; key < skin.colors.size(); ++key) {
            const Color chosen = auxModularSkinSO.colors[key];
            if (IsSet(skin.colors[key]) || chosen != theme::text) skin.colors[key] = chosen;
        }
        std::erase_if(skin.ModularPiecesColor, [&skin](const ModularPiecesColor& binding) {
            return !IsSet(skin.colors[FindHumanColor(binding.modularColorID)]);
        });
    }

    struct ColorButton {
        Button* button;
        Frame* swatch;
    };

    ModularSkinSO auxModularSkinSO;  // the skin of the preview
    const Section* currentSection = sections;
    int CurrentSelectedColor = 0;  // an index into the skin's colours
    std::string currentWeaponType;
    int weaponIndex = 0;

    PlayerAnimationExecutor* soldier = nullptr;
    SkinSetupExecutor* skinSetupExecutor = nullptr;
    PicturedGear* gear = nullptr;
    std::vector<Button*> bodyButtons, weaponButtons;
    std::vector<ColorButton> colorButtons;
    Label *weaponName = nullptr, *textSelectedColor = nullptr, *textSelectedColorType = nullptr;
};

const RegisteredScreen builder(
    "Soldier builder", [](Object& screen) { screen.Add<ModularCharacterManager>(); }, canvas_order::builder);

}  // namespace
