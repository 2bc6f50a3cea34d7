#include "specialops/run/horde_manager.h"

#include <fmt/format.h>

#include <algorithm>

#include "battle/mode_managers.h"
#include "engine/clock.h"
#include "engine/drawing/floating_text.h"
#include "framework/game_speed.h"
#include "platform/services/analytics.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "specialops/decisions/decision_manager.h"
#include "specialops/level_analytics.h"
#include "specialops/run/bomber.h"
#include "specialops/run/horde_character_unit.h"
#include "specialops/run/horde_enemy_manager.h"
#include "specialops/run/horde_human_manager.h"
#include "specialops/run/horde_level_rewards_manager.h"
#include "specialops/special_ops_settings.h"
#include "startup/scenes/game_modes.h"
#include "startup/server/server_error_manager.h"
#include "stats/population_owned_effect_calculator.h"
#include "widgets/sounds.h"
#include "widgets/vibration_manager.h"

namespace {

using State = HordeManager::State;

constexpr float openingSeconds = 1;
constexpr float secondsBeforeGivingUp = 1.5f, secondsToDecide = 8;
constexpr float recoverySeconds = 1;  // from the bombs until the zombies move again
constexpr int attackOfLevel = 10;
constexpr int labelledWaves = 10;
constexpr Vec3 overhead = {0, 3.4f, 0};

const Sound normalMusic("music_sidemode"), healSound("heal"), victorySound("victory"), defeatSound("defeat");

struct Rules {
    bool steers, moves, counts, isImmune;
};
// In the order of `State`.
constexpr Rules rulesOfStates[] = {
    {.steers = true, .moves = true, .counts = false, .isImmune = false},   // Starting
    {.steers = true, .moves = true, .counts = true, .isImmune = false},    // Running
    {.steers = false, .moves = false, .counts = false, .isImmune = true},  // Choosing
    {.steers = false, .moves = true, .counts = false, .isImmune = true},   // Dying
    {.steers = false, .moves = true, .counts = false, .isImmune = true},   // Reviving
    {.steers = true, .moves = true, .counts = false, .isImmune = true},    // Recovering
    {.steers = false, .moves = false, .counts = false, .isImmune = true},  // Defeated
    {.steers = false, .moves = true, .counts = false, .isImmune = true},   // Won
};
const Rules& RulesOf(State state) { return rulesOfStates[static_cast<int>(state)]; }

Recruit GetSoldier() {
    const PlayerGameplayDataInstance& player = *GetPlayerData();
    const auto slot =
        player.gearPlayerConfiguration.GetGearSlotInstanceFilteredByType(GetSpecialOps().weaponType);
    const PlayerInstance& character = *player.currentPlayerCharacter;
    return {character.GetModel(), std::max(character.GetLevel(), 1), slot->GetWorn()};
}

// Returns the percentage that owned weapons, tags, skills and companions add, before it is divided by
// `totalOwnedEffectDivisor`.
IdleNumber GetTotalOwnedEffect() {
    const PlayerGameplayDataInstance& player = *GetPlayerData();
    IdleNumber total;
    const auto add = [&](const auto& cards) {
        for (const auto& card : cards) {
            if (!card->IsLocked()) total = total + card->GetOwnedEffectAmount();
        }
    };
    add(player.gearPlayerConfiguration.GetGearInstancesFilteredByType(GetSpecialOps().weaponType));
    add(player.gearPlayerConfiguration.GetGearInstancesFilteredByType(GetSpecialOps().tagsType));
    add(player.skillPlayerConfiguration.instances);
    add(player.companionPlayerConfiguration.instances);
    return total;
}

}  // namespace

// --- The start ---

void BuildHordeMode(HordeMode mode) {
    BuildSideMode();
    auto& data = Shared<HordeDefenseDataSO>();
    const auto fits = [mode](const InteractiveLevelSO* level) {
        return level && level->isSurvival == (mode == HordeMode::Survival);
    };
    if (!fits(data.InteractiveLevelModel)) {
        data.InteractiveZoneModel = GetSpecialOps().map->mapZones.front();
        data.InteractiveLevelModel = *std::ranges::find_if(data.InteractiveZoneModel->zoneLevels, fits);
    }
    data.LastPlayedInteractiveZoneModel = data.InteractiveZoneModel;
    data.LastPlayedInteractiveLevelModel = data.InteractiveLevelModel;
}

