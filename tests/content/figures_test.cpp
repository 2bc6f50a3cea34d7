// Checks that the figures have every name that the game's code uses, and every piece that a skin needs.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <set>

#include "engine/art_files.h"
#include "engine/content/content.h"
#include "engine/drawing/pictures.h"
#include "engine/drawing/svg.h"
#include "engine/figures/figure_model.h"
#include "platform/files.h"
#include "platform/log.h"
#include "records/visuals/figure_animations.h"
#include "records/visuals/helmet_drawing.h"
#include "records/visuals/skins.h"
#include "records/visuals/weapon_drawing.h"

namespace {

class FigureContentTest : public testing::Test {
protected:
    static void SetUpTestSuite() { LoadContent("content"); }

    const FigureModel& soldier = FindFigureModel("soldier");

    void NeedAnimations(const FigureModel& model, const std::vector<std::string>& names) {
        for (const std::string& name : names) {
            EXPECT_NE(model.FindAnimation(name), nullptr) << model.name << " " << name;
        }
    }
    void NeedPiece(const FigureModel& model, const std::string& name) {
        if (!name.empty() && name.back() == '/') return;
        EXPECT_NE(model.FindSkin(name), nullptr) << model.name << " " << name;
    }
    void NeedSlots(const FigureModel& model, const std::vector<ModularPiecesColor>& bindings) {
        for (const ModularPiecesColor& binding : bindings) {
            for (const std::string& slot : binding.modularSlotsID) {
                EXPECT_GE(model.FindSlot(slot), 0) << model.name << " " << slot;
            }
        }
    }
};

TEST_F(FigureContentTest, EveryFigureIsWithoutFaultsAndEveryPieceIsDrawn) {
    std::map<std::string, SvgDrawing> drawings;
    const int errors = CountLoggedErrors();
    for (const std::string& name : ListArtFiles(".svg")) {
        drawings.try_emplace(name, ReadFile(FindArtFile(name + ".svg")).text, name + ".svg");
    }
    for (const std::string& name : ListArtFiles(".json")) {
        for (const Skin& skin : FindFigureModel(name).skins) {
            for (const Attachment& piece : skin.pieces) {
                if (piece.picture.empty()) continue;
                const std::size_t slash = piece.picture.find('/');
                const auto drawing = drawings.find(piece.picture.substr(0, slash));
                ASSERT_NE(drawing, drawings.end()) << piece.picture;
                EXPECT_TRUE(drawing->second.Has(piece.picture.substr(slash + 1))) << piece.picture;
            }
        }
    }
    EXPECT_EQ(CountLoggedErrors(), errors) << GetLastLoggedError();
}

TEST_F(FigureContentTest, SoldiersCanDoAllThatIsAskedOfThem) {
    for (const std::string weapon : {"Light", "Medium", "Heavy", "Shoulder", "Dual"}) {
        for (const std::string state : {"_Idle", "_Run", "_Shoot", "_Shoot_UpperBody"}) {
            NeedAnimations(soldier, {"ANIM_" + weapon + state});
        }
    }
    NeedAnimations(
        soldier, {"ANIM_Light_Shoot_Fast", "ANIM_Unarmed_Idle", "ANIM_Unarmed_Run", "ANIM_Death",
                  "ANIM_DeathReverse", "ANIM_ShowOff_Entry", "ANIM_ShowOff_Idle", "ANIM_ShowOff2_Entry",
                  "ANIM_ShowOff2_Idle", "Granny/ANIM_Unarmed_Idle_Granny", "Granny/ANIM_Melee_Idle_Granny"});
    for (const auto* set : AllAssets<ModularCharacterAnimationSO>()) {
        for (const auto* names : {&set->weaponIdle, &set->weaponRun, &set->weaponShoot, &set->weaponRunAiming,
                                  &set->weaponRunBackwardsAiming}) {
            NeedAnimations(soldier, *names);
        }
        NeedAnimations(soldier, {set->death, set->showOffEntry, set->showOffIdle, set->unarmedIdle,
                                 set->unarmedRun, set->unarmedAttack, set->weaponShoot[0] + "_Fast"});
    }
    for (const char* constraint : {"GunMovement-Constraint", "TorsoRotation-Constraint"}) {
        EXPECT_GE(soldier.FindConstraint(constraint), 0) << constraint;
    }
    for (const char* bone : {"aim", "handF", "handB", "armF_target", "armB_target"}) {
        EXPECT_GE(soldier.FindBone(bone), 0) << bone;
    }
}

TEST_F(FigureContentTest, SoldiersWearOnlyWhatThereIs) {
    const auto skins = AllAssets<ModularSkinSO>();
    EXPECT_GE(skins.size(), 12u);
    NeedPiece(soldier, "Modular/Body/DefaultBody");
    NeedPiece(soldier, "Modular/Head/Eyes/Eyes_Death");
    for (const ModularSkinSO* skin : skins) {
        SCOPED_TRACE(skin->ID);
        for (const auto* piece : {&skin->HeadBase, &skin->Eyes, &skin->Mouth, &skin->Beard, &skin->Nose,
                                  &skin->Eyebrows, &skin->Hair, &skin->TorsoBase, &skin->TorsoArmor,
                                  &skin->LegsBase, &skin->LegsArmor, &skin->ArmsBase, &skin->ArmsArmor}) {
            NeedPiece(soldier, piece->FullName());
        }
        NeedPiece(soldier, skin->Hair.FullName() + "_Helmet");
        for (const char* pose : {"", "_Aim_Light", "_Aim_Medium", "_Aim_Heavy", "_Aim_Shoulder", "_Death"}) {
            NeedPiece(soldier, skin->Hands.FullName() + pose);
        }
        for (const auto* list : {&skin->HeadAccessories, &skin->TorsoAccessories, &skin->LegsAccessories,
                                 &skin->ArmsAccessories}) {
            for (const auto& accessory : *list) NeedPiece(soldier, accessory.FullName());
        }
        NeedSlots(soldier, skin->ModularPiecesColor);
        for (const ModularPiecesColor& binding : skin->ModularPiecesColor) {
            const int color = FindHumanColor(binding.modularColorID);
            ASSERT_GE(color, 0) << binding.modularColorID;
            EXPECT_GT(skin->colors[color].a, 0) << binding.modularColorID;
        }
    }
}

TEST_F(FigureContentTest, ReadyMadeLooksAreComplete) {
    for (const SkinSO* skin : AllAssets<SkinSO>()) {
        NeedPiece(soldier, skin->skinPath + skin->bodySkin);
        for (const auto* aim : {&skin->aimModeLight, &skin->aimModeMedium, &skin->aimModeHeavy,
                                &skin->aimModeShoulder, &skin->aimModeDual, &skin->aimModeUnarmed}) {
            NeedPiece(soldier, skin->skinPath + skin->aimModeFolderPath + *aim);
        }
        for (const auto* helmet : {&skin->helmetOff, &skin->helmetOn, &skin->helmetOnFull}) {
            NeedPiece(soldier, skin->skinPath + skin->helmetModeFolderPath + *helmet);
        }
    }
}

TEST_F(FigureContentTest, ZombiesWearOnlyWhatThereIs) {
    std::set<std::string> families;
    int bosses = 0;
    for (const ModularZombieSkinSO* skin : AllAssets<ModularZombieSkinSO>()) {
        SCOPED_TRACE(skin->ID);
        const FigureModel& model = FindFigureModel(skin->figure);
        skin->isBoss ? ++bosses : static_cast<int>(families.insert(skin->figure).second);
        EXPECT_THAT(skin->ID,
                    testing::AllOf(testing::Ne("NULL"), testing::Not(testing::ContainsRegex("[~|*]"))));
        NeedPiece(model, skin->Skin.FullName());
        NeedPiece(model, skin->Hair.FullName());
        for (const auto* list : {&skin->HeadAccessories, &skin->TorsoAccessories, &skin->LegsAccessories,
                                 &skin->ArmsAccessories}) {
            for (const auto& accessory : *list) NeedPiece(model, accessory.FullName());
        }
        NeedSlots(model, skin->ModularPiecesColor);
        for (const ModularPiecesColor& binding : skin->ModularPiecesColor) {
            const auto key =
                std::find(zombieColorKeys.begin(), zombieColorKeys.end(), binding.modularColorID);
            ASSERT_NE(key, zombieColorKeys.end()) << binding.modularColorID;
            const auto& colors = skin->colors[key - zombieColorKeys.begin()];
            ASSERT_FALSE(colors.empty()) << binding.modularColorID;
            for (Color color : colors) EXPECT_GT(color.a, 0) << binding.modularColorID;
        }
    }
    EXPECT_GE(families.size(), 4u);
    EXPECT_GE(bosses, 4);
}

TEST_F(FigureContentTest, BuildersOfferOnlyWhatThereIs) {
    auto needAll = [&](const FigureModel& model, const std::vector<ModularPiecesCategory>& categories) {
        EXPECT_FALSE(categories.empty()) << model.name;
        for (const ModularPiecesCategory& category : categories) {
            EXPECT_FALSE(category.modularCategoryPieces.empty()) << category.modularCategoryID;
            for (const std::string& piece : category.modularCategoryPieces) {
                NeedPiece(model, category.modularCategoryID + piece);
            }
            NeedSlots(model, category.modularColors);
        }
    };
    for (const auto* catalogue : AllAssets<ModularCharacterPiecesListSO>()) {
        needAll(FindFigureModel("soldier"), catalogue->ModularCategoryPiecesList);
    }
    for (const auto* catalogue : AllAssets<ModularZombiePiecesListSO>()) {
        needAll(FindFigureModel(catalogue->ID), catalogue->ModularCategoryPiecesList);
    }
}

TEST_F(FigureContentTest, GearIsDrawn) {
    std::vector<std::string> pictures;
    for (const auto* weapon : AllAssets<WeaponDrawingSO>()) pictures.push_back(weapon->picture);
    for (const auto* helmet : AllAssets<HelmetDrawingSO>()) pictures.push_back(helmet->picture);
    const int errors = CountLoggedErrors();
    for (const std::string& picture : pictures) EXPECT_GT(FindPicture(picture).box.size.x, 1) << picture;
    EXPECT_EQ(CountLoggedErrors(), errors) << GetLastLoggedError();
}

// An animation set is for the zombie family of the same name. If there is none, it is for the ordinary
// zombie.
TEST_F(FigureContentTest, ZombiesCanDoAllThatIsAskedOfThem) {
    for (const ModularZombieAnimationSO* set : AllAssets<ModularZombieAnimationSO>()) {
        const bool isFamily = std::filesystem::exists(FindArtFile(set->ID + ".json"));
        const FigureModel& model = FindFigureModel(isFamily ? set->ID : "zombie");
        for (const auto* names : {&set->attackAnimationList, &set->deathAnimationList,
                                  &set->idleAnimationList, &set->walkAnimationList}) {
            NeedAnimations(model, *names);
        }
        if (set->HasShowOff) NeedAnimations(model, {set->showOffAnimation});
        if (set->HasStumblingEvent) NeedAnimations(model, {"ANIM_Z_StumblingEvent"});
    }
}

}  // namespace
