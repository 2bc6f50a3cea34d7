/*
 * Checks how heroes are offered, obtained, equipped and shown, from the list of heroes to the
 * soldier on the battlefield. The tests change the shared player state, the remote switches or the
 * content, mostly let the game run with PlayOn, and then look at the screens and the soldier.
 * Owning and equipping are separate steps: a hero has to be gained through MethodGems or
 * GetNewCharacter before EquipNewCharacter has an effect.
 */
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "characters/player_character_gear_manager.h"
#include "characters/player_character_selection_manager.h"
#include "characters/player_profile_manager.h"
#include "device_in_memory.h"
#include "engine/interface/controls.h"
#include "main_mode.h"
#include "player/resources_manager.h"
#include "records/battle/weapons.h"
#include "records/characters/alternative_cast.h"
#include "records/characters/gear.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "visuals/pictured_gear.h"
#include "visuals/player_animation_executor.h"
#include "widgets/badges.h"
#include "widgets/simple_panel.h"

namespace {

using namespace PlayerCharacterSelectionManager;

struct HeroSelection : MainModeTest {
    static std::shared_ptr<PlayerInstance> Hero(std::string_view id) {
        return RecordOf(Player().charactersList, id);
    }
};

// The same table is read twice, before and after progress in the campaign and the missions. That
// progress turns three heroes from CannotObtain to Obtain; the others keep their action, and
// nana_bo stays out of reach.
TEST_F(HeroSelection, EachWayToAHeroOffersItsOwnAction) {
    const struct {
        const char* hero;
        Action atTheStart, lateInTheGame;
    } cases[] = {
        {"rook", Action::InUse, Action::InUse},
        {"duke", Action::Buy, Action::Buy},
        {"doc", Action::Obtain, Action::Obtain},          // for seven logins
        {"bison", Action::Obtain, Action::Obtain},        // on the reward track
        {"sable", Action::CannotObtain, Action::Obtain},  // with the season pass
        {"orion", Action::CannotObtain, Action::Obtain},  // in a pack
        {"blaze", Action::CannotObtain, Action::Obtain},  // with the first purchase
        {"nana_bo", Action::CannotObtain, Action::CannotObtain},
    };
    for (const auto& it : cases) EXPECT_EQ(FindAction(*Hero(it.hero)), it.atTheStart) << it.hero;
    EXPECT_EQ(ExplainCannotObtain(*Hero("orion")), "Available in the Shop at <color=yellow>Normal 2-6.");
    EXPECT_EQ(ExplainCannotObtain(*Hero("nana_bo")), "<color=yellow><size=80>??????");

    Player().maxGlobalLevelProgression.currentRound = 5;
    for (int i = 0; i < 10; ++i) Player().questConfiguration.instances[i]->IsClaimed = true;
    for (const auto& it : cases) EXPECT_EQ(FindAction(*Hero(it.hero)), it.lateInTheGame) << it.hero;

    OpenScreen("Heroes");
    FollowMethod(*Hero("doc"));
    EXPECT_TRUE(IsScreenOpen("Heroes")) << "a notice explains the calendar";
    // Of the two switches only the one for the reward track is off, so bison leads nowhere while
    // orion still opens the shop. Orion has to come last because that call leaves the Heroes
    // screen.
    SetRemoteValues(R"({"ProgressionRewards": false, "ShopTab": true})");
    FollowMethod(*Hero("bison"));
    EXPECT_TRUE(IsScreenOpen("Heroes")) << "the track is under maintenance";
    FollowMethod(*Hero("orion"));
    EXPECT_FALSE(IsScreenOpen("Heroes"));
    EXPECT_TRUE(IsScreenOpen("Shop"));
}

TEST_F(HeroSelection, EveryHeroInTheListHoldsTheWeaponOfHisPortrait) {
    OpenScreen("Heroes");
    PlayOn(0.5f);
    for (const auto& hero : Player().charactersList) {
        const WeaponSO* known = hero->GetModel()->portraitWeapon->GetWeapon();
        const Object* entry = FindShown("Heroes/" + hero->CharacterName());
        EXPECT_EQ(entry->GetInChildren<PicturedGear>()->weapon, known->drawing) << hero->CharacterName();
    }
}

// The price p comes from the content. With p - 1 gems the purchase fails; p + 1 more make 2p, and
// the purchase leaves p. That would pay for duke again, so the second refusal is not for lack of
// gems.
TEST_F(HeroSelection, GemsBuyAHeroOnceAndOnlyAnOwnedOneFights) {
    const auto duke = Hero("duke");
    GetWallet().ClearResources();
    const int price = duke->GetModel()->characterUnlockingMethodSO->gemsToUnlock.specificationNumberInteger;
    AddResource({kinds::gems, price - 1});
    EXPECT_FALSE(MethodGems(*duke));
    // Duke is not owned yet, so this call must leave rook in use.
    EquipNewCharacter(duke);
    EXPECT_EQ(GetCurrentCharacter().GetModel()->ID, "rook");

    AddResource({kinds::gems, price + 1});  // now enough for two heroes
    DeviceInMemory device;
    PlayOn(0.1);
    device.Forget();
    EXPECT_TRUE(MethodGems(*duke));
    EXPECT_TRUE(device.HoldsEverything());
    EXPECT_FALSE(MethodGems(*duke));
    EXPECT_FALSE(MethodGems(*Hero("orion")));
    EXPECT_EQ(GetOwned(kinds::gems).amountInteger, price);
    EquipNewCharacter(duke);
    // The addresses are compared: the hero in use is the very record of the list, not a copy.
    EXPECT_EQ(&GetCurrentCharacter(), duke.get());

    duke->levelAttributeInstance->currentLevel = 30;
    Hero("rook")->levelAttributeInstance->currentLevel = 12;
    // 30 + 12: heroes who are not owned add nothing.
    EXPECT_EQ(PlayerProfileManager::CountTotalLevels(), 42);
}

TEST_F(HeroSelection, TheProfileStaysClosedDuringMaintenance) {
    SetRemoteValues(R"({"Profile": false})");
    EXPECT_EQ(PressControl("Head/Profile"), "");
    PlayOn(0.2);
    EXPECT_FALSE(IsScreenOpen("Profile"));
}

// Nothing here spends ivy's 10 points, so the dot has to go out because another hero is chosen,
// and within the 0.1 seconds that follow.
TEST_F(HeroSelection, TheVeteranDotIsThatOfTheHeroInUse) {
    Hero("ivy")->VeteranPoints = 10;
    GetNewCharacter(Hero("ivy")->GetModel());
    for (const auto& [hero, hasDot] : {std::pair("ivy", true), {"rook", false}}) {
        PlayOn(0.5f);
        EquipNewCharacter(Hero(hero));
        PlayOn(0.1f);
        EXPECT_EQ(IsBadgeOn("Hero/Hero/Veteran"), hasDot) << hero;
    }
}

TEST_F(HeroSelection, AHeroWhoIsChosenWhileTheSoldierRunsGoesOnRunning) {
    const AllyController& soldier = *PlayerBattleManager::GetSoldier();
    ASSERT_TRUE(soldier.PlayerAnimationExecutor->IsRunning);
    GetNewCharacter(Hero("ivy")->GetModel());
    EquipNewCharacter(Hero("ivy"));
    PlayOn(0.1f);
    // The flag alone could stay set while the new figure stands still, so the animation being
    // played is checked as well.
    EXPECT_TRUE(soldier.PlayerAnimationExecutor->IsRunning);
    EXPECT_EQ(soldier.PlayerAnimationExecutor->TrackEntry->animation->name, "ANIM_Light_Run");
}

TEST_F(HeroSelection, TheAlternativeCastBeginsWithTheGrandmotherAndHerCane) {
    EXPECT_EQ(ModularGrannyEnabler::GetSheppardSprite(), "portraits/captain");
    Shared<ModularGrannySO>().isGrannyMode = true;
    EXPECT_EQ(ModularGrannyEnabler::GetSheppardSprite(), "portraits/allison");
    // A newly made player starts with the hero of this mode; the one already playing has to gain
    // and equip nana_bo below.
    const auto newPlayer = Player().GetModel()->GetNewInstance();
    EXPECT_EQ(newPlayer->currentPlayerCharacter, RecordOf(newPlayer->charactersList, "nana_bo"));

    GetNewCharacter(ModularGrannyEnabler::GetGrannyCharacterUnit());
    EquipNewCharacter(Hero("nana_bo"));
    AllyController& soldier = *PlayerBattleManager::GetSoldier();
    EXPECT_TRUE(soldier.WeaponBehaviourExecutor->IsWalkingCaneActivated());
    EXPECT_EQ(soldier.GetCurrentWeaponAnimationType(), "Unarmed");
    const auto findShownGun = [] {
        OpenScreen("Hero");
        PlayOn(0.5f);
        return FindShown("Hero/Stage")->GetInChildren<PicturedGear>()->weapon;
    };
    EXPECT_EQ(findShownGun(), nullptr);

    // The cane goes with the beginning of the campaign: once the stage is 2 and the avatar is set
    // again, the same hero holds a gun.
    Player().maxGlobalLevelProgression.currentStage = 2;
    Singleton<PlayerBattleManager>::get()->SetCharacterAvatar();
    EXPECT_FALSE(soldier.WeaponBehaviourExecutor->IsWalkingCaneActivated());
    EXPECT_NE(findShownGun(), nullptr);
}

}  // namespace
