#include <random>
#include <set>

#include "battle/units/companions_manager.h"
#include "cards/card_loadout.h"
#include "characters/companions/player_companion_inventory_manager.h"
#include "characters/gear/gear_inventory_manager.h"
#include "characters/gear/optimize_equipment_action.h"
#include "engine/drawing/pictures.h"
#include "engine/interface/controls.h"
#include "main_mode.h"
#include "platform/preferences.h"
#include "records/cards/summons.h"
#include "records/liveops/quest_types.h"
#include "records/liveops/quests.h"
#include "records/liveops/vip.h"
#include "records/player/player_cards.h"
#include "records/shared.h"
#include "savecodec/optimized_persistence_manager.h"
#include "stats/companion_damage.h"
#include "stats/stat_sources.h"
#include "widgets/simple_panel.h"

namespace {

using Names = std::vector<std::string>;

struct Equipment : MainModeTest {
    template <class Model>
    static std::shared_ptr<ICard> Give(const char* id, int level, int copies) {
        const auto card = FindPlayerCard(FindAsset<Model>(id));
        card->Level->currentLevel = level;
        card->Level->currentAmount = copies;
        return card;
    }
    static void Reach(int round, int stage) {
        ::Reach(round, stage);
        Companions().UpdateUnlockableSlots();
    }
    static CardLoadout& Companions() { return *CardLoadout::Of(CardKind::Companion); }

