#include <set>

#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "engine/interface/screens.h"
#include "main_mode.h"
#include "onboarding/story/chatter.h"
#include "onboarding/story/cutscenes.h"
#include "onboarding/story/first_battle_props.h"
#include "records/characters/alternative_cast.h"
#include "records/characters/characters.h"
#include "visuals/player_animation_executor.h"

namespace {

using StoryTest = MainModeTest;

void KillMany() {
    for (int kill = 0; kill < 200; ++kill) Singleton<SpawnManager>::get()->OnWaveZombieKilled.Raise();
    PlayOn(0.5f);
}

TEST_F(StoryTest, OnlyTheGrandmotherCommentsAndOnlyTheGunCutsHerShort) {
    const BubbleTextUnit& bubble = *Singleton<BubbleTextManager>::get()->playerBubbleText;
    const std::string aboutTheGun = FindAsset<BubbleTextConfigSO>("granny")->textListToSpawn[0];
    KillMany();
    EXPECT_FALSE(bubble.IsShowing());

    for (const auto& hero : Player().charactersList) {
        if (hero->GetModel() == ModularGrannyEnabler::GetGrannyCharacterUnit())
            Player().currentPlayerCharacter = hero;
    }
    KillMany();
    const std::string first = bubble.GetLine();
    EXPECT_NE(first, "");
    EXPECT_NE(first, aboutTheGun);
    KillMany();
    EXPECT_EQ(bubble.GetLine(), first);

    Singleton<SpawnManager>::get()->OnFirstGunTaken.Raise();
    PlayOn(0.5f);
    EXPECT_EQ(bubble.GetLine(), aboutTheGun);
}

TEST_F(StoryTest, ABubbleGoesWhenItsSpeakerFalls) {
    const auto& enemies = Singleton<SpawnManager>::get()->currentSpawnedEnemies;
    for (int look = 0; look < 100 && enemies.empty(); ++look) PlayOn(0.2f);
    ASSERT_FALSE(enemies.empty());
    BattleUnitController& zombie = *enemies.front();
    SpeechBubble& bubble = *Singleton<DialoguesManager>::get()->enemyCanvas;
    bubble.Open(zombie);
    PlayOn(0.1f);
    EXPECT_TRUE(bubble.IsOpen());
    zombie.TakeDamage(zombie.healthInstance.RealValue, false);
    PlayOn(0.1f);
    EXPECT_FALSE(bubble.IsOpen());
}

TEST_F(StoryTest, NobodyRepeatsHimself) {
    SpeechBubble& bubble = *Singleton<DialoguesManager>::get()->enemyCanvas;
    std::set<std::string> said;
    for (int i = 0; i < 100; ++i) {
        const std::string last = bubble.GetLine();
        bubble.WriteAnyOf({"Hungryyy...", "Grrraah!", "Meooow...?"});
        EXPECT_NE(bubble.GetLine(), last);
        said.insert(bubble.GetLine());
    }
    EXPECT_EQ(said.size(), 3u);
    for (int i = 0; i < 2; ++i) bubble.WriteAnyOf({"Just one bite!"});
    EXPECT_EQ(bubble.GetLine(), "Just one bite!") << "there is no other line";
}

TEST_F(StoryTest, SoldierAndZombieMaySpeakAtTheSameTime) {
    DialoguesManager& chatter = *Singleton<DialoguesManager>::get();
    chatter.minWaitTime = chatter.maxWaitTime = 3;
    chatter.StartDialogues();
    int bothSpoke = 0;
    for (int look = 0; look < 400; ++look) {
        PlayOn(0.2f);
        bothSpoke += chatter.enemyCanvas->IsOpen() && chatter.playerCanvas->IsOpen();
    }
    EXPECT_GT(bothSpoke, 0);
}

TEST_F(StoryTest, AtTheClosedGateTheSoldierTauntsNoZombies) {
    Singleton<LandingGameplayLimiterManager>::get()->IsLandingUnlocked = false;
    DialoguesManager& chatter = *Singleton<DialoguesManager>::get();
    chatter.minWaitTime = chatter.maxWaitTime = 1;
    chatter.StartDialogues();
    std::set<std::string> said;
    for (int look = 0; look < 600; ++look) {
        PlayOn(0.2f);
        if (chatter.playerCanvas->IsOpen()) said.insert(chatter.playerCanvas->GetLine());
    }
    EXPECT_GT(said.size(), 1u);
    for (const char* taunt : {"Stay down this time!", "Who's next?", "Not on my street!"})
        EXPECT_FALSE(said.contains(taunt)) << taunt;
}

TEST_F(StoryTest, TheLifeBarIsHiddenWhileTheFirstBlastKnocksTheSoldierDown) {
    const AllyController& soldier = *PlayerBattleManager::GetSoldier();
    const HealthBars& life = *soldier.healthBar;
    auto& baby = *Singleton<InitialBabyAction>::get();
    EXPECT_TRUE(life.IsEnabled());
    baby.StartRoutine(baby.StartNuke());
    PlayOn(1.5f);
    EXPECT_EQ(soldier.PlayerAnimationExecutor->skeletonAnimation->tracks.GetCurrent(0)->animation->name,
              "ANIM_Death");
    EXPECT_FALSE(life.IsEnabled());
    baby.StartRoutine(baby.StartBabyStroller());
    PlayOn(1);
    EXPECT_FALSE(life.IsEnabled());
    PlayOn(2);
    EXPECT_TRUE(life.IsEnabled());
}

TEST_F(StoryTest, EachRequestOfAKnownCutsceneEndsOnce) {
    const CutsceneSO* lightning = FindAsset<CutsceneSO>("lightning");
    Object& overlay = CreateCanvas("Overlay", 0, [&](Object& canvas) {
        auto& controller = canvas.Add<CutsceneController>();
        controller.cutsceneSO = lightning;
        canvas.Add<CutsceneManager>().cutsceneControllersList = {controller};
    });
    CutsceneManager& manager = *overlay.Get<CutsceneManager>();
    int ends = 0;
    manager.OnCutsceneRequestEnd.Add(manager, [&] { ++ends; });
    PlayOn(0.1f);

    manager.RequestCutscene(nullptr);
    EXPECT_FALSE(overlay.Get<Canvas>()->IsEnabled());
    manager.RequestCutscene(lightning);
    manager.RequestCutscene(lightning);
    EXPECT_TRUE(overlay.Get<Canvas>()->IsEnabled());
    PlayOn(0.2f);
    EXPECT_EQ(ends, 2);
    EXPECT_FALSE(overlay.Get<Canvas>()->IsEnabled());
}

}  // namespace
