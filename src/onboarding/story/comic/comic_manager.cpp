#include "onboarding/story/comic/comic_manager.h"

#include "engine/interface/screens.h"
#include "engine/objects/tween.h"
#include "onboarding/story/comic/comic_page.h"
#include "onboarding/story/comic/intro_vignettes.h"
#include "platform/services/analytics.h"
#include "records/onboarding/lessons.h"
#include "records/startup/game_scenes.h"
#include "startup/saving/persistency_manager.h"
#include "widgets/audio_manager.h"
#include "widgets/canvas_order.h"
#include "widgets/sounds.h"

namespace {

constexpr float delayTime = 0.8f, fadeSeconds = 0.7f;

const NamedAsset<FunelUnitSO> comicFunel("Comic");
const NamedAsset<GameSceneSO> gameplayScene("MainGameplay");
const NamedAsset<GameSceneEventSO> loadScene("loadScene");
const Sound music("music_comic");

}  // namespace

void BuildIntroComic() {
    Create("Sound", nullptr, BuildAudioManager);
    CreateCanvas("Comic", canvas_order::mainScreen, [](Object& canvas) {
        canvas.Add<ComicManager>().page =
            AddBox(canvas, Fill(), "Page").GetObject().Add<ComicPage>(LayOutIntroComic);
    });
}

void ComicManager::Start() {
    page->OnComicEnded.Add(*this, [this] { StartRoutine(Leave()); });
    StartRoutine(InitializeComic());
}

Routine ComicManager::InitializeComic() {
    co_await Seconds(delayTime);
    SendDesignEvent("FUNNEL:001_FIRST_COMIC");
    ChangeMusic(music);
    if (!page->HasEnded()) page->ShowComic();
}

// No mode is running during the comic, so the main mode starts as it does when the game is opened.
Routine ComicManager::Leave() {
    // Fades in a dark cover: if the page itself faded out, its pieces would show through each other.
    Image& dark = AddImage(*this, Fill(), "", theme::curtain.WithAlpha(0));
    tween::To(dark, dark.color, theme::curtain.WithAlpha(1), fadeSeconds);
    if (auto* audio = Singleton<AudioManager>::get()) audio->StopMusic(fadeSeconds);
    co_await Seconds(fadeSeconds);
    SetComicFunelViewed();
    loadScene->RaiseEvent(gameplayScene);
}

void ComicManager::SetComicFunelViewed() {
    FindLessonRecord(comicFunel)->funelPassed = true;
    if (auto* saves = PersistencyManager::get()) saves->allowSave = true;
    ForceSaveAll();
}