void HordeManager::Wake() {
    enemies = GetObject().Get<HordeEnemyManager>();
    humans = GetObject().Get<HordeHumanManager>();
    decisions = GetObject().Get<DecisionManager>();
    effects = GetSpecialOps().startingEffects;
    lifeCurrent = lifeMax = effects.decisionsOwnedMaxHealth;
}

void HordeManager::Start() {
    ChangeMusic(normalMusic);
    Create("Camera rig", nullptr, [this](Object& rig) { camera = rig.Add<CameraRig>(); });
    startingCharacter = CreateCharacter();
    startingCharacter->Setup(GetSoldier(), HordeCharacterUnit::Role::Soldier);
    camera->followed = startingCharacter->GetObject();
    BuildField();
    decisions->OnDecisionTaken.Add(*this, &HordeManager::DecisionTaken);
    StartRoutine(StartLevel());
}

Routine HordeManager::StartLevel() {
    co_await Seconds(openingSeconds);
    Enter(State::Running);
    Begin();
}

HordeManager& GetRun() { return *Singleton<HordeManager>::get(); }

// --- States ---

void HordeManager::Enter(State next) {
    state = next;
    if (!CanSteer()) currentMovement = {};
    TarselTimeStopper& motion = *Singleton<TarselTimeStopper>::get();
    if (motion.IsGameRunning() != RulesOf(state).moves) {
        RulesOf(state).moves ? motion.ResumeGameMotion() : motion.StopGameMotion();
    }
    OnStateChanged.Raise();
}

bool HordeManager::CanSteer() const { return RulesOf(state).steers; }
bool HordeManager::AreTimersRunning() const { return RulesOf(state).counts; }
bool HordeManager::IsImmune() const { return RulesOf(state).isImmune || IsChangingGameMode(); }
bool HordeManager::CanRescue() const { return RulesOf(state).moves && state != State::Won; }

void HordeManager::OpenCards(float waitSeconds) {
    Enter(State::Choosing);
    decisions->ShowDecisions(waitSeconds);
}

void HordeManager::DecisionTaken() {
    ++decisionsTaken;
    Enter(State::Running);
    CardTaken();
}

// --- Life ---

void HordeManager::TakeHit(IdleNumber damage) {
    if (IsImmune()) return;
    lifeCurrent = lifeCurrent - damage;
    if (lifeCurrent.value <= 0) lifeCurrent = {};
    Object& carrier = GetLifeCarrier();
    ShowFloatingText(damage.ToString(), carrier.GetWorldPosition() + overhead, "None", "default",
                     TextSize::Full, &carrier);
    VibrationManager::Light();
    OnHurt.Raise();
    if (lifeCurrent.value > 0) return;
    if (revived) return GameOver();
    StartRoutine(ReviveSequence());
}

void HordeManager::HealBase(IdleNumber heal) {
    if (IsDecided()) return;  // the stars no longer change
    lifeCurrent = std::min(lifeCurrent + heal, lifeMax);
    Object& carrier = GetLifeCarrier();
    Create("Healing", &carrier, Prefab("horde_heal"));
    ShowFloatingText("<color=#9DF06A>+" + heal.ToString(), carrier.GetWorldPosition() + overhead, "reward",
                     "default", TextSize::Full, &carrier);
    PlayOneShotMiddle(healSound);
}

void HordeManager::Recover() {
    if (effects.decisionsOwnedRecoverHealth.value > 0) HealBase(effects.decisionsOwnedRecoverHealth);
}

int HordeManager::GetLevelStars() const {
    return lifeCurrent >= Big(ThreeStarsTresholdHP) ? 3 : lifeCurrent >= Big(TwoStarsTresholdHP) ? 2 : 1;
}

// --- The squad ---

std::vector<HordeCharacterUnit*> HordeManager::ListCharacters() const {
    std::vector<HordeCharacterUnit*> all;
    for (const auto& member : squadCharacters) all.push_back(member.Get());
    all.push_back(startingCharacter.Get());
    return all;
}

void HordeManager::ImproveAllCharacters(int levels) {
    for (HordeCharacterUnit* character : ListCharacters()) {
        character->AddLevel(levels);
        character->RefreshWeaponBehaviourValues();
        Create("Stronger", &character->GetObject(), Prefab("horde_stronger"));
    }
}

void HordeManager::SpawnSquadCharacter(const Recruit& recruit) {
    HordeCharacterUnit& member = CreateCharacter();
    member.Setup(recruit, HordeCharacterUnit::Role::SquadMember);
    squadCharacters.push_back(member);
    Create(Prefab("horde_arrival"), member.GetObject().GetWorldPosition());
}

