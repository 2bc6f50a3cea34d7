#include "onboarding/story/cutscenes.h"

#include "engine/content/content.h"

const AssetClasses<CutsceneSO> cutsceneClasses;

void CutsceneController::Wake() {
    cutsceneCanvasGroup = &GetObject().Add<Group>();
    Show(0);
}

void CutsceneController::StartCutscene() {
    Show(1);
    StartRoutine(Play());
}

Routine CutsceneController::Play() {
    co_await Frames(2);
    EndCutscene();
}

void CutsceneController::EndCutscene() {
    OnCutsceneEnd.Raise();
    Show(0);
}

void CutsceneController::Show(float alpha) {
    GetObject().Get<Canvas>()->SetEnabled(alpha > 0);
    cutsceneCanvasGroup->alpha = alpha;
}

void CutsceneManager::Start() {
    for (const auto& controller : cutsceneControllersList) {
        controller->OnCutsceneEnd.Add(*this, [this] { OnCutsceneRequestEnd.Raise(); });
    }
}

void CutsceneManager::RequestCutscene(const CutsceneSO* cutscene) {
    for (const auto& controller : cutsceneControllersList) {
        if (controller->cutsceneSO == cutscene) return controller->StartCutscene();
    }
}
