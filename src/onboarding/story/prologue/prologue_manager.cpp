#include "onboarding/story/prologue/prologue_manager.h"

#include "battle/battle_events.h"
#include "battle/blows.h"
#include "battle/fight_scene.h"
#include "battle/map/dynamic_map_manager.h"
#include "battle/map/fade_system.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "engine/clock.h"
#include "engine/interface/screens.h"
#include "engine/objects/tween.h"
#include "framework/game_speed.h"
#include "onboarding/lessons/funel_ui_controller.h"
#include "onboarding/story/chatter.h"
#include "onboarding/story/cutscenes.h"
#include "onboarding/story/prologue/prologue.h"
#include "onboarding/story/prologue/prologue_screen.h"
#include "onboarding/story/prologue/prologue_stage.h"
#include "platform/services/analytics.h"
#include "records/battle/environments.h"
#include "records/characters/alternative_cast.h"
#include "skills/build_skills.h"
#include "skills/ultimate_skill_manager.h"
#include "startup/scenes/game_modes.h"
#include "widgets/audio_manager.h"
#include "widgets/canvas_order.h"
#include "widgets/sounds.h"

namespace {

constexpr float mapSpeed = 12;
constexpr float campWay = 95, campSeconds = 8;
constexpr float engineVolume = 0.5f;
constexpr float bossSize = 1.8f;
constexpr double shareOfBossBlow = 0.13;  // of the soldier's full health
constexpr float longestEndDialogue = 5;

const NamedAsset<CutsceneSO> lightning("lightning");
const Sound normalMusic("music_battle"), bossMusic("music_boss"), defeatTune("defeat"),
    comicMusic("music_comic");
const Sound rotors("helicopter_loop"), tracks("tank_roll"), thunder("ultimate_blast");

SpawnManager& Spawner() { return *Singleton<SpawnManager>::get(); }
AudioManager& Audio() { return *Singleton<AudioManager>::get(); }
UltimateSkillManager& Ultimate() { return *Singleton<UltimateSkillManager>::get(); }
bool IsFieldEmpty() { return Spawner().currentSpawnedEnemies.empty(); }

void PlayEngine(AudioChannel& channel, AudioClip* clip) {
    channel.volume = IsSwitchedOn(Audio().SettingsPlayer->sfxKey) ? engineVolume : 0;
    Audio().PlayInstantLoop(channel, clip);
}

void FadeAndStop(AudioChannel& channel, float seconds, float delay) {
    tween::To(channel, &AudioChannel::volume, 0.0f, seconds).SetDelay(delay).OnComplete([&channel] {
        channel.Stop();
    });
}

CutsceneController& CreateLightning() {
    return *CreateCanvas("Lightning", canvas_order::fightCover, [](Object& canvas) {
                AddImage(canvas, Fill(), "", Color{}.WithAlpha(0.8f));
                canvas.Add<CutsceneController>().cutsceneSO = lightning;
            }).Get<CutsceneController>();
}

}  // namespace

PrologueManager& BuildPrologueManager(const PrologueSO& prologue) {
    Object& skillBar = BuildSkillBar();
    Object& canvas = CreateCanvas("Prologue", canvas_order::fightDisplays);
    auto& manager = Create("Prologue timeline", nullptr).Add<PrologueManager>(prologue);
    manager.screen = canvas.Add<PrologueScreen>(skillBar);
    manager.chatter = BuildChatter();
    manager.cutscenes = manager.GetObject().Add<CutsceneManager>();
    manager.cutscenes->cutsceneControllersList = {CreateLightning()};
    return manager;
}

void PrologueManager::Wake() {
    BuildPrologueStage(GetObject());
    fadeSystem = Find<FadeSystem>();
    fadeSystem->GetObject().Get<Canvas>()->sortOrder = canvas_order::prologueFade;
    fadeSystem->canvasGroup->GetObject().Get<Box>()->SetPlace(Fill());
    fadeSystem->canvasGroup->alpha = 1;

    audioHeli1 = GetObject().Add<AudioChannel>();
    audioHeli1->loop = true;
    audioTank = GetObject().Add<AudioChannel>();
    chatter->minWaitTime = 5;
    chatter->maxWaitTime = 11;
}

void PrologueManager::Start() {
    OnFirstDialogueCompleted.Add(*screen, &PrologueScreen::ShowSkillHint);
    OnFirstDialogueCompleted.Add(*chatter, &DialoguesManager::StartDialogues);
    OnBossWaveSpawned.Add(*screen, &PrologueScreen::HideSkillHint);
    OnBossWaveSpawned.Add(*chatter, &DialoguesManager::StopDialogues);
    timeline = StartRoutine(StartPrologueSequence());
}

// --- The battle ---

Routine PrologueManager::StartPrologueSequence() {
    co_await Frames(1);
    GetFightPace().mapSpeed = mapSpeed;
    Singleton<DynamicMapManager>::get()->SetCurrentMap(*prologue.prologueEnvironmentSO);
    PlayerBattleManager::GetSoldier()->OnBattleUnitDead.Add(*this, [this](BattleUnitController&) {
        timeline.Stop();
        timeline = StartRoutine(PlayerDeadTransitionSequence());
    });
    Singleton<TarselTimeStopper>::get()->ResumeGameMotion();
    Singleton<PlayerBattleManager>::get()->ResetPlayer();
    co_await Frames(1);

    SendDesignEvent("FUNNEL:000_START_PROLOGUE");
    co_await LeaveCamp();
    co_await FightWaves();
    co_await FightBosses();
}

