#pragma once

#include <vector>

#include "onboarding/story/comic/comic_vignette.h"

// A page that plays its panels one after the other, with a dot for each and a button that skips one.
class ComicPage : public Component {
public:
    // `layOut` puts the panels on a sheet of 1080 by 1800, and returns them in reading order.
    using Layout = std::vector<ComicVignette*> (*)(Object& sheet);
    explicit ComicPage(Layout layOut) : layOut(layOut) {}

    Group* canvasComic = nullptr;  // the whole page
    Event<> OnComicEnded;

    void ShowComic();
    // The skipped panel's timeline may go on, but no longer starts the next panel.
    void SkipCurrentVignette();
    void EndComic();

    int GetCurrentComicIndex() const { return currentComicIndex; }
    bool HasEnded() const { return comicEnded; }

    void Wake() override;

private:
    void BuildFoot();
    void NextVignette();
    void PlayCurrentVignette();

    Layout layOut;
    std::vector<ComicVignette*> comicVignettesList;
    std::vector<Frame*> dots;
    Button* skipButton = nullptr;
    int currentComicIndex = 0;
    bool hasBegun = false, comicEnded = false;
};
