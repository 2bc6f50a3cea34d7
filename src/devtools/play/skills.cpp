#include "cards/card_loadout.h"
#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "records/battle/tap_power.h"
#include "records/player/player.h"
#include "skills/player_skills_gameplay_manager.h"
#include "skills/ultimate_skill_manager.h"
#include "stats/skill_damage.h"

namespace {

constexpr int tapsAtOnce = 25;
constexpr double worthAChange = 1.1;  // a new skill must do this many times the damage of the one it replaces

PlayerSkillsGameplayManager* Bar() { return Singleton<PlayerSkillsGameplayManager>::get(); }

std::shared_ptr<SkillInstance> FindSkill(const std::string& id) {
    return GetPlayerData() ? FindRecord(GetPlayerData()->skillPlayerConfiguration.instances, id) : nullptr;
}

// --- Readings ---

std::optional<Reading> ReadSkill(const Words& words) {
    const auto skill = words.empty() ? nullptr : FindSkill(words[0]);
    if (!skill) return {};
    return skill->IsExecuting() ? "running" : skill->IsCooldown() ? "cooling" : "ready";
}

std::optional<Reading> ReadCharge() {
    const TapPowerItemInstance* item = UltimateSkillManager::GetItem();
    if (!item) return {};
    return item->ultimateSkillInstance->rechargeLevel;
}

const RegisteredReading readings[] = {
    {"skill", "ready, running or cooling: expect skill skill_tank = ready", ReadSkill},
    {"skills", "how many skills are equipped",
     OfPlayer([](const auto& player) -> Reading { return player.GetPlayerEquipedSkills().size(); })},
    {"props", "how many props of skills are on the field", [] { return FindAll<SkillProp>().size(); }},
    {"charges", "full charges of the ultimate", ReadCharge},
    {"auto", "AUTO, which fires skills by itself: on or off",
     [] { return Bar() && Bar()->IsAutoOn() ? "on" : "off"; }},
};

// --- Commands ---

std::string Equip(const Words& ids) {
    CardLoadout* loadout = CardLoadout::Of(CardKind::Skill);
    if (!loadout) return "there is no loadout";
    Cards cards;
    for (const std::string& id : ids) {
        const auto skill = FindSkill(id);
        if (!skill) return "no skill: " + id;
        if (skill->IsLocked()) skill->Level->currentAmount = 1;
        cards.push_back(skill);
    }
    loadout->EquipInOrder(cards);
    for (const auto& skill : GetPlayerData()->GetPlayerEquipedSkills()) skill->ResetCooldown();
    return {};
}

std::string Cast(const Words& words) {
    SkillSO* model = FindAsset<SkillSO>(words[0]);
    return model && Bar() && Bar()->Fire(model->GetNewInstance()) ? "" : "nothing plays " + words[0];
}

std::string Charge(const Words& words) {
    auto* ultimate = Singleton<UltimateSkillManager>::get();
    const std::optional<double> level = ReadNumber(words[0]);
    if (!ultimate || !level) return "needs a fight and a level";
    const int& charges = ultimate->GetItem()->ultimateSkillInstance->rechargeLevel;
    while (charges < *level && ultimate->CheckContinueRecharging()) ultimate->RechargeUltimateSkill();
    return {};
}

const RegisteredCommand commands[] = {
    {"loadout skill_tank ...", "gives the player these skills, equipped and ready", Equip},
    {"cast skill_tank", "fires any skill, even one that the player does not have", Cast},
    {"charge 3", "fills the ultimate up to this level", Charge},
};

// --- The well-off player ---

const RegisteredRichShare rich("skills", [] {
    Equip({"skill_gunship", "skill_sniper", "skill_drones", "skill_troops"});
});

// --- Habits ---

// The strongest skill that is not equipped, and the one that it should replace, if no slot is free. Both are
// null if a change would not help.
struct Choice {
    std::shared_ptr<SkillInstance> best, toTakeOut;
};
Choice ChooseSkill() {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return {};
    Choice choice;
    for (const auto& skill : player->skillPlayerConfiguration.instances) {
        if (skill->IsLocked()) continue;
        const auto beats = [&](const auto& other) { return CalculateDPS(*skill) > CalculateDPS(*other); };
        if (skill->isEquiped) {
            if (!choice.toTakeOut || !beats(choice.toTakeOut)) choice.toTakeOut = skill;
        } else if (!choice.best || beats(choice.best)) {
            choice.best = skill;
        }
    }
    if (!player->skillPlayerConfiguration.GetEquipableSlots().empty()) return {choice.best, nullptr};
    const bool pays = choice.best && choice.toTakeOut &&
                      CalculateDPS(*choice.best) > CalculateDPS(*choice.toTakeOut) * Big(worthAChange);
    return pays ? choice : Choice();
}

Routine EquipSkills() {
    co_await Press("Tabs/Hero");
    co_await Press("Hero/Skills");
    for (Choice choice = ChooseSkill(); choice.best; choice = ChooseSkill()) {
        if (choice.toTakeOut) co_await Press("Loadout/" + choice.toTakeOut->CardName() + "/Remove");
        co_await Press("Loadout/" + choice.best->CardName() + "/Equip");
    }
}

bool CanSwitchAutoOn() { return Bar() && !Bar()->IsAutoOn() && CanPress("Skill bar/Auto"); }
Routine SwitchAutoOn() { co_await Press("Skill bar/Auto"); }

bool CanStrike() {
    const auto* ultimate = Singleton<UltimateSkillManager>::get();
    return ultimate && ultimate->CanBeUsed() && CanPress("Skill bar/Ultimate");
}
Routine Strike() { co_await PressIfThere("Skill bar/Ultimate"); }

bool SeesEnemies() { return CountEnemiesInRange() > 0; }
Routine TapEnemies() {
    for (int tap = 0; tap < tapsAtOnce && SeesEnemies(); ++tap) co_await Tap(amidEnemies);
}

const RegisteredHabit habits[] = {
    {"skills", 30, [] { return ChooseSkill().best != nullptr; }, EquipSkills},
    {"auto", 10, CanSwitchAutoOn, SwitchAutoOn},
    {"taps", 90, SeesEnemies, TapEnemies},
    {"ultimate", 60, CanStrike, Strike},
};

}  // namespace
