// Pages and keys that act on the running game. Keys also work while the window is closed.

#include <utility>

#include "devtools/pages/builder_scenes.h"
#include "devtools/pages/dev_page.h"
#include "engine/content/named_asset.h"
#include "engine/interface/text_input.h"
#include "engine/keys.h"
#include "engine/objects/scenes.h"
#include "framework/game_speed.h"
#include "platform/preferences.h"
#include "records/startup/game_scenes.h"
#include "specialops/survival/horde_survival_manager.h"
#include "startup/scenes/game_modes.h"
#include "widgets/simple_panel.h"
#include "widgets/small_components.h"

namespace {

constexpr float acceleratedSpeed = 3;
constexpr char accelerateKey[] = "T", restartKey[] = "Space", saveKey[] = "S";
constexpr char endSurvivalKey[] = "O";

const NamedAsset<GameScenesListSO> _targetScenes("developer_scenes");
const NamedAsset<GameModeSO> mainMode("MainMode");

// The keys do nothing while somebody types, or while a builder is open, which has its own keys.
bool AreKeysFree() { return !GetFocusedInput() && !IsAnyBuilderOpen(); }
bool WasCommandGiven(const char* key) { return WasKeyPressed(key) && AreKeysFree(); }

// Switches to the main mode first, because the scene also loads all scenes of the current mode.
void StartOverIn(const std::string& scene) {
    if (IsChangingGameMode()) return;
    if (auto* modes = Singleton<GlobalGameModeManager>::get()) modes->currentGameModeSO = mainMode;
    LoadSceneAlone(scene);
}

class AccelerateWhenPressKey : public DevPage {
public:
    AccelerateWhenPressKey() : DevPage("Accelerate time") {}

    void DrawTool(DevToolLayout& layout) override {
        const bool wasOn = accelerate;
        accelerate = layout.CheckBox("Accelerate:", accelerate);
        if (wasOn && !accelerate) NormalTime();
    }
    void Update() override {
        const bool wasHeld = std::exchange(isHeld, IsKeyHeld(accelerateKey) && AreKeysFree());
        if (accelerate || isHeld) AccelerrateTime();
        if (wasHeld && !isHeld) NormalTime();
    }

private:
    static void AccelerrateTime() { SetSpeed(acceleratedSpeed); }
    static void NormalTime() { SetSpeed(1); }
    static void SetSpeed(float speed) {
        if (auto* time = Singleton<TarselTimeScaleManager>::get()) time->SetTarselTimeScale(speed);
    }

    bool accelerate = false;
    bool isHeld = false;
};

class RestartWhenPressKey : public DevPage {
public:
    RestartWhenPressKey() : DevPage("Restart scene") {}

    void DrawTool(DevToolLayout& layout) override {
        layout.Label("Restart Scene");
        if (layout.Button("Restart")) RestartScene();
    }
    void Update() override {
        if (WasCommandGiven(restartKey)) RestartScene();
    }

private:
    static void RestartScene() {
        const Scene* scene = GetActiveScene();
        if (scene && !IsChangingGameMode()) LoadSceneAlone(scene->name);
    }
};

class TarselTimeStopperDevTool : public DevPage {
public:
    TarselTimeStopperDevTool() : DevPage("Stop or Resume Game Motion") {}

    void DrawTool(DevToolLayout& layout) override {
        auto* stopper = Singleton<TarselTimeStopper>::get();
        if (!stopper) return;
        layout.Label("Click the buttons below to affect \nthe gameplay motion.");
        if (layout.Button("Stop Game Motion")) stopper->StopGameMotion();
        if (layout.Button("Resume Game Motion")) stopper->ResumeGameMotion();
    }
};

class EnableDebugsAction : public DevPage {
public:
    EnableDebugsAction() : DevPage("Debug Logs") {}

    void DrawTool(DevToolLayout& layout) override {
        DebugManager& debug = *GetObject().Get<DebugManager>();
        debug.isAnalyticsDebugOn = layout.CheckBox("Debug Analytics:", debug.isAnalyticsDebugOn);
        debug.isServerDebugOn = layout.CheckBox("Debug Server Codes:", debug.isServerDebugOn);
        debug.isGameModeDebugOn = layout.CheckBox("Debug Game Modes:", debug.isGameModeDebugOn);
    }
};

class GoToModularCharacterEditor : public DevPage {
public:
    GoToModularCharacterEditor() : DevPage("Go To Modular Character Editor") {}

    void DrawTool(DevToolLayout& layout) override {
        if (layout.Button("Modular Character Editor")) LoadScene(modularCharacterScene);
        if (layout.Button("Modular Zombie Editor")) LoadScene(modularZombieScene);
    }
};

// The main mode needs a player, so this page and the next one stay empty until there is one.
class GoToSceneDevKey : public PlayerPage {
public:
    GoToSceneDevKey() : PlayerPage("Load TArget  Scenes") {}

private:
    void Draw(DevToolLayout& layout, PlayerGameplayDataInstance&) override {
        for (const GameSceneSO* scene : _targetScenes->GetItems()) {
            if (layout.Button("Go to " + scene->ID)) StartOverIn(scene->GetSceneName());
        }
    }
};

class PlayGameplayDevAction : public PlayerPage {
public:
    PlayGameplayDevAction() : PlayerPage("PLAY GAMEPLAY") {}

private:
    void Draw(DevToolLayout& layout, PlayerGameplayDataInstance&) override {
        if (layout.Button("Reset preferences and play")) {
            preferences::DeleteAll();
            StartOverIn("Loading");
        }
        if (layout.Button("Play")) StartOverIn("Loading");
        if (layout.Button("Load all scenes")) ChangeGameModeToDefault();
    }
};

class SaveOrLoadOnKey : public Component {
public:
    void Update() override {
        if (WasCommandGiven(saveKey)) SaveAll();
    }
};

class CheatKeys : public Component {
public:
    void Update() override {
        if (!WasCommandGiven(endSurvivalKey)) return;
        if (auto* survival = Singleton<HordeSurvivalManager>::get()) survival->OnFinalBossKill();
    }
};

const DevComponents<DebugManager, AccelerateWhenPressKey, RestartWhenPressKey, TarselTimeStopperDevTool,
                    EnableDebugsAction, GoToModularCharacterEditor, GoToSceneDevKey, PlayGameplayDevAction,
                    SaveOrLoadOnKey, CheatKeys>
    pages;

}  // namespace
