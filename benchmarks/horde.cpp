#include "bench.h"
#include "engine/content/content.h"
#include "engine/drawing/rasteriser.h"
#include "engine/frame.h"
#include "engine/interface/canvas.h"
#include "engine/objects/scenes.h"
#include "engine/random.h"
#include "engine/screen.h"
#include "onboarding/lessons/funel_manager.h"
#include "platform/services/haptics.h"
#include "records/characters/characters.h"
#include "records/specialops/survivors.h"
#include "running_game.h"
#include "specialops/decisions/decision_dealer.h"
#include "specialops/defense/horde_defense_manager.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_enemy_manager.h"
#include "specialops/special_ops_settings.h"
#include "specialops/survival/horde_survival_manager.h"
#include "specialops/survival/horde_survival_time_manager.h"
#include "stats/owned_effects_manager.h"

// Both modes of Special Ops at their fullest.

namespace {

constexpr float frameSeconds = 1 / 60.0f;
constexpr int framesToFight = 600;

void PlayFrames(int frames) {
    for (int i = 0; i < frames; ++i) StepFrame(frameSeconds);
}

void PlayAndDraw() {
    for (int i = 0; i < 10; ++i) PlayAndDrawFrame();
}

void Open(std::initializer_list<const char*> scenes) {
    UnloadEverything();
    SeedRandom(1);
    Create("Totals", nullptr, [](Object& object) { object.Add<OwnedEffectsManager>(); });
    for (const char* scene : scenes) LoadScene(scene);
    PlayFrames(2);
}

void OpenMainFight() {
    Open({"MainGameplay", "Landing", "BattlefieldGameplay"});
    SkipAllLessons();  // otherwise, the gate stays closed and no zombies come
    PlayFrames(framesToFight);
    PlayAndDraw();
}

// Surrounds a full squad with this many zombies. Both sides have too much life to die.
void FillField(int zombies, float reach) {
    HordeManager& run = GetRun();
    run.GetEnemies().StopHordeEnemies();
    run.GetEnemies().CollapseAll();
    run.lifeCurrent = run.lifeMax = Big(1e9);
    for (int i = 0; i < largestSquad; ++i) {
        CharacterUnitSO* hero = GetSpecialOps().modularCharactersAdditionalList[i];
        run.SpawnSquadCharacter({hero, 1, hero->portraitWeapon});
    }
    for (int i = 0; i < zombies; ++i)
        run.GetEnemies().SpawnTransformedEnemy(*GetSpecialOps().avatarList.front(), Scatter({}, reach));
    PlayFrames(framesToFight);
    PlayAndDraw();
}

void OpenHorde(int zombies) {
    Open({"HordeSurvival"});
    PlayFrames(70);
    GetSurvival().GetTimeManager().StopAllRoutines();
    GetSurvival().wavesCompleted = 1000000;  // zombies get more life with each wave
    FillField(zombies, 9);
}

void OpenDefense(int zombies) {
    Open({"HordeDefense"});
    PlayFrames(70);
    GetDefense().waves = 1000000;
    FillField(zombies, 15);
}

const Benchmark horde([] {
    SetScreenSize({1080, 1920});
    LoadContent("content");
    SetHapticsEnabled(false);  // otherwise, every bite would be logged as a vibration
    Compare({.name = "10 drawn frames with 100 zombies, against the main fight",
             .goal = Comparison::Goal::TimesTheCost,
             .wanted = 3,
             .ours = PlayAndDraw,
             .baseline = PlayAndDraw,
             .beforeOurs = [] { OpenHorde(100); },
             .beforeBaseline = OpenMainFight});
    Compare({.name = "10 drawn frames of a defense with 40 zombies, against the main fight",
             .goal = Comparison::Goal::TimesTheCost,
             .wanted = 3,
             .ours = PlayAndDraw,
             .baseline = PlayAndDraw,
             .beforeOurs = [] { OpenDefense(40); },
             .beforeBaseline = OpenMainFight});
    const auto rules = [] { PlayFrames(300); };
    Compare({.name = "the rules with 100 zombies, against 10",
             .goal = Comparison::Goal::TimesTheCost,
             .wanted = 12,
             .ours = rules,
             .baseline = rules,
             .beforeOurs = [] { OpenHorde(100); },
             .beforeBaseline = [] { OpenHorde(10); }});
    UnloadEverything();
});

}  // namespace