void HordeManager::EquipNewWeapon(const GearSO& weapon) {
    startingCharacter->ChangeWeapon(weapon);
    Create("Stronger", &startingCharacter->GetObject(), Prefab("horde_stronger"));
}

IdleNumber HordeManager::CalculateAttack(const Recruit& recruit, IdleNumber moreOwned) const {
    IdleNumber attack = Big(recruit.level * attackOfLevel);
    for (const IdleNumber bonus :
         {(GetTotalOwnedEffect() + moreOwned) / GetSpecialOps().totalOwnedEffectDivisor,
          effects.decisionsOwnedATK, GetPopulationOwnedATK()}) {
        attack = attack + attack * Percent(bonus);
    }
    return attack * recruit.damageMultiplier;
}

// --- The revive ---

void HordeManager::FreezeField() {
    enemies->StopHordeEnemies();
    for (HordeEnemyUnit* zombie : enemies->ListZombies()) zombie->StopAllBehaviours();
    for (HordeCharacterUnit* character : ListCharacters()) character->StopAllBehaviours();
}

Routine HordeManager::ReviveSequence() {
    offerEnds = Now().gameTime + secondsBeforeGivingUp + secondsToDecide;
    FreezeField();
    Enter(State::Dying);
    VibrationManager::Heavy();
    SendDesignEvent(fmt::format("{}:REVIVE:Wave_{}", NameFeature(GetChosenLevel()), GetWave()));
    co_await Seconds(secondsBeforeGivingUp);
    canGiveUp = true;
    co_await Seconds(secondsToDecide);
    GameOver();
}

float HordeManager::GetSecondsToRevive() const { return static_cast<float>(offerEnds - Now().gameTime); }

void HordeManager::AskForRevive() {
    if (state != State::Dying) return;
    StopAllRoutines();
    offerEnds = 0;
    WatchVideo(
        *this, {"SOPS_Revive_Ad"},
        [this] {
            if (state == State::Dying) StartRoutine(Revive());
        },
        [this](NoReward) { canGiveUp = true; });
}

Routine HordeManager::Revive() {
    revived = true;
    Enter(State::Reviving);
    HealBase(Big(reviveLife));
    co_await SendBomber(camera->GetView());

    Enter(State::Recovering);
    Bomb();
    co_await Seconds(recoverySeconds);
    // The state has changed if the bombs have ended the wave or the level.
    if (state != State::Recovering) co_return;
    for (HordeEnemyUnit* zombie : enemies->ListZombies()) zombie->ContinueAllBehaviours();
    Enter(State::Running);
    Revived();
}

void HordeManager::Bomb() {
    IdleNumber damage;
    for (HordeCharacterUnit* character : ListCharacters()) {
        character->ContinueAllBehaviours();
        damage = damage + character->damage * GetSpecialOps().damageExplosionMultiplier;
    }
    enemies->isWaveFinishedSpawning = true;
    for (HordeEnemyUnit* zombie : enemies->ListZombies()) {
        if (zombie->IsDead()) continue;  // it died together with the boss
        zombie->isInvincible = false;
        zombie->TakeDamage(damage, false);
    }
    BombsFell();
}

// --- The end ---

void HordeManager::GameOver() {
    if (IsDecided()) return;
    StopAllRoutines();
    FreezeField();
    Enter(State::Defeated);
    PlayOneShotHigh(defeatSound);
    SendLevelAnalyticsEvent(GetChosenLevel(), "FAIL", "_Wave_" + LabelNumber(GetWave(), labelledWaves));
}

void HordeManager::Win(float celebrationSeconds) {
    if (IsDecided() || IsBeginningAnew()) return;
    decisions->HideDecisions();  // a bullet in flight may have won the run while cards were shown
    Enter(State::Won);
    enemies->StopHordeEnemies();
    enemies->CollapseAll();
    GetObject().Get<HordeLevelRewardsManager>()->ComputeLevelRewardsSequence(GetLevelStars(),
                                                                             celebrationSeconds);
    ChangeMusic(normalMusic);
    PlayOneShotHigh(victorySound);
    VibrationManager::Heavy();
    for (HordeCharacterUnit* character : ListCharacters()) character->Cheer();
}

void HordeManager::RunAway() {
    hasRunAway = true;
    StopTrackingLevel(GetChosenLevel());
    ChangeGameModeToDefault();
}
