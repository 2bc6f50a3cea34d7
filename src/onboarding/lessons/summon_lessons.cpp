// Lessons about the first big summon of gear, skills and companions.

#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "engine/content/named_asset.h"
#include "engine/interface/controls.h"
#include "onboarding/lessons/funel_implementation.h"
#include "onboarding/lessons/funel_manager.h"
#include "onboarding/story/gear_comic.h"
#include "platform/preferences.h"
#include "player/feature_lock.h"
#include "player/resources_manager.h"
#include "records/cards/summons.h"
#include "records/characters/alternative_cast.h"
#include "records/player/player.h"
#include "records/player/player_cards.h"
#include "widgets/simple_panel.h"

namespace {

const NamedAsset<ShopSectionSO> gearSection("gear"), skillSection("skills"), companionSection("companions");
const NamedAsset<SkillSO> molotovCocktailSO("skill_molotov"), eliteSniperSO("skill_sniper"),
    airBombSO("skill_bomb");

// Returns true only once per player, however often the game is closed during the lesson. Give the gift in the
// same frame, so that both are saved together.
bool TakeGift(const std::string& mark) {
    if (preferences::Has(mark)) return false;
    preferences::SetWithSave(mark, 1);
    return true;
}

class SummonLesson : public FunelImplementation {
public:
    explicit SummonLesson(const NamedAsset<ShopSectionSO>& section) : section(*section.Get()) {}

protected:
    // A player who has spent the gems elsewhere gets the lesson once he has enough again.
    bool MeetConditions() const override {
        const GameplayQuestInstance* mission = FindMission();
        return mission &&
               (mission->IsCompleted || (mission == GetCurrentQuest() && PlayerCanAfford(GetPrice())));
    }
    bool IsGoalReached() const override { return FindMission() && FindMission()->IsCompleted; }

    Routine OpenShop() {
        co_await Open("Tabs/Shop", "Shop");
        OpenScreen("Shop", "Summon/" + section.ID);
    }

    Routine Summon() {
        co_await Open(InSection("Summon big"), "Results");
        co_await AdmireCards();
    }

    std::string InSection(const char* part) const { return "Shop/" + section.title + "/" + part; }
    ResourceAmount GetPrice() const { return ResourceAmount(section.bigSummonCost); }

    const ShopSectionSO& section;

private:
    // Returns null if the section opens without a mission.
    const GameplayQuestInstance* FindMission() const {
        return section.openingQuest ? GetPlayerData()->questConfiguration.Find(section.openingQuest->ID)
                                    : nullptr;
    }
};

// For a new player, this lesson comes before the campaign and its missions, and gives the gems that it needs.
class FunelUnit_SummonGears : public SummonLesson {
public:
    FunelUnit_SummonGears() : SummonLesson(gearSection) {}

private:
    bool MeetConditions() const override {
        return IsLandingUnlocked() ? SummonLesson::MeetConditions()
                                   : FeatureLock{section.unlockeableSlot}.IsReached();
    }

    Routine FunelSequence() override {
        if (!IsLandingUnlocked()) GiveGems();
        co_await OpenShop();
        if (!ModularGrannyEnabler::GetGrannyStatus()) co_await PlayGearComic();
        co_await Summon();
        Object* level = BeginLineAbout(
            InSection("Level"), Speaker::Sergeant,
            "Listen, Soldier! The higher your Summon Level, The higher-grade Gears, Skills and "
            "Companions you can provide for yourself.",
            "Howdy? Ready for combat grandma?, The higher your Summon Level, The higher-grade "
            "Gears, Skills and Companions you can get.");
        if (level) Runner().SetFunelMode(*level, Highlight::Gap::OnlySeen);
        co_await WaitForTap();
    }

    void GiveGems() const {
        if (TakeGift("GearLessonGift")) AddResource(GetPrice());
        TopUp(GetPrice());
    }
};

class FunelUnit_SummonSkills : public SummonLesson {
public:
    FunelUnit_SummonSkills() : SummonLesson(skillSection) {}

private:
    void BringGift() override {
        if (!TakeGift("SkillLessonGift")) return;
        for (const SkillSO* skill : {molotovCocktailSO.Get(), eliteSniperSO.Get(), airBombSO.Get()})
            ++FindPlayerCard(skill)->Level->currentAmount;
        OnCardsChanged().Raise();
    }

    Routine FunelSequence() override {
        co_await OpenShop();
        co_await Summon();
    }
};

class FunelUnit_SummonCompanions : public SummonLesson {
public:
    FunelUnit_SummonCompanions() : SummonLesson(companionSection) {}

private:
    Routine FunelSequence() override {
        co_await OpenShop();
        co_await Summon();
    }
};

const RegisteredLesson<FunelUnit_SummonGears> gear("SummonGears");
const RegisteredLesson<FunelUnit_SummonSkills> skills("SummonSkills");
const RegisteredLesson<FunelUnit_SummonCompanions> companions("SummonCompanions");

}  // namespace
