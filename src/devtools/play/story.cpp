#include <algorithm>

#include "battle/spawn_manager.h"
#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "engine/objects/scenes.h"
#include "onboarding/story/chatter.h"
#include "onboarding/story/comic/comic_page.h"
#include "onboarding/story/gear_comic.h"
#include "onboarding/story/prologue/prologue_manager.h"
#include "platform/preferences.h"
#include "records/onboarding/lessons.h"
#include "startup/saving/persistency_manager.h"

namespace {

const RegisteredReadyShare story("the prologue and the comic", [] {
    if (IsSceneLoaded("Loading")) preferences::Delete(PersistencyManager::prologueDue);
    if (auto* prologue = Find<PrologueManager>()) {
        prologue->GetObject().SetActive(false);
        Singleton<SpawnManager>::get()->CleanTracks();
        prologue->PrologueFinished.Raise();
    }
    if (auto* page = Find<ComicPage>()) page->EndComic();
    FunelUnitInstance* comic = FindLessonRecord(FindAsset<FunelUnitSO>("Comic"));
    if (comic && IsSceneLoaded("MainGameplay")) comic->funelPassed = true;
    return !IsSceneLoaded("Prologue") && !Find<ComicPage>();
});

std::optional<Reading> ReadPanel() {
    const ComicPage* page = Find<ComicPage>();
    if (!page) return {};
    return page->GetCurrentComicIndex() + 1;
}

Reading CountBubbles() { return std::ranges::count_if(FindAll<SpeechBubble>(), &SpeechBubble::IsOpen); }

const RegisteredReading readings[] = {
    {"panel", "the panel of the comic that is playing, counted from 1", ReadPanel},
    {"bubbles", "how many speech bubbles are open", CountBubbles},
};

const RegisteredCommand gearComic("gearcomic", "plays the comic of the first summon", [](const Words&) {
    PersistencyManager::get()->StartRoutine(PlayGearComic());
    return "";
});

Routine FightPrologue() {
    for (int slot = 1; slot <= skillSlots; ++slot) {
        co_await FireSkillIfReady(slot);
        co_await Seconds(1);
    }
}

Routine ReadComic() {
    co_await Seconds(1);
    co_await PressIfThere("Comic/Skip");
}

const RegisteredHabit habits[] = {
    {"prologue", RegisteredHabit::reflex, [] { return IsSceneLoaded("Prologue"); }, FightPrologue},
    {"comic", RegisteredHabit::reflex, [] { return Find<ComicPage>() != nullptr; }, ReadComic},
};

}  // namespace