Routine PrologueManager::LeaveCamp() {
    Audio().PlayInstantLoop(*Audio().AudioSource, normalMusic);  // `ChangeMusic` would begin with silence
    AudioChannel::Prepare(bossMusic);
    StartRoutine(Greet());
    fadeSystem->FadeOut(2);
    Object& camp = CreateSoldierBase();
    tween::MoveLocalX(camp, -campWay, campSeconds).SetEase(Ease::Linear).OnComplete([&camp] {
        Destroy(camp);
    });
    SendHelicopters(*this);
    PlayEngine(*audioHeli1, rotors);
    co_await Seconds(3);

    SendTank(*this);
    PlayEngine(*audioTank, tracks);
    FadeAndStop(*audioTank, tracks->GetSeconds() / 3, tracks->GetSeconds() * 2 / 3);
    co_await Seconds(3);
    screen->dialogue->DisappearFunelUI();
    co_await Seconds(2);

    OnFirstDialogueCompleted.Raise();
    screen->UnlockSkills();
    Ultimate().RechargeFully();
    FadeAndStop(*audioHeli1, 1.5f, 0);
    ChangeMusic(bossMusic);
}

Routine PrologueManager::FightWaves() {
    for (int wave = 0; wave < prologue.waveAmount; ++wave) {
        Spawner().CallSpawnPrologueEnemies(*prologue.difficultySO, prologue.wavesEnemies,
                                           prologue.waveEnemyAmount, false);
        co_await Until(IsFieldEmpty);
        co_await Seconds(prologue.delayBetweenWaves);
    }
}

Routine PrologueManager::FightBosses() {
    co_await Seconds(prologue.delayWaveToBossWave);
    screen->ShowBossAttack();
    Spawner().CallSpawnPrologueEnemies(*prologue.difficultySO, prologue.bossWaveEnemies,
                                       static_cast<int>(prologue.bossWaveEnemies.size()), true);
    OnBossWaveSpawned.Raise();
    // If the soldier wins after all, the boss returns: the prologue only ends with a defeat.
    while (true) {
        co_await Seconds(prologue.delayToSpawnBoss);
        co_await MeetBoss(SpawnBoss());
        co_await Until(IsFieldEmpty);
    }
}

BattleUnitController& PrologueManager::SpawnBoss() {
    Spawner().CallSpawnPrologueBoss(*prologue.difficultySO, *prologue.bossEnemy);
    BattleUnitController& boss = *Spawner().currentSpawnedEnemies.back();
    boss.GetObject().scale = {bossSize, bossSize};
    // The boss's blows take a fixed share of the soldier's health, so the end comes soon, however the
    // campaign is balanced.
    const IdleNumber blow =
        PlayerBattleManager::GetSoldier()->healthInstance.RealValue * Big(shareOfBossBlow);
    boss.atkInstance.RealValue = boss.atkInstance.CurrentValue = blow;
    return boss;
}

Routine PrologueManager::MeetBoss(Ref<BattleUnitController> boss) {
    co_await Until([boss] { return !boss || boss->GetObject().GetWorldPosition().x < hittableLine; });
    cutscenes->RequestCutscene(lightning);
    PlayOneShotHigh(thunder);
    FeelBlow(Blow::Heavy);
}

// --- The defeat ---

Routine PrologueManager::PlayerDeadTransitionSequence() {
    co_await Frames(1);
    StartRoutine(screen->DefeatMessageSequence());
    Singleton<TarselTimeStopper>::get()->StopGameMotion();
    Singleton<PlayerBattleManager>::get()->MakeEnemiesInvincibles();
    OnSkillsReset().Raise(Cooldowns::Keep);
    OnSkillsHidden().Raise(true);
    screen->HideSkillHint();
    Audio().StopMusic(0.5f);
    PlayOneShotHigh(defeatTune);
    co_await Seconds(1);

    Say(prologue.endDialogueText);
    SendDesignEvent("FUNNEL:000_END_PROLOGUE");
    const double end = Now().gameTime + longestEndDialogue;
    co_await Until([this, end] { return !dialogueOpen.IsRunning() || Now().gameTime >= end; });
    co_await EndTransitionSequence();
}

Routine PrologueManager::EndTransitionSequence() {
    ChangeMusic(comicMusic);
    const DefeatScreen defeat = CreateDefeatScreen();
    tween::To(defeat.defeatFullPanel, &Box::alpha, 1.0f, 2.5f);
    tween::Scale(defeat.defeatLogo.GetObject(), 1.08f, 7.5f).SetEase(Ease::Linear);
    screen->dialogue->DisappearFunelUI();
    co_await Seconds(2.5f);
    fadeSystem->FadeIn(2, AfterFade::DoNothing);
    co_await Seconds(2);
    tween::To(defeat.defeatRedPanel, &Box::alpha, 0.0f, 1);
    tween::To(defeat.defeatLogo, defeat.defeatLogo.color, theme::text, 1);
    co_await Seconds(2);
    tween::To(defeat.defeatFullPanel, &Box::alpha, 0.0f, 1);
    co_await Seconds(1);
    Audio().StopMusic(0.5f);  // the comic restarts this music with its first panel
    co_await Seconds(0.5f);
    PrologueFinished.Raise();
}

// --- The captain ---

Routine PrologueManager::Greet() {
    co_await Until([] { return !IsLoadingPictureSeen(); });
    Say(prologue.startDialogueText);
}

void PrologueManager::Say(const std::string& line) {
    screen->dialogue->SetText(line, ModularGrannyEnabler::GetSheppardSprite(), "CPT. SHEPPARD");
    screen->dialogue->AppearFunelUI();
    dialogueOpen.Stop();
    dialogueOpen = StartRoutine(CloseDialogueWhenTapped());
}

Routine PrologueManager::CloseDialogueWhenTapped() {
    co_await screen->dialogue->WaitForTap();
    screen->dialogue->DisappearFunelUI();
}
