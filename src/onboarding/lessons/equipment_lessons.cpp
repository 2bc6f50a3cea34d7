// Lessons about new cards: upgrade them all, pick the best, equip it. Also about the slots that open later.

#include <fmt/format.h>

#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "cards/card_loadout.h"
#include "cards/card_upgrades.h"
#include "engine/content/named_asset.h"
#include "engine/interface/controls.h"
#include "onboarding/lessons/funel_implementation.h"
#include "onboarding/lessons/funel_manager.h"
#include "records/player/player.h"
#include "records/player/player_cards.h"
#include "skills/player_skills_gameplay_manager.h"
#include "stats/companion_damage.h"
#include "stats/skill_damage.h"
#include "widgets/lock_cover.h"
#include "widgets/simple_panel.h"

namespace {

using enum Speaker;

const NamedAsset<GearTypeSO> weapon("weapon"), armour("armour");

IdleNumber Rate(const GearInstance& gear) { return gear.GetEquippedEffectAmount(); }
IdleNumber Rate(const SkillInstance& skill) { return CalculateDPS(skill); }
IdleNumber Rate(const CompanionInstance& companion) { return CalculateDPS(companion); }

// Returns the best card that the player owns, or the first of several equal ones. Null if there is none.
template <class Card>
std::shared_ptr<Card> FindBest(const std::vector<std::shared_ptr<Card>>& cards) {
    std::shared_ptr<Card> best;
    for (const auto& card : cards) {
        if (!card->IsLocked() && card->CardRarity() && Rate(*card) > (best ? Rate(*best) : IdleNumber()))
            best = card;
    }
    return best;
}

GearPlayerConfiguration& GetGear() { return GetPlayerData()->gearPlayerConfiguration; }
bool IsSlotFilled(CardKind kind, int slot) { return CardLoadout::Of(kind)->GetSlots()[slot].card != nullptr; }

class EquipmentLesson : public FunelImplementation {
protected:
    Routine EquipBestGear(const GearTypeSO& type, std::vector<std::shared_ptr<GearInstance>> family) {
        co_await Open("Tabs/Hero", "Hero");
        OpenScreen("Hero", "Hero");
        co_await Open("Gear slots/" + type.ID, "Gear");
        co_await UpgradeAll("Gear/Upgrade all", AsCards(family));
        if (const auto best = FindBest(family); best && !best->isEquiped) {
            co_await Press("Gear/" + best->CardName());
            co_await PressUntil("Gear/Chosen/Equip", [best] { return best->isEquiped; });
            co_await LeaveTo("Gear", 0.75f);
        }
        co_await Close("Gear/Close", "Gear");
    }

    template <class Card>
    Routine EquipBestCard(std::string page, std::vector<std::shared_ptr<Card>> family) {
        co_await Open("Tabs/Hero", "Hero");
        co_await Press("Hero/Tabs/" + page);
        co_await UpgradeAll("Loadout/Upgrade all", AsCards(family));
        const auto best = FindBest(family);
        if (!best) co_return;
        co_await Open("Loadout/" + best->CardName(), "Card detail");
        co_await PressUntil("Card detail/Equip", [best] { return best->isEquiped; });
        CloseScreen("Card detail");
    }

private:
    Routine UpgradeAll(std::string button, Cards family) {
        co_await PressUntil(button, [&family] { return !IsAnyUpgradeable(family); });
        for (const std::string window : {"Fused", "Upgraded"}) {
            co_await LeaveTo(window, 2);
            co_await Close(window + "/OK", window);
        }
    }
};

class FunelUnit_EquipWeapon : public EquipmentLesson {
    bool IsGoalReached() const override {
        const auto slot = GetGear().GetGearSlotInstanceFilteredByType(weapon);
        return slot->GetWorn() != slot->GetModel()->GearDefault ||
               (slot->isFilled && slot->gearInstance->Level->currentLevel > 1);
    }

