// Lessons about the mine and its finds: shards for the hero, ore for research.

#include <fmt/format.h>

#include <algorithm>

#include "liveops/shop/promo_system_manager.h"
#include "modes/mine/mine_manager.h"
#include "onboarding/lessons/funel_implementation.h"
#include "onboarding/lessons/funel_manager.h"
#include "player/resources_manager.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/upgrades/research.h"
#include "upgrades/research/research_manager.h"
#include "widgets/simple_panel.h"

namespace {

using enum Speaker;

class FunelUnit_Mine : public FunelImplementation {
    static constexpr int pickaxes = 60;
    static constexpr int firstTile = 31, deepTile = 37;  // cells; digging out `deepTile` scrolls the mine
    static constexpr int deepDigs = 3;

    static bool HasOre() { return GetOwned(kinds::ore).amountIdleNumber > IdleNumber(); }
    bool MeetConditions() const override { return !HasOre() || IsGoalReached(); }
    bool IsGoalReached() const override { return GetMine().minedTiles > 0; }

    Routine FunelSequence() override {
        TopUp({kinds::pickaxes, pickaxes});
        co_await Say(
            Captain,
            "Luck's on our side, soldier! We found an abandoned 1950s military bunker. We've spent years "
            "looking for it.",
            "We're lucky! We found an old military bunker from the 1950s. Maybe we can find some cool "
            "stuff inside.");
        co_await Open("Tabs/Camp", "Camp");
        co_await Open("Camp/Mine", "Mine");
        co_await Pause(0.5f);
        co_await Say(Captain,
                     "Among the rubble, there's a huge storage of riches that can help us win the war!",
                     "In the rubble, we found a big storage of valuable things that can help us!");
        co_await Say(Captain, "Use the pickaxe and other mining tools to dig the ground.",
                     "Even if you're as old as the bunker, it looks like mining won't be a problem for you.");
        co_await Press("Mine/Pickaxe");
        co_await DigOut(firstTile);
        co_await Say(Captain, "The deeper you dig, the richer the minerals and metals you will find.");
        for (int dig = 0; dig < deepDigs; ++dig) co_await DigOut(deepTile);
        co_await Say(Captain, "Roll up your sleeves and get to work, soldier!",
                     "If you get tired, maybe your grandkids can help! Good luck and have fun mining!");
    }

    // Lets the player press until the tile is open, as stone takes two blows.
    Routine DigOut(int cell) {
        const auto tile = MineManager::GetTiles()[cell];
        while (MineManager::GetTiles()[cell] == tile && !tile->IsOpen()) {
            co_await PressUntil(
                fmt::format("Mine/Tile {}", cell), [cell, tile, health = tile->currentHealth] {
                    return MineManager::GetTiles()[cell] != tile || tile->currentHealth < health;
                });
            co_await WaitAtMost(5, [] { return !GetMineManager().IsGridMoving(); });
        }
        co_await Pause(0.5f);
    }

    void Finished() override { StartRoutine(RecommendPack()); }
    // Waits until no lesson is running, as the next one may already have begun.
    Routine RecommendPack() {
        co_await Until(std::not_fn(IsLessonRunning));
        GetPromotions().ShowPromoRecomendation();
    }
};

class FunelUnit_UpgradeCharacter : public FunelImplementation {
    static int CountShards() { return GetOwned(kinds::shards).amountInteger; }

    // Checks after every find, as it may be the first shard.
    void Start() override {
        if (HasPassed(funelModelReference)) return;
        GetMineManager().OnRewardGivenToPlayer.Add(Runner(), &FunelManager::CheckFunelsToShow);
    }

    bool MeetConditions() const override { return CountShards() > 0 || IsGoalReached(); }
    bool IsGoalReached() const override {
        return std::ranges::any_of(GetPlayerData()->charactersList,
                                   [](const auto& hero) { return hero->GetLevel() >= 2; });
    }

    Routine FunelSequence() override {
        co_await Say(Captain, "Look at that glow! That's a shard of Powerglass!");
        FunelManager::CloseAllPanels();
        OpenScreen("Hero", "Hero");
        co_await Pause(1);
        co_await PressUntil("Hero page/Upgrade", [before = CountShards()] { return CountShards() < before; });
        co_await Pause(0.75f);
        co_await Say(Captain, "It will Power Up your game, and improve your Experience.",
                     "It will make you feel young again!");
        co_await Say(Captain, "Use it to Level Up... and become unstoppable!");
        co_await Press("Hero/Tabs/Mastery");
        co_await Pause(1.5f);
        OpenScreen("Camp");
        OpenScreen("Mine");
    }
};

class FunelUnit_Research : public FunelImplementation {
    static const ResearchInstance& GetFirstResearch() { return *GetPlayerData()->researchInstances.front(); }

    bool MeetConditions() const override {
        const ResearchInstance& first = GetFirstResearch();
        return first.levelResearch == 0 && GetOwned(kinds::ore).amountIdleNumber >
                                               first.GetModel()->researchStructInfo.front().costUpgrade;
    }
    bool IsGoalReached() const override { return ResearchManager::GetRunning() != nullptr; }

    Routine FunelSequence() override {
        OpenScreen("Camp");
        co_await Pause(0.2f);
        co_await Say(Captain, "There's all kind of valuable ore here, but too raw to use it for warfare.",
                     "There's all kind of shiny things in here!");
        co_await Open("Camp/Research", "Research");
        OpenScreen("Research", "first");
        co_await PressUntil("Research/Start", [this] { return IsGoalReached(); });
        co_await Pause(0.75f);
        co_await Say(Captain, "Refining it takes time, but our R&D department is operating full steam!",
                     "Giving them new shapes takes time, but our team is working as hard as you bake!");
        co_await Say(Captain, "Don't worry, we will keep working on it while you're offline.");
    }
};

const RegisteredLesson<FunelUnit_Mine> mine("Mine");
const RegisteredLesson<FunelUnit_UpgradeCharacter> upgradeCharacter("UpgradeCharacter");
const RegisteredLesson<FunelUnit_Research> research("Research");

}  // namespace
