#include "specialops/decisions/decision_manager.h"

#include <fmt/format.h>

#include <algorithm>

#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "framework/remote_config_manager.h"
#include "specialops/run/horde_character_unit.h"
#include "specialops/run/horde_manager.h"
#include "specialops/special_ops_settings.h"
#include "widgets/sounds.h"

namespace {

constexpr float choiceSeconds = 0.25f;  // time to show off the chosen card
const IdleNumber surelyCritical = Big(100);

const Sound dealSound("card_deal"), bigRewardSound("level_up");

int CountSquad() { return static_cast<int>(GetRun().squadCharacters.size()); }

UselessKinds ListUselessKinds() {
    const std::vector<HordeCharacterUnit*> squad = GetRun().ListCharacters();
    UselessKinds useless;
    if (std::ranges::none_of(squad, &HordeCharacterUnit::FollowsAttackSpeed))
        useless.push_back(DecisionKind::AttackSpeed);
    if (std::ranges::none_of(squad, &HordeCharacterUnit::CanLevelUp))
        useless.push_back(DecisionKind::LevelUp);
    if (GetRun().effects.decisionsOwnedCritRate >= surelyCritical) useless.push_back(DecisionKind::CritRate);
    return useless;
}

}  // namespace

void DecisionManager::Start() { originalAdsTimes = RemoteConfigManager::GetCount("RefreshSOPS_Ads"); }

// --- Dealing ---

Routine DecisionManager::ShowDecisionsSequence(float waitSeconds) {
    co_await Seconds(waitSeconds);
    refreshDecisionTimes = originalAdsTimes;
    areRefreshesSpent = false;
    LayCards();
}

void DecisionManager::LayCards() {
    deal = DealCards();
    ++deals;
    phase = Phase::Shown;
    PlayOneShotUI(dealSound);
    OnDecisionShown.Raise();
}

void DecisionManager::HideDecisions() {
    StopAllRoutines();
    ++deals;
    phase = Phase::Hidden;
}

Deal DecisionManager::DealCards() const {
    return DealDefenseCards(GetChosenZone(), CountSquad(), ListUselessKinds());
}

Deal DecisionSurvivalManager::DealCards() const {
    return DealSurvivalCards({GetChosenZone(), GetChosenLevel(), GetRun().decisionsTaken, CountSquad(),
                              gemsAmount, IsLandingUnlocked(), ListUselessKinds()});
}

void DecisionManager::RefreshDecisions() {
    if (!CanRefresh()) return;
    OfferVideo({"SOPS_Refresh_Ad", NameVideoEvent("REFRESH")}, [this] {
        if (refreshDecisionTimes > 0) --refreshDecisionTimes;
        areRefreshesSpent = refreshDecisionTimes == 0;
        LayCards();
    });
}

// --- Taking ---

bool DecisionManager::CanTake(int card) const {
    return phase == Phase::Shown && gemsAmount >= deal.cards[card].finalCost;
}

void DecisionManager::TakeDecision(int card) {
    if (!CanTake(card)) return;
    phase = Phase::Busy;
    PlayRewardAudio();
    OnCardChosen.Raise(card);
    StartRoutine(DecisionTaken(deal.cards[card]));
}

Routine DecisionManager::DecisionTaken(Decision card) {
    co_await Seconds(choiceSeconds);
    if (card.isAd) {
        OfferVideo({"SOPS_Decision_Ad", NameVideoEvent("PICK_DECISION")}, [this, card] { Finish(card); });
    } else {
        Finish(card);
    }
}

void DecisionManager::Finish(const Decision& card) {
    HideDecisions();
    UpdateGems(-card.finalCost);
    GiveDecision(card);
    PlayOneShotUI(bigRewardSound);
    OnDecisionTaken.Raise();
}

void DecisionManager::GiveDecision(const Decision& card) {
    HordeManager& run = GetRun();
    DecisionOwnedEffects& effects = run.effects;
    const IdleNumber value = Big(card.value);
    const auto add = [&](IdleNumber& total, IdleNumber more) {
        total = total + more;
        run.ImproveAllCharacters(0);
    };
    switch (card.kind) {
        case DecisionKind::Attack:
            return add(effects.decisionsOwnedATK, value);
        case DecisionKind::CritRate:
            return add(effects.decisionsOwnedCritRate, value);
        case DecisionKind::CritDamage:
            return add(effects.decisionsOwnedCritDmg, value);
        case DecisionKind::AttackSpeed:
            return add(effects.decisionsOwnedASPD, Percent(value));
        case DecisionKind::Heal:
            return run.HealBase(value);
        case DecisionKind::MaxLife:
            return run.AugmentMaxHealBase(value);
        case DecisionKind::AutoRecover:
            effects.decisionsOwnedRecoverHealth = effects.decisionsOwnedRecoverHealth + value;
            return;
        case DecisionKind::MovementSpeed:
            effects.decisionsOwnedMovSpeed += Percent(value).value;
            return;
        case DecisionKind::LevelUp:
            return run.ImproveAllCharacters(card.value);
        case DecisionKind::NewCharacter:
            return run.SpawnSquadCharacter(card.recruit);
        case DecisionKind::NewWeapon:
            return run.EquipNewWeapon(*card.recruit.weapon);
    }
}

// --- Videos ---

void DecisionManager::OfferVideo(const VideoRequest& request, std::function<void()> pay) {
    phase = Phase::Busy;
    WatchVideo(
        *this, request,
        [this, offered = deals, pay] {
            if (deals == offered) pay();
        },
        [this, offered = deals](NoReward) {
            if (deals == offered) phase = Phase::Shown;
        });
}

std::string DecisionManager::NameVideoEvent(std::string_view what) const {
    return fmt::format("ADS:HORDE_DEFENSE_{}", what);
}

std::string DecisionSurvivalManager::NameVideoEvent(std::string_view what) const {
    return fmt::format("ADS:SOPS_SURVIVAL_{}", what);
}
