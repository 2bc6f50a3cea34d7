// The main screen around the fight: one line for each feature, in the order in which they wake and start.

#include "ads/promo_resources_ad_cooldown_manager.h"
#include "battle/campaign/unlocking_listener_action.h"
#include "battle/fight_scene.h"
#include "battle/purse.h"
#include "cards/badges/notification_manager.h"
#include "cards/chests/chest_manager.h"
#include "cards/summons/shop_manager.h"
#include "characters/companions/player_companion_inventory_manager.h"
#include "characters/gear/optimize_equipment_action.h"
#include "characters/player_character_gear_manager.h"
#include "characters/profile_head.h"
#include "engine/objects/scenes.h"
#include "liveops/leaderboards/leaderboards_updater_manager.h"
#include "liveops/logincalendar/first_daily_login_manager.h"
#include "liveops/mailbox/mailbox_manager.h"
#include "liveops/quests/daily_challenge_manager.h"
#include "liveops/quests/daily_quest_system_manager.h"
#include "liveops/quests/gameplay_quests_manager.h"
#include "liveops/resets/reset_action.h"
#include "liveops/rewardtrack/progression_rewards_manager.h"
#include "liveops/roulette/roulette_manager.h"
#include "liveops/seasonpass/season_pass_manager.h"
#include "liveops/shop/in_app_purchase_system_manager.h"
#include "liveops/shop/low_resource_badges.h"
#include "liveops/shop/promo_system_manager.h"
#include "liveops/vip/vip_system_manager.h"
#include "modes/board/board_connect_manager.h"
#include "modes/collection/collection_manager.h"
#include "modes/dungeons/dungeon_manager.h"
#include "modes/mine/mine_manager.h"
#include "modes/worldboss/world_boss_meta_manager.h"
#include "onboarding/lessons/funel_manager.h"
#include "skills/build_skills.h"
#include "specialops/map/interactive_maps_manager.h"
#include "stats/show_total_power_action.h"
#include "stats/statistics_screen.h"
#include "upgrades/blessings/blessings_system_manager.h"
#include "upgrades/mastery/mastery_tree_manager.h"
#include "upgrades/research/research_manager.h"
#include "widgets/main_buttons.h"
#include "widgets/simple_panel.h"
#include "widgets/unlock_information_display.h"

namespace {

// The background below the fight.
void BuildGround() {
    CreateCanvas("Landing", canvas_order::mainScreen, [](Object& canvas) {
        AddPlain(canvas, {Stretch(), Stretch(fightHeight, 0)}, theme::back);
        AddImage(canvas, {Stretch(), Top(fightHeight, 6)}, "", theme::ink);
    });
}

const RegisteredScene landing("Landing", [] {
    BuildGround();
    BuildProfileHead();
    BuildNotices();
    BuildUnlockingListener();
    BuildPurse();
    BuildSkillBar();
    BuildSkillInventory();
    BuildHeroes();
    BuildCompanionInventory();
    BuildOptimizeEquipment();
    BuildStatistics();
    BuildTotalPowerPopup();
    BuildMine();
    BuildMissions();
    BuildSummonShop();
    BuildChests();
    BuildVip();
    BuildDailyQuests();
    BuildDailyChallenge();
    BuildLoginCalendar();
    BuildRoulettes();
    BuildMailbox();
    BuildRewardTrack();
    BuildLeaderboards();
    BuildResets();
    BuildVideoOffers();
    BuildBadges();
    BuildBoard();
    BuildMastery();
    BuildResearch();
    BuildBlessings();
    BuildCollection();
    BuildSeasonPass();
    BuildShop();
    BuildPromotions();
    BuildLowResourceBadges();
    BuildSpecialOps();
    BuildDungeons();
    BuildWorldBossEntry();

    // These come last, because they check whether the features above are open.
    BuildSideButtons();
    BuildFootBar();
    BuildLessons();
});

}  // namespace
