#include "ads/ads_manager.h"
#include "engine/interface/controls.h"
#include "engine/interface/label.h"
#include "main_mode.h"
#include "platform/preferences.h"
#include "player/resources_manager.h"
#include "records/characters/characters.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "upgrades/blessings/blessings_system_manager.h"
#include "upgrades/mastery/mastery_tree_manager.h"
#include "upgrades/research/research_manager.h"
#include "upgrades/veterans/veteran_upgrades_manager.h"
#include "widgets/simple_panel.h"

namespace {

struct UpgradesTest : MainModeTest {
    static PerkInstance& Perk(const std::string& id) { return *RecordOf(Player().perkInstances, id); }
    static ResearchInstance& Research(const std::string& id) {
        return *RecordOf(Player().researchInstances, id);
    }
    static BlessingInstance& Blessing(const std::string& id) {
        return *RecordOf(Shared<BlessingsInstanceListSO>().GetItems(), id);
    }
    static MasteryTreeManager& Mastery() { return *Singleton<MasteryTreeManager>::get(); }
    static ResearchManager& Lab() { return *Singleton<ResearchManager>::get(); }
};

TEST_F(UpgradesTest, APerkNeedsItsPointsAndAllOfThePerkBelow) {
    const double attack = GetAttack();
    EXPECT_FALSE(Mastery().UpgradePerk(Perk("M1A")));
    const int price = Perk("M1A").GetModel()->costPerUpgrade;
    AddResource({kinds::masteryPoints, 10 * price + Perk("M2A").GetModel()->costPerUpgrade + 1});
    for (int level = 0; level < 10; ++level) {
        EXPECT_FALSE(Mastery().UpgradePerk(Perk("M2A")));
        EXPECT_TRUE(Mastery().UpgradePerk(Perk("M1A")));
    }
    EXPECT_FALSE(Mastery().UpgradePerk(Perk("M1A")));
    EXPECT_TRUE(Mastery().UpgradePerk(Perk("M2A")));
    EXPECT_FALSE(Mastery().UpgradePerk(Perk("P1A"))) << "the other tree has other points";
    EXPECT_EQ(GetOwned(kinds::masteryPoints).amountInteger, 1);
    EXPECT_NEAR(GetAttack() / attack, 1.11, 1e-4);
}

TEST_F(UpgradesTest, AResetGivesBackWhatTheOwnedHeroesHaveEarned) {
    Player().charactersList[0]->levelAttributeInstance->currentLevel = 110;
    Player().charactersList[1]->levelAttributeInstance->currentLevel = 30;
    Player().charactersList[1]->IsUnlocked = true;
    Player().charactersList[2]->levelAttributeInstance->currentLevel = 50;
    Perk("M1A").levelPerk = Perk("P1A").levelPerk = 5;
    AddResource({kinds::masteryPoints, 7});
    const MasteryTreeSO& mastery = *FindAsset<MasteryTreeSO>("Mastery");
    EXPECT_FALSE(Mastery().ResetPerks(mastery));

    const MasteryTreeSO& promotion = *FindAsset<MasteryTreeSO>("Promotion");
    AddResource({kinds::gems, mastery.resetPerksCost + promotion.resetPerksCost});
    EXPECT_TRUE(Mastery().ResetPerks(mastery));
    EXPECT_EQ(GetOwned(kinds::masteryPoints).amountInteger, 99 + 29);
    EXPECT_EQ(Perk("M1A").levelPerk, 0);
    EXPECT_EQ(Perk("P1A").levelPerk, 5);
    EXPECT_TRUE(Mastery().ResetPerks(promotion));
    EXPECT_EQ(GetOwned(kinds::promotionPoints).amountInteger, 10);
    EXPECT_EQ(GetOwned(kinds::gems).amountInteger, 0);

    AddResource({kinds::gems, mastery.resetPerksCost});
    EXPECT_FALSE(Mastery().ResetPerks(mastery)) << "nothing is spent";
    EXPECT_EQ(GetOwned(kinds::gems).amountInteger, mastery.resetPerksCost);
}

TEST_F(UpgradesTest, EachTreeShowsTheSignOfItsPoints) {
    OpenScreen("Mastery");
    for (const auto& [tree, points] :
         {std::pair("Promotion", kinds::promotionPoints), {"Mastery", kinds::masteryPoints}}) {
        PlayOn(0.5);
        EXPECT_EQ(PressControl(std::string("Mastery/") + tree), "");
        PlayOn(0.1);
        EXPECT_EQ(FindShown("Mastery/Sign of points")->Get<Image>()->picture, points->resourceIcon);
    }
}

TEST_F(UpgradesTest, ResearchFollowsItsPaceAndGetsFaster) {
    EXPECT_EQ(Research("R1").GetNextStep().costUpgrade.ToDouble(), 800);
    Research("R6").levelResearch = 9;
    EXPECT_NEAR(Research("R6").GetNextStep().costUpgrade.ToDouble(), 2726, 0.01);
    EXPECT_EQ(ResearchManager::GetMinutes(Research("R6")), 134);
    Research("R7").levelResearch = 10;  // a quarter faster
    EXPECT_EQ(ResearchManager::GetMinutes(Research("R6")), 107);

    const std::pair<int, const char*> texts[] = {
        {80, "1h 20m"}, {1440, "1d "}, {60, "1h "}, {1501, "1d 1h 1m"}};
    for (const auto& [minutes, text] : texts) EXPECT_EQ(ConvertMinutesToDaysHoursMinutes(minutes), text);
}

TEST_F(UpgradesTest, AStepNeedsOreAndRoomToGrowAndItsSkipNeedsGems) {
    Lab().StartResearch(Research("R1"));
    EXPECT_EQ(ResearchManager::GetRunning(), nullptr) << "no ore";
    AddResource({kinds::ore, 100000});
    Research("R2").levelResearch = Research("R7").levelResearch = 10;
    Lab().StartResearch(Research("R2"));
    EXPECT_EQ(ResearchManager::GetRunning(), nullptr) << "this research is complete";

    Lab().StartResearch(Research("R5"));
    EXPECT_NEAR(ResearchManager::GetGoal(Research("R5")) - TarselDateTimeParser::DateTimeUtcNow(), 46 * 60, 2)
        << "58 minutes, a quarter faster";
    AddResource({kinds::gems, ResearchManager::GetPriceGemsToSkip() - 1});
    Lab().SkipResearchWithGems();
    EXPECT_FALSE(ResearchManager::IsGoalReached());
}

TEST_F(UpgradesTest, OneResearchRunsAndItsNewRoomForPickaxesComesFilled) {
    AddResource({kinds::ore, 100000});
    AddResource({kinds::gems, 2000});
    for (const int level : {0, 9}) {
        Research("R2").levelResearch = level;
        Lab().StartResearch(Research("R5"));
        EXPECT_EQ(ResearchManager::GetRunning(), nullptr) << "the research above this one is not complete";
    }
    Research("R2").levelResearch = 10;
    const double ore = Research("R5").GetNextStep().costUpgrade.ToDouble();
    Lab().StartResearch(Research("R5"));
    Lab().StartResearch(Research("R1"));
    EXPECT_FALSE(Research("R1").IsRunning());
    EXPECT_NEAR(GetOwned(kinds::ore).amountIdleNumber.ToDouble(), 100000 - ore, 0.1);

    const int pickaxes = GetOwned(kinds::pickaxes).amountInteger;
    Lab().FinishResearchTimer();
    EXPECT_EQ(Research("R5").levelResearch, 0) << "too early";
    const int price = ResearchManager::GetPriceGemsToSkip();
    EXPECT_NEAR(price, 575, 5);
    for (int press = 0; press < 2; ++press) Lab().SkipResearchWithGems();
    for (int press = 0; press < 2; ++press) Lab().FinishResearchTimer();
    EXPECT_EQ(Research("R5").levelResearch, 1);
    EXPECT_EQ(GetOwned(kinds::gems).amountInteger, 2000 - price);
    EXPECT_EQ(GetOwned(kinds::pickaxes).amountInteger, pickaxes + 2);
}

TEST_F(UpgradesTest, SkippingCostsTenGemsAWholeMinuteAndNoLessThan200) {
    for (const auto& [secondsLeft, gems] : {std::pair(15 * 60, 200), {25 * 60 + 54, 250}, {3600, 600}}) {
        Research("R1").dateTimeResearchGoal =
            (TarselDateTimeParser::DateTimeUtcNow() + secondsLeft).WriteText();
        EXPECT_EQ(ResearchManager::GetPriceGemsToSkip(), gems);
    }
}

TEST_F(UpgradesTest, FourVideosTakeHalfAnHourEachAndTheFifthIsRefused) {
    Create("Videos", nullptr, [](Object& object) { object.Add<AdsManager>(); });
    preferences::SetInt("NoAds", 1);
    const DateTime goal = TarselDateTimeParser::DateTimeUtcNow() + 5 * 3600;
    Research("R15").dateTimeResearchGoal = goal.WriteText();
    for (int video = 0; video < 5; ++video) {
        Lab().SkipResearchWithAds();
        PlayOn(1);
    }
    preferences::SetInt("NoAds", 0);
    EXPECT_EQ(goal - ResearchManager::GetGoal(Research("R15")), 2 * 3600);

    Research("R15").dateTimeResearchGoal = DateTime().WriteText();
    Lab().FinishResearchTimer();
    EXPECT_EQ(Research("R15").adsViewed, 0) << "four videos can shorten the next step";
}

TEST_F(UpgradesTest, ResearchCountsWithTheBonusOfItsLastStep) {
    const double attack = GetAttack();
    Research("R1").levelResearch = 10;
    Research("R4").levelResearch = 2;
    EXPECT_NEAR(GetAttack() / attack, 1 + 0.1 + 0.03, 1e-4);
}

TEST_F(UpgradesTest, BlessingsAreWorthWhatTheirFormulasSay) {
    const std::tuple<const char*, float, float> cases[] = {
        {"attack", 29.5f, 3.0f},      {"attack", 30, 3.2f},       {"gold", 12, 1.6f},
        {"cooldown", 1, 0.1f},        {"cooldown", 3, 0.11f},     {"cooldown", 4, 0.12f},
        {"king_health", 3.9f, 0.06f}, {"king_attack", 1e9f, 0.2f}};
    for (const auto& [id, level, value] : cases) {
        Blessing(id).level = level;
        Blessing(id).SetCurrentBlessingValue();
        EXPECT_NEAR(Blessing(id).currentBlessingValue, value, 1e-5) << id << " at " << level;
    }
}

TEST_F(UpgradesTest, TheAdKingRisesAfterTheseNumbersOfVideos) {
    BlessingInstance& king = Blessing("king_attack");
    king.Initialize();
    std::vector<int> videosAtLevels;
    for (int videos = 1; videos < 600; ++videos) {
        king.Upgrade();
        if (static_cast<std::size_t>(king.level) > videosAtLevels.size()) videosAtLevels.push_back(videos);
    }
    EXPECT_EQ(videosAtLevels, (std::vector{10, 51, 100, 150, 200, 250, 300, 350, 400, 500}));
}

TEST_F(UpgradesTest, AFreeBlessingCountsAtOnceAndIsNotGivenAgainWhileItRuns) {
    Create("Videos", nullptr, [](Object& object) { object.Add<AdsManager>(); });
    const double attack = GetAttack();
    Singleton<BlessingsSystemManager>::get()->AskForBlessing(*Blessing("attack").GetModel());
    EXPECT_NEAR(GetAttack() / attack, 1.2, 1e-4);
    EXPECT_EQ(Blessing("attack").level, 1.5f);

    preferences::SetInt("NoAds", 1);
    Singleton<BlessingsSystemManager>::get()->AskForBlessing(*Blessing("attack").GetModel());
    PlayOn(1);
    EXPECT_EQ(Blessing("attack").level, 1.5f);
}

TEST_F(UpgradesTest, BoughtBlessingsRenewThemselvesEvenAfterMaintenance) {
    BlessingInstance& gold = Blessing("gold");
    Singleton<BlessingsSystemManager>::get()->ActivateAutoBlessings();
    gold.currentBlessingCooldown = 2;
    PlayOn(3);
    EXPECT_TRUE(gold.isActive);
    EXPECT_EQ(gold.level, 2);
    EXPECT_NEAR(gold.currentBlessingCooldown, gold.GetModel()->blessingTime, 2);

    SetRemoteValues(R"({"Blessings": false})");
    EXPECT_FALSE(gold.isActive);
    SetRemoteValues(R"({"Blessings": true})");
    EXPECT_TRUE(gold.isActive);
}

TEST_F(UpgradesTest, AVeteranEffectCosts2960PointsInAll) {
    PlayerInstance& hero = *Player().currentPlayerCharacter;
    PlayOn(125, 0.1f);
    EXPECT_EQ(hero.VeteranPoints, 2) << "one point for each minute of the fight";
    OwnedEffectVeteranInstance& effect = hero.OwnedEffectVeteranInstancesList.front();
    const double attack = GetAttack();
    hero.VeteranPoints = 9;
    EXPECT_FALSE(VeteranUpgradesManager::Upgrade(hero, effect));
    hero.VeteranPoints = 10;
    EXPECT_TRUE(VeteranUpgradesManager::CanUpgrade(hero, effect));
    hero.VeteranPoints = 4000;
    while (VeteranUpgradesManager::Upgrade(hero, effect));
    EXPECT_EQ(hero.VeteranPoints, 4000 - 2960);
    EXPECT_NEAR(GetAttack() / attack,
                1 + effect.OwnedEffectCharacterReference->percentageToMultiplier.ToDouble(), 1e-3);

    OpenScreen("Veteran");
    PlayOn(0.5f);
    const Label& values = *FindShown("Veteran/Values")->Get<Label>();
    TextStyle drawn = values.style;
    drawn.size *= values.FindScale();
    EXPECT_LE(MeasureText(values.text, drawn).y, FindShown("Veteran/Values")->Get<Box>()->size.y)
        << "both lines of the last level fit";
}

TEST_F(UpgradesTest, ABonusThatWouldCountNowhereIsRefused) {
    Perk("M1A").GetModel()->perkStatistic.statisticModel = Research("R3").GetModel()->statisticModel;
    std::string complaints;
    FindAssets("stat_sources").front()->Check([&](std::string_view what) { complaints += what; });
    EXPECT_EQ(complaints, "the bonus of PerkSO \"M1A\" on \"ore_gain\" counts nowhere");
}

}  // namespace
