// Tests rewards of cards, manuals and heroes, and rewards that cost a video.

#include <tuple>

#include "ads/ads_manager.h"
#include "device_in_memory.h"
#include "liveops/logincalendar/first_daily_login_manager.h"
#include "liveops/mailbox/mailbox_manager.h"
#include "liveops/quests/daily_challenge_manager.h"
#include "liveops/quests/daily_quest_system_manager.h"
#include "liveops/resets/reset_steps.h"
#include "liveops/rewardtrack/progression_rewards_manager.h"
#include "liveops/seasonpass/season_pass_manager.h"
#include "liveops/shop/in_app_purchase_system_manager.h"
#include "liveops/shop/promo_system_manager.h"
#include "liveops/shop/promo_views.h"
#include "main_mode.h"
#include "platform/preferences.h"
#include "platform/services/stand_in.h"
#include "player/resources_manager.h"
#include "records/characters/characters.h"
#include "records/liveops/calendars.h"
#include "records/liveops/shop.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "widgets/simple_panel.h"

namespace {

template <class Manager>
Manager& The() {
    return *Singleton<Manager>::get();
}

int CountManuals() {
    int manuals = 0;
    for (const RoleSO* role : AllAssets<RoleSO>()) manuals += GetOwned(role->promotionResource).amountInteger;
    return manuals;
}

int CountHeroes() {
    return static_cast<int>(
        std::ranges::count(GetPlayerData()->charactersList, true, &PlayerInstance::IsUnlocked));
}

void LookAtCalendar() {
    FirstDailyLoginManager::GetCalendar().TodayCanClaim = true;
    The<FirstDailyLoginManager>().ClaimWhileHeWatches();
    PlayOn(3, 0.1f);
}

// A player who has come far, on a new day.
struct PayoutsTest : MainModeTest {
    void SetUp() override {
        MainModeTest::SetUp();
        Player().maxGlobalLevelProgression.currentRound = 10;
        Player().currentPlayerCharacter->levelAttributeInstance->currentLevel = 100;
        DailyReset();
        OnResetActionEnded().Raise();
    }
};

TEST_F(PayoutsTest, CardsManualsAndHeroesArriveInTheirNumber) {
    for (const auto& milestone : GetDailyChallenge().rewardInstances.GetItems())
        milestone->isCompleted = true;
    The<FirstDailyLoginManager>().ProcessDailyReward("ranger~1~5~|doc~4~1~|doc~2~1~|*");
    AddResource({kinds::seasonTokens, SeasonPassManager::tokensPerLevel});
    SeasonPassLoopableRewardInstance& chest = *GetSeasonPass().LoopableRewardsList.GetUnique();
    chest.SumCurrency(chest.GetModel()->targetCurrency);
    const auto& milestones = GetDailyChallenge().GetModel()->rewards;
    const struct {
        const char* what;
        void (*claim)();
        int cards = 0, manuals = 0, heroes = 0;
    } cases[] = {
        {"the challenge's chest", [] { The<DailyChallengeManager>().ClaimReward(1); },
         milestones[1]->summonQuantity},
        {"the challenge's gift", [] { The<DailyChallengeManager>().ClaimReward(5); },
         3 * milestones[5]->giftQuantity},
        {"the track's small box", [] { The<ProgressionRewardsManager>().GiveReward("normal_3"); }, 35},
        {"the track's large box", [] { The<ProgressionRewardsManager>().GiveReward("normal_10"); }, 105},
        {"the track's manuals", [] { The<ProgressionRewardsManager>().GiveReward("normal_6"); }, 0, 10},
        {"the mail's crate", [] { The<MailboxManager>().RequestClaim("MDPromoChest"); }, 0,
         FindAsset<MailboxClaimableModelSO>("MDPromoChest")->promotionChestsQuantity},
        {"the calendar's gear", LookAtCalendar, 5},
        {"the calendar's hero", LookAtCalendar, 0, 0, 1},
        {"a day of a type that pays nothing", LookAtCalendar},
        {"the pass's box", [] { GetPassManager().ClaimReward(PassTrack::Free, 1); },
         GetSeasonPass().GetModel()->freeRewardsList.front()->summonQuantity},
        {"the pass's chest", [] { GetPassManager().ClaimChest(); }, chest.GetModel()->summonQuantity},
        {"the present, with nothing bought", [] { GetShop().ClaimFirstPurchase(); }},
        {"the present",
         [] {
             Shared<FirstInAppPurchaseSO>().areRequisitesCompleted = true;
             GetShop().ClaimFirstPurchase();
         },
         0, 0, 1},
    };
    DeviceInMemory device;
    for (const auto& [what, claim, cards, manuals, heroes] : cases) {
        const std::tuple wanted(CountCopies() + cards, CountManuals() + manuals, CountHeroes() + heroes);
        device.Forget();
        claim();
        EXPECT_EQ(std::tuple(CountCopies(), CountManuals(), CountHeroes()), wanted) << what;
        if (cards + manuals + heroes > 0) EXPECT_TRUE(device.HoldsEverything()) << what;
        CloseAllScreens();
    }
}

TEST_F(PayoutsTest, RewardsForAVideoArePaidOnceAndOnlyAfterAWholeOne) {
    Create("Videos", nullptr, BuildVideos);
    The<DailyQuestSystemManager>().UpdateQuestsCounters(DailyQuestType::Complete_Daily_Quests, 6);
    const struct {
        const char* what;
        void (*ask)();
        int gems;
    } cases[] = {
        {"the bonus quest", [] { The<DailyQuestSystemManager>().RequestClaim("daily_bonus"); },
         RewardOf<DailyQuestSO>("daily_bonus")},
        {"the mail", [] { The<MailboxManager>().RequestClaim("MDVideo"); },
         RewardOf<MailboxClaimableModelSO>("MDVideo")},
        {"the offer for who lacks gems", [] { GetPromotions().WatchVideoFor(kinds::gems); },
         FindAsset<ShortageOfferSO>("lacking_gems")->videoAmount},
    };
    for (const auto& [what, ask, gems] : cases) {
        for (const auto& [mood, paid] : {std::pair("cancels", 0), {"works", gems}, {"works", 0}}) {
            GetWallet().ClearResources();
            TellService({"videos", "works"});
            LoadVideo();
            PlayOn(2, 0.1f);
            TellService({"videos", mood});
            ask();
            PlayOn(videoSeconds + 1, 0.1f);
            EXPECT_EQ(GetOwned(kinds::gems).amountInteger, paid) << what << ", and the video " << mood;
        }
    }
}

}  // namespace