    template <class Configuration>
    static Names ListSlots(const Configuration& configuration) {
        Names ids;
        for (const auto& slot : configuration.slots)
            ids.push_back(slot->Content() ? slot->Content()->GetModel()->ID : "");
        return ids;
    }
    template <class Configuration>
    static void ExpectMarksMatchSlots(const Configuration& configuration) {
        for (const auto& slot : configuration.slots) ASSERT_EQ(slot->isFilled, slot->Content() != nullptr);
        for (const auto& card : configuration.instances) {
            const auto holders = std::ranges::count(ListSlots(configuration), card->GetModel()->ID);
            ASSERT_EQ(holders, card->isEquiped ? 1 : 0) << card->GetModel()->ID;
            ASSERT_FALSE(card->isEquiped && card->IsLocked()) << card->GetModel()->ID;
        }
    }
};

TEST_F(Equipment, EveryCardHasAPictureOfItsOwnAndEachGradeIsStrongerThanTheLast) {
    std::set<std::string> pictures, ids;
    for (const CardKind kind : {CardKind::Gear, CardKind::Companion}) {
        const ICard* last = nullptr;
        for (const auto& card : GetPlayerCards(kind)) {
            SCOPED_TRACE(card->CardName());
            EXPECT_TRUE(pictures.insert(card->CardSprite()).second);
            EXPECT_TRUE(ids.insert(dynamic_cast<const Asset&>(*card->Model()).ID).second);
            EXPECT_FALSE(FindPicture(card->CardSprite()).IsEmpty());
            EXPECT_NE(card->CardTypeSprite(), card->CardSprite()) << "its badge tells the kind";
            if (last && last->GearTypeValue() == card->GearTypeValue()) {
                EXPECT_GT(card->GetOwnedEffectAmount().ToDouble(), last->GetOwnedEffectAmount().ToDouble());
            }
            last = card.get();
        }
    }
    EXPECT_EQ(ids.size(), AllAssets<GearSO>().size() + AllAssets<CompanionSO>().size());
}

TEST_F(Equipment, ACompanionHitsForHisShareOfTheSoldiersAttack) {
    auto& dog = static_cast<CompanionInstance&>(*Give<CompanionSO>("dog", 2, 0));
    dog.GetModel()->attackBase = Big(50);
    dog.GetModel()->attackSpeed = 2;
    dog.GetModel()->itemLevelMultiplierListSO->itemLevelMultiplier = {1, 3};
    EXPECT_NEAR(GetTotalAttackAmount(dog).ToDouble() / GetAttack(), 1.5, 1e-4);
    EXPECT_NEAR(CalculateDPS(dog).ToDouble() / GetAttack(), 0.75, 1e-4);

    Raise(Shared<StatSourcesSO>().companionAttackStatistic, 20);
    EXPECT_NEAR(GetTotalAttackAmount(dog).ToDouble() / GetAttack(), 1.5 * 1.2, 1e-4);
}

TEST_F(Equipment, OptimiseUpgradesFusesAndEquipsTheBest) {
    Reach(4, 3);  // three companion slots
    // The rifle gives 10.8 %. The submachine gun gives 7.5 % x 1.04^10 = 11.1 %, but only after two more
    // levels.
    Give<GearSO>("rifle", 1, 1);
    const auto smg = Give<GearSO>("smg", 9, 31);
    // Eleven spare copies at the last level become two of the next grade.
    const auto pot = Give<GearSO>("helmet_pot", 100, 11);
    const auto bike = Give<GearSO>("helmet_bike", 1, 0);
    Give<GearSO>("tag_star", 1, 1);  // its slot is still locked, but takes it
    const auto dog = Give<CompanionSO>("dog", 1, 1);
    Give<CompanionSO>("panda", 1, 1);
    Companions().TryEquip(dog);
    const auto molotov = Give<SkillSO>("skill_molotov", 1, 2);

    OptimizeEquipmentAction::OptimizeAll();

    EXPECT_EQ(smg->Level->GetLevelString() + " " + smg->Level->GetCurrentTargetString(), "LV11 1/15");
    EXPECT_EQ(pot->Level->currentAmount, 1);
    EXPECT_EQ(bike->Level->currentAmount, 2);
    EXPECT_EQ(ListSlots(Player().gearPlayerConfiguration), (Names{"smg", "helmet_pot", "tag_star"}));
    EXPECT_EQ(ListSlots(Player().companionPlayerConfiguration), (Names{"panda", "dog", "", "", ""}));
    EXPECT_EQ(Singleton<CompanionsManager>::get()->currentCompanions.size(), 2u);
    EXPECT_EQ(molotov->Level->currentLevel, 2);
    EXPECT_EQ(ListSlots(Player().skillPlayerConfiguration).front(), "skill_molotov");
}

TEST_F(Equipment, OfTwoEqualWeaponsTheWornOneStays) {
    FindAsset<GearSO>("smg")->percentageEquippedStatsMultiplier =
        FindAsset<GearSO>("rifle")->percentageEquippedStatsMultiplier;
    for (const auto& worn : {Give<GearSO>("smg", 1, 1), Give<GearSO>("rifle", 1, 1)}) {
        EquipGear(std::static_pointer_cast<GearInstance>(worn));
        OptimizeEquipmentAction::OptimizeItemsEquipped();
        EXPECT_TRUE(worn->isEquiped) << worn->CardName();
    }
}

TEST_F(Equipment, OptimiseIsForVipsUnlessTheRemoteSwitchFreesIt) {
    auto& optimise = *Singleton<OptimizeEquipmentAction>::get();
    const auto rifle = Give<GearSO>("rifle", 1, 1);
    SetRemoteValues(R"({"Optimize_Button_Free": false})");
    optimise.Press();
    EXPECT_FALSE(rifle->isEquiped);
    for (VIPLevelSO* level : AllAssets<VIPLevelSO>()) {
        Player().VIPLevelInstance = level->GetNewInstance();
        EXPECT_EQ(optimise.IsAllowed(), level->numericLevelRepresentation >= 2) << level->ID;
    }
    Player().VIPLevelInstance = nullptr;
    SetRemoteValues(R"({"Optimize_Button_Free": true})");
    optimise.Press();
    EXPECT_TRUE(rifle->isEquiped);
}

TEST_F(Equipment, CompanionsInLockedSlotsAreRemovedAtTheStart) {
    Reach(4, 3);
    Companions().TryEquip(Give<CompanionSO>("dog", 1, 1));
    Companions().TryEquip(Give<CompanionSO>("panda", 1, 1));
    ::Reach(2, 3);
    Create("Anew", nullptr, [](Object& object) { object.Add<PlayerCompanionInventoryManager>(); });
    PlayOn(0.02);
    EXPECT_EQ(ListSlots(Player().companionPlayerConfiguration), (Names{"dog", "", "", "", ""}));
}

TEST_F(Equipment, ACardIsEquippedExactlyWhileOneSlotHoldsIt) {
    auto& codec = Create("Codec", nullptr).Add<OptimizedPersistenceManager>();
    codec.SetDefaultDataInstances();
    Give<GearSO>("pistol", 1, 1);
    Reach(4, 3);
    std::mt19937 luck(7);
    const auto any = [&](const auto& cards) { return cards[luck() % cards.size()]; };
    for (int step = 0; step < 600; ++step) {
        const auto companion = any(Player().companionPlayerConfiguration.instances);
        const auto gear = any(Player().gearPlayerConfiguration.instances);
        switch (luck() % 12) {
            case 0:
            case 1:
                ++companion->Level->currentAmount;
                ++gear->Level->currentAmount;
                break;
            case 2:
            case 3:
                Companions().Unequip(companion);
                break;
            case 4:
                EquipGear(gear);
                break;
            case 5:
                OptimizeEquipmentAction::OptimizeItemsEquipped();
                break;
            case 6: {
                const Names before = ListSlots(Player().companionPlayerConfiguration);
                codec.SetDataInstances(codec.GeneratePersistanceSaveDataString());
                Companions().UpdateUnlockableSlots();
                ASSERT_EQ(ListSlots(Player().companionPlayerConfiguration), before);
                break;
            }
            default:
                Companions().TryEquip(companion);
                Companions().SwitchInto(static_cast<int>(luck() % 5));
                Companions().ExitSwitchMode();
        }
        ASSERT_NO_FATAL_FAILURE(ExpectMarksMatchSlots(Player().companionPlayerConfiguration))
            << "step " << step;
        ASSERT_NO_FATAL_FAILURE(ExpectMarksMatchSlots(Player().gearPlayerConfiguration)) << "step " << step;
    }
}

TEST_F(Equipment, SummonIsMarkedOnThePagesWhoseCardsTheMissionAsksFor) {
    Reach(6, 1);
    Player().questConfiguration.instances.front()->IsClaimed = true;
    auto* mission = dynamic_cast<GameplayQuestSummonSO*>(GetCurrentQuest()->GameplayQuestType());
    ASSERT_TRUE(mission);
    const auto isMarked = [] {
        return std::ranges::any_of(FindAll<Label>(), [](const Label* label) {
            return label->text == "!" && label->IsActive() &&
                   label->GetObject().LiesIn(*FindShown("Gear/Summon"));
        });
    };
    for (const std::string_view section : {"gear", "tags"}) {
        mission->targetShopSection = FindAsset<ShopSectionSO>(section);
        for (const std::string page : {"weapon", "tag", "armour"}) {  // the window stays open
            OpenScreen("Gear", page);
            PlayOn(0.5);
            EXPECT_EQ(isMarked(), (page == "tag") == (section == "tags")) << section << ", " << page;
        }
    }
}

TEST_F(Equipment, TheSwitchForHelmetsIsStoredFromTheFirstStartOn) {
    EXPECT_EQ(preferences::GetText("ShowHelmet"), "True");
    OpenScreen("Hero", "Hero");
    PlayOn(0.5f);
    for (const char* choice : {"False", "True"}) {
        EXPECT_EQ(PressControl("Show helmet"), "");
        PlayOn(0.1f);
        EXPECT_EQ(preferences::GetText("ShowHelmet"), choice);
    }
}

}  // namespace
