#include "skills/player_skills_gameplay_manager.h"

#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "platform/preferences.h"
#include "player/feature_lock.h"
#include "records/player/player.h"
#include "records/preference_names.h"
#include "records/shared.h"

namespace {

constexpr float autoPause = 0.15f;  // seconds between two checks of the skills

bool IsAutoUnlocked() { return FeatureLock{.slot = Shared<SkillBarSO>().autoButtonEnable}.IsOpen(); }

bool IsWorthFiring() {
    const AllyController* soldier = PlayerBattleManager::GetSoldier();
    return soldier && soldier->healthInstance.CurrentValue.value > 0 && CountEnemiesInRange() > 0;
}

}  // namespace

void PlayerSkillsGameplayManager::Start() { StartRoutine(Setup()); }

Routine PlayerSkillsGameplayManager::Setup() {
    co_await Frames(1);
    InitializeAutoMode();
    RefreshSkills(Cooldowns::Reset);
    co_await RunAutomaticSkills();
}

// --- The equipped skills ---

void PlayerSkillsGameplayManager::RefreshSkills(Cooldowns cooldowns) {
    ++refreshes;
    UpdateSkills();
    if (cooldowns == Cooldowns::Keep) return;
    for (const Skill& skill : currentSkills) skill->ResetCooldown();
}

void PlayerSkillsGameplayManager::MakeReady() {
    for (const Skill& skill : currentSkills) {
        if (ISkillImplementation* behaviour = FindBehaviour(*skill)) behaviour->ResetSkill();
    }
    RefreshSkills(Cooldowns::Reset);
}

void PlayerSkillsGameplayManager::UpdateSomeSkill() {
    const std::vector<Skill> before = currentSkills;
    UpdateSkills();
    for (const Skill& skill : currentSkills) {
        if (std::ranges::count(before, skill) == 0) skill->SetCooldown();
    }
    for (const Skill& skill : before) {
        if (std::ranges::count(currentSkills, skill) > 0) continue;
        skill->SetCooldown();
        if (ISkillImplementation* behaviour = FindBehaviour(*skill)) behaviour->ResetSkill();
    }
}

void PlayerSkillsGameplayManager::UpdateSkills() {
    for (const Skill& skill : currentSkills) skill->OnPressed.RemoveAll(*this);
    const PlayerGameplayDataInstance* player = GetPlayerData();
    currentSkills = player ? player->GetPlayerEquipedSkills() : std::vector<Skill>();
    for (std::size_t i = 0; i < currentSkills.size(); ++i) {
        currentSkills[i]->OnPressed.Add(*this,
                                        [this, i] { Execute(Skill(currentSkills[i]), Trigger::Pressed); });
    }
    OnSkillsChanged.Raise();
}

// --- AUTO ---

void PlayerSkillsGameplayManager::InitializeAutoMode() {
    SetAutoMode(preferences::GetText(preferences::skillsOnAuto) == "true");
}

void PlayerSkillsGameplayManager::SetAutoMode(bool isOn) {
    if (!IsAutoUnlocked()) return;
    const std::string text = isOn ? "true" : "false";
    if (preferences::GetText(preferences::skillsOnAuto) != text)
        preferences::SetText(preferences::skillsOnAuto, text);
    if (std::exchange(isAutoOn, isOn) != isOn) OnAutoModeChanged.Raise(isOn);
}

Routine PlayerSkillsGameplayManager::RunAutomaticSkills() {
    while (true) {
        if (isAutoOn && IsGameRunning()) {
            // Loops over a copy, because a hit may kill the boss, which refreshes the bar.
            for (const Skill& skill : std::vector(currentSkills)) {
                if (skill->IsReady() && IsWorthFiring()) Execute(skill, Trigger::Automatic);
            }
        }
        co_await Seconds(autoPause);
    }
}

// --- Firing ---

void PlayerSkillsGameplayManager::Execute(const Skill& skill, Trigger trigger) {
    const Ref<ISkillImplementation> behaviour = FindBehaviour(*skill);
    if (!behaviour || !skill->IsReady()) return;
    skill->SetExecuting(
        [=, bar = Ref<PlayerSkillsGameplayManager>(this), before = refreshes, &skill = *skill] {
            if (!bar || bar->refreshes != before) return;
            skill.SetCooldown();
            if (trigger == Trigger::Automatic && behaviour) behaviour->EndByAuto();
        });
    Fire(skill);
}

void PlayerSkillsGameplayManager::ExecuteUltimateSkill(const UltimateSkillSO& ultimate, int level) {
    if (!ultimate.skill) return;
    const std::vector<IdleNumber>& multipliers = ultimate.ultimateSkillDamageMultiplier;
    const int entry = std::clamp(level, 1, static_cast<int>(multipliers.size())) - 1;
    const Skill skill = ultimate.skill->GetNewInstance();
    skill->attackPercentage = skill->attackPercentage * Percent(multipliers[entry]);
    Fire(skill);
}

ISkillImplementation* PlayerSkillsGameplayManager::Fire(const Skill& skill) {
    ISkillImplementation* behaviour = FindBehaviour(*skill);
    if (behaviour) behaviour->ExecuteSkill({skill, Criticals::OfSoldier()});
    return behaviour;
}

ISkillImplementation* PlayerSkillsGameplayManager::FindBehaviour(const SkillInstance& skill) const {
    for (ISkillImplementation* behaviour : GetDependentControllers()) {
        if (behaviour->IsCompatibleImplementation(skill)) return behaviour;
    }
    return nullptr;
}
