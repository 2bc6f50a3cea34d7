#include <climits>

#include "battle/campaign/global_level_manager.h"
#include "battle/spawn_manager.h"
#include "characters/player_character_gear_manager.h"
#include "engine/interface/controls.h"
#include "engine/interface/screens.h"
#include "framework/server_session.h"
#include "liveops/resets/reset_steps.h"
#include "liveops/seasonpass/season_pass_manager.h"
#include "liveops/shop/offers.h"
#include "main_mode.h"
#include "player/resources_manager.h"
#include "records/cards/chests.h"
#include "records/cards/summons.h"
#include "records/liveops/shop.h"
#include "records/modes/dungeons.h"
#include "records/modes/mine.h"
#include "records/player/resource_kinds.h"
#include "visuals/player_ui_avatar.h"
#include "widgets/simple_panel.h"

namespace {

struct SeasonPassTest : MainModeTest {
    static SeasonPassManager& Pass() { return *Singleton<SeasonPassManager>::get(); }
    static SeasonPassQuestInstance& Quest(const std::string& id) {
        return *RecordOf(GetSeasonPass().QuestList.GetItems(), id);
    }
    static void SetTokens(int tokens) {
        SubstractResources(GetOwned(kinds::seasonTokens));
        AddResource({kinds::seasonTokens, tokens});
    }
};

TEST_F(SeasonPassTest, QuestsCountTheGameAndRenewWithTheirPeriod) {
    EXPECT_EQ(Quest("pass_weekly_login").currentAmount, 1);
    for (int i = 0; i < 31; ++i) OnMinedTile().Raise();
    for (Event<>* event : {&OnChestClaimed(), &OnGoldRushCompleted(), &OnZombieKingCompleted()})
        event->Raise();
    Singleton<GlobalLevelManager>::get()->OnStageCleared.Raise();
    Singleton<SpawnManager>::get()->OnDefeatedEnemy.Raise(true);
    OnSummonBig().Raise(*FindShopSection("gear"));
    OnSummonBig().Raise(*FindShopSection("skills"));
    const std::pair<const char*, int> counts[] = {{"pass_daily_tiles", 30},       {"pass_weekly_tiles", 31},
                                                  {"pass_weekly_idle_chests", 1}, {"pass_daily_gold_rush", 1},
                                                  {"pass_daily_zombie_king", 1},  {"pass_daily_skills", 35},
                                                  {"pass_daily_stages", 1},       {"pass_daily_enemies", 1}};
    for (const auto& [id, count] : counts) EXPECT_EQ(Quest(id).currentAmount, count) << id;
    Pass().UpdateQuestsCounters(SeasonPassQuestType::Summon_Skills, INT_MAX);
    EXPECT_EQ(Quest("pass_daily_skills").currentAmount, INT_MAX);

    DailyReset();
    EXPECT_FALSE(Quest("pass_daily_tiles").isCompleted);
    EXPECT_EQ(Quest("pass_weekly_tiles").currentAmount, 31);
    WeelkyReset();
    EXPECT_EQ(Quest("pass_weekly_tiles").currentAmount, 0);
}

TEST_F(SeasonPassTest, ItsButtonShowsTheSeasonsHero) {
    Object& button = CreateCanvas("Button", 0, Prefab("season_pass_button"));
    EXPECT_EQ(button.GetInChildren<PlayerUIAvatar>()->UnitModel,
              GetSeasonPass().GetModel()->seasonalCharacter);
}

TEST_F(SeasonPassTest, NothingIsPaidEarlyTwiceOrWithoutThePass) {
    GetWallet().ClearResources();
    SetTokens(59);
    Pass().UpdateQuestsCounters(SeasonPassQuestType::Premium_Idle_Rewards, 7);
    const auto claimAll = [] {
        for (const int level : {2, 2, 3, 31}) {
            Pass().ClaimReward(PassTrack::Free, level);
            Pass().ClaimReward(PassTrack::Premium, level);
        }
        for (const char* id : {"pass_weekly_idle_chests", "pass_weekly_idle_chests", "pass_daily_tiles"})
            Pass().ClaimQuestUnit(id);
        Pass().ClaimChest();
    };
    const auto countGems = [](PassTrack track) {
        return SeasonPassManager::FindReward(track, 2)->GetModel()->reward.front().specificationNumberInteger;
    };
    claimAll();
    EXPECT_EQ(GetOwned(kinds::gems).amountInteger, countGems(PassTrack::Free));
    EXPECT_EQ(SeasonPassManager::GetTokens(), 59);

    Pass().ActivatePremiumPass();
    claimAll();
    EXPECT_EQ(GetOwned(kinds::gems).amountInteger,
              countGems(PassTrack::Free) + countGems(PassTrack::Premium));
    EXPECT_EQ(GetOwned(kinds::shards).amountInteger, 0);
    EXPECT_EQ(SeasonPassManager::GetTokens(), 59 + RewardOf<SeasonPassQuestSO>("pass_weekly_idle_chests"));
    EXPECT_TRUE(SeasonPassManager::CanClaim(PassTrack::Premium, 3));
}

TEST_F(SeasonPassTest, TheChestFillsAfterTheLastLevelAndRunsOut) {
    SeasonPassLoopableRewardInstance& chest = *GetSeasonPass().LoopableRewardsList.GetUnique();
    chest.GetModel()->maxRewards = 2;
    const int reward = RewardOf<SeasonPassQuestSO>("pass_daily_stages");
    for (const auto& [tokens, stored] : {std::pair(619, 0), std::pair(620, reward)}) {
        SetTokens(tokens - reward);
        Quest("pass_daily_stages").Reset();
        Pass().UpdateQuestsCounters(SeasonPassQuestType::Clear_Stages);
        Pass().ClaimQuestUnit("pass_daily_stages");
        EXPECT_EQ(SeasonPassManager::GetLevel(), 30);
        EXPECT_EQ(chest.totalCurrencyStored, stored);
    }
    const int target = chest.GetModel()->targetCurrency;
    chest.SumCurrency(2 * target + 50);
    for (int i = 0; i < 3; ++i) Pass().ClaimChest();
    EXPECT_EQ(chest.totalRewardsGiven, 2);
    EXPECT_EQ(chest.totalCurrencyStored, reward + 50);
}

TEST_F(SeasonPassTest, OnlyALaterReadableDateBeginsANewSeasonAndOnlyAfterTheOldOne) {
    const std::string august = "08/01/2025 00:00:00", september = "09/01/2025 00:00:00";
    const std::string prolonged = "09/08/2025 00:00:00";
    GetServerSession().networkTime = *DateTime::From({2025, 8, 15});
    const struct {
        std::string stored, remote, kept;
        bool isReset;
    } cases[] = {{"NULL", august, august, false},
                 {"rubbish", august, august, false},
                 {august, august, august, false},
                 {august, "", august, false},
                 {august, "09/01/2005 00:00:00", august, false},  // a mistyped year
                 {"NULL", "soon", "NULL", false},
                 {august, september, september, true},
                 {"08/10/2025 00:00:00", "08/20/2025 00:00:00", "08/20/2025 00:00:00", false},  // prolonged
                 {september, august, september, false},
                 {september, prolonged, prolonged, false}};
    for (const auto& [stored, remote, kept, isReset] : cases) {
        SCOPED_TRACE(stored + " and " + remote);
        SetRemoteValues(R"({"SeasonPass_LimitDate": ")" + remote + R"("})");
        GetSeasonPass().seasonPassLimitDate = stored;
        GetSeasonPass().began = {};
        SetTokens(100);
        Pass().ActivatePremiumPass();
        GetOffer(*offers::seasonPass.Get()).AddBuy();
        Pass().CheckForReset();
        EXPECT_EQ(IsSoldOut(*offers::seasonPass.Get()), !isReset);
        EXPECT_EQ(GetSeasonPass().seasonPassLimitDate, kept);
        EXPECT_EQ(GetSeasonPass().began.WriteText(), isReset ? stored : DateTime().WriteText());
        EXPECT_EQ(GetSeasonPass().playerHasPremium, !isReset);
        EXPECT_EQ(SeasonPassManager::GetTokens(), isReset ? 20 : 100);
        EXPECT_EQ(SeasonPassManager::CanClaim(PassTrack::Free, 2), !isReset);
    }
    GetServerSession().networkTime = {};
}

TEST_F(SeasonPassTest, TheOpenPassOffersCardsInPlaceOfAHeroWhomThePlayerHas) {
    Player().maxGlobalLevelProgression.currentRound = 10;
    SetRemoteValues(R"({"PremiumPass": true, "SeasonPass_LimitDate": "08/01/2125 00:00:00"})");
    const auto showsHero = [] {
        PlayOn(0.1f);
        return FindShown("Level 1/Premium")->GetInChildren<PlayerUIAvatar>() != nullptr;
    };
    OpenScreen("Season pass");
    EXPECT_TRUE(showsHero());
    SeasonPassRewardInstance& reward = *SeasonPassManager::FindReward(PassTrack::Premium, 1);
    GetNewCharacter(reward.GetModel()->character);
    reward.isClaimed = true;
    EXPECT_TRUE(showsHero());

    GetSeasonPass().seasonPassLimitDate =
        (TarselDateTimeParser::DateTimeUtcNow() - DateTime::secondsPerDay).WriteText();
    Pass().CheckForReset();
    EXPECT_FALSE(showsHero());
}

TEST_F(SeasonPassTest, AnEndedSeasonIsHiddenAndTheNextBeginsWithNothingTaken) {
    Player().maxGlobalLevelProgression.currentRound = 10;
    SetRemoteValues(R"({"PremiumPass": true, "SeasonPass_LimitDate": "08/01/2125 00:00:00"})");
    GetSeasonPass().seasonPassLimitDate =
        (TarselDateTimeParser::DateTimeUtcNow() - DateTime::secondsPerDay).WriteText();
    EXPECT_FALSE(SeasonPassManager::IsSeasonPassUnlocked());

    SeasonPassLoopableRewardInstance& chest = *GetSeasonPass().LoopableRewardsList.GetUnique();
    chest.SumCurrency(250);
    chest.ProcessReward();
    for (const PassTrack track : {PassTrack::Free, PassTrack::Premium})
        Pass().FindReward(track, 1)->isClaimed = true;
    Pass().CheckForReset();
    Pass().ActivatePremiumPass();
    EXPECT_TRUE(SeasonPassManager::IsSeasonPassUnlocked());
    for (const PassTrack track : {PassTrack::Free, PassTrack::Premium})
        EXPECT_TRUE(SeasonPassManager::CanClaim(track, 1));
    EXPECT_EQ(chest.totalCurrencyStored + chest.totalRewardsGiven, 0);
    EXPECT_EQ(Quest("pass_weekly_login").currentAmount, 0);
}

}  // namespace
