// Lessons that lead into the side modes, up to the press that leaves the main screen.

#include "engine/content/named_asset.h"
#include "onboarding/lessons/funel_implementation.h"
#include "player/resources_manager.h"
#include "records/modes/dungeons.h"
#include "records/player/resource_kinds.h"
#include "startup/scenes/game_modes.h"
#include "stats/owned_effects_manager.h"

namespace {

using enum Speaker;

// A new player's first lesson: the campaign is still closed.
class FunelUnit_SpecialOps : public FunelImplementation {
    Routine FunelSequence() override {
        TopUp({kinds::energy,
               Singleton<OwnedEffectsManager>::get()->CalculateSpecialOpsEnergyLimitOwnedEffect()});
        co_await Pause(0.75f);
        co_await Say(Captain, "Buckle up, soldier, and get ready for the rescue mission.",
                     "Hey Granny! You can also provide help in other places!");
        co_await Open("Tabs/Ops", "Special Ops");
        BeginLine(Captain, "First we patrol the Zazozidoza. Get ready, it's plagued by zombies.",
                  "We'll cover the Zazozidoza first! Be careful!");
        co_await WaitForTap(2.5f);  // while the map comes out of the clouds
        co_await Press("Special Ops/Zone 1");
        co_await Say(Captain, "Cover the ground and find all the survivors, understood?",
                     "Anyone you find and save will be thankful. Treat them well!");
        co_await Press("Special Ops/Level 1-1");
        co_await Say(Captain,
                     "Don't neglect your Energy level, soldier. These expeditions can be exhausting.",
                     "Don't forget to check your energy. Make sure to rest well after this.");
        co_await Show("Special Ops/Energy", 2);
        co_await Say(
            Captain, "Set up a camp for the refugees and defend it, soldier! Protect our people. Understood?",
            "Set up a camp for the refugees! Maybe the zombies will join too if you bring your famous "
            "apple pie recipe!");
        co_await PressUntil("Special Ops/Enter", IsChangingGameMode);
    }
};

class FunelUnit_Dungeon : public FunelImplementation {
public:
    explicit FunelUnit_Dungeon(const NamedAsset<DungeonSO>* dungeon) : dungeon(*dungeon->Get()) {}

private:
    // The Zombie King is shown even to players who have already met him.
    bool IsGoalReached() const override {
        return dynamic_cast<const LevelDungeonSO*>(&dungeon) && GetDungeonInstance(dungeon).GetRecord() > 0;
    }

    Routine FunelSequence() override {
        TopUp({dungeon.dungeonKeySO, keysPerDay});
        co_await Open("Tabs/Dungeons", "Dungeons");
        co_await Open("Dungeons/" + dungeon.ID + "/Enter", dungeon.dungeonName);
        co_await PressUntil(dungeon.dungeonName + "/Enter", IsChangingGameMode);
    }

    const DungeonSO& dungeon;
};

const NamedAsset<DungeonSO> bossRushDungeon("boss_rush"), goldRushDungeon("gold_rush"),
    zombieKingDungeon("zombie_king");

const RegisteredLesson<FunelUnit_Dungeon> bossRush("DungeonBossRush", &bossRushDungeon),
    goldRush("DungeonGoldRush", &goldRushDungeon), zombieKing("DungeonZombieKing", &zombieKingDungeon);
const RegisteredLesson<FunelUnit_SpecialOps> specialOps("SpecialOps");
const RegisteredLesson<SilentLesson> specialOpsAfter("SpecialOpsAfter");

}  // namespace
