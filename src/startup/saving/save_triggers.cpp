#include "startup/saving/save_triggers.h"

#include "startup/saving/persistency_manager.h"
#include "widgets/black_courtain_manager.h"

void AllowSaveAction::Wake() {
    StartRoutine(AllowSaveSequence());
    if (auto* curtain = Singleton<BlackCourtainManager>::get()) curtain->HideBackground();
}

Routine AllowSaveAction::AllowSaveSequence() {
    do co_await Frames(1);
    while (!PersistencyManager::get());
    PersistencyManager::get()->allowSave = allowData;
}

void LoadOnStart::Wake() {
    if (auto* saves = PersistencyManager::get()) saves->LoadAll();
}

void SaveAllEveryXSecondsAction::Start() { StartRoutine(SaveAllSequence()); }

Routine SaveAllEveryXSecondsAction::SaveAllSequence() {
    for (;;) {
        co_await Seconds(secondsToSaveAll);
        if (auto* saves = PersistencyManager::get()) saves->SaveAll();
    }
}

void SaveOnLostFocus::Focused(bool focused) {
    if (!focused) ForceSaveAll();
}