    Routine FunelSequence() override {
        co_await Say(Sergeant, "Pick a new weapon and try it on the dead walkers, Soldier!",
                     "Pick a new weapon and lets rock'em grandma!");
        const auto weapons = GetGear().GetGearInstancesFilteredByType(weapon);
        // Reversed, so that the last of several equal weapons is chosen.
        co_await EquipBestGear(*weapon.Get(), {weapons.rbegin(), weapons.rend()});
        // Lets a newcomer see the closed gate, which tells him where to try the weapon.
        if (!IsLandingUnlocked()) CloseAllScreens();
    }
};

class FunelUnit_EquipArmor : public EquipmentLesson {
    bool IsGoalReached() const override {
        return GetGear().GetGearSlotInstanceFilteredByType(armour)->isFilled;
    }

    Routine FunelSequence() override {
        co_await Say(Sergeant, "Don't forget the Defensive Gear. Those rotten corpses bite hard.");
        co_await EquipBestGear(*armour.Get(), GetGear().GetGearInstancesFilteredByType(armour));
    }
};

class FunelUnit_EquipSkill1_Automode : public EquipmentLesson {
    bool IsGoalReached() const override { return IsSlotFilled(CardKind::Skill, 0); }

    Routine FunelSequence() override {
        const SkillPlayerConfiguration& skills = GetPlayerData()->skillPlayerConfiguration;
        co_await EquipBestCard("Skills", skills.instances);
        co_await Pause(0.5f);
        co_await SayAbout(
            "Loadout/Slots", Captain,
            "Let me help you set up the other two skills. We don't want you to end up with sore bones.");
        for (const auto& skill : GetPlayerCards(CardKind::Skill)) {
            if (skill->IsLocked() || skill->isEquiped || skills.GetEquipableSlots().empty()) continue;
            CardLoadout::Of(CardKind::Skill)->TryEquip(skill);
        }
        Singleton<PlayerSkillsGameplayManager>::get()->SetAutoMode(true);
    }
};

class FunelUnit_EquipCompanion : public EquipmentLesson {
    bool IsGoalReached() const override { return IsSlotFilled(CardKind::Companion, 0); }

    Routine FunelSequence() override {
        return EquipBestCard("Companions", GetPlayerData()->companionPlayerConfiguration.instances);
    }
};

// Shows the lock of another companion slot opening.
class FunelUnit_EquipCompanion345 : public FunelImplementation {
public:
    explicit FunelUnit_EquipCompanion345(int slotCompanion) : slotCompanion(slotCompanion) {}

protected:
    bool IsGoalReached() const override { return IsSlotFilled(CardKind::Companion, slotCompanion); }

    Routine FunelSequence() override {
        Runner().HoldScreen();
        OpenScreen("Hero", "Companions");
        co_await Frames(2);
        if (const Object* slot = FindShown(GetSlotPath()))
            slot->GetInChildren<LockCover>()->UnlockAnimation();
        co_await Pause(2.5f);
    }

    std::string GetSlotPath() const { return fmt::format("Loadout/Slots/Slot {}", slotCompanion + 1); }

private:
    int slotCompanion;
};

// For the second companion slot, the sergeant also explains what has opened.
class FunelUnit_EquipCompanion2 : public FunelUnit_EquipCompanion345 {
public:
    FunelUnit_EquipCompanion2() : FunelUnit_EquipCompanion345(1) {}

private:
    Routine FunelSequence() override {
        co_await FunelUnit_EquipCompanion345::FunelSequence();
        co_await SayAbout(GetSlotPath(), Sergeant, "Your Companion slots has been expanded!");
        co_await SayAbout(GetSlotPath(), Sergeant, "Try equipping another Companion you want.");
    }
};

const RegisteredLesson<FunelUnit_EquipWeapon> equipWeapon("EquipWeapon");
const RegisteredLesson<FunelUnit_EquipArmor> equipArmor("EquipArmor");
const RegisteredLesson<FunelUnit_EquipSkill1_Automode> equipSkill("EquipSkill1_Automode");
const RegisteredLesson<SilentLesson> skill2("Skill2"), skill3("Skill3"), skill4("Skill4"), skill5("Skill5"),
    skill6("Skill6");
const RegisteredLesson<FunelUnit_EquipCompanion> equipCompanion("EquipCompanion");
const RegisteredLesson<FunelUnit_EquipCompanion2> companion2("EquipCompanion2");
const RegisteredLesson<FunelUnit_EquipCompanion345> companion3("EquipCompanion3", 2),
    companion4("EquipCompanion4", 3), companion5("EquipCompanion5", 4);

}  // namespace
