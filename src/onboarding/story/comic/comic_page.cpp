#include "onboarding/story/comic/comic_page.h"

#include <utility>

#include "engine/objects/tween.h"
#include "widgets/pieces.h"

namespace {

constexpr Color pageColor = Color::Hex(0x2A2350), unreadDot = Color::Hex(0x463E78);
constexpr Vec2 sheetSize = {1080, 1800};
constexpr float footHeight = 120, dotSize = 30, dotStep = 46;

}  // namespace

void ComicPage::Wake() {
    canvasComic = &GetObject().Add<Group>();
    AddPlain(*this, Fill(), pageColor);
    Box& sheet = AddBox(*this, {Middle(sheetSize.x), Middle(sheetSize.y, -footHeight / 2)}, "Sheet");
    comicVignettesList = layOut(sheet.GetObject());
    for (int i = 0; i < std::ssize(comicVignettesList); ++i) {
        comicVignettesList[i]->OnVignetteFinished.Add(*this, [this, i] {
            if (i == currentComicIndex) NextVignette();
        });
    }
    BuildFoot();
}

void ComicPage::BuildFoot() {
    Box& foot = AddBox(*this, {Middle(sheetSize.x), Middle(footHeight, sheetSize.y / 2)}, "Foot");
    for (int i = 0; i < std::ssize(comicVignettesList); ++i) {
        dots.push_back(
            &AddFrame(foot, {Left(44 + i * dotStep, dotSize), Top(37, dotSize)}, frames::disc, unreadDot));
    }
    skipButton = &AddActionButton(foot, "Skip", {Right(theme::rim, 290), Top(0, 104)}, theme::action, "Skip",
                                  "icons/fast");
    skipButton->OnClick.Add(*this, &ComicPage::SkipCurrentVignette);
}

void ComicPage::ShowComic() {
    if (!std::exchange(hasBegun, true)) PlayCurrentVignette();
}

void ComicPage::SkipCurrentVignette() {
    if (comicEnded) return;
    if (!hasBegun) return ShowComic();
    comicVignettesList[currentComicIndex]->ShowInstantVignette();
    NextVignette();
}

void ComicPage::NextVignette() {
    if (comicEnded) return;
    if (++currentComicIndex < std::ssize(comicVignettesList)) return PlayCurrentVignette();
    EndComic();
}

void ComicPage::PlayCurrentVignette() {
    Frame& dot = *dots[currentComicIndex];
    dot.color = theme::number;
    tween::PunchScale(dot.GetObject(), {0.5f, 0.5f}, 0.3f, 2, 0);
    comicVignettesList[currentComicIndex]->AnimateVignette();
}

void ComicPage::EndComic() {
    if (std::exchange(comicEnded, true)) return;
    canvasComic->interactable = false;
    OnComicEnded.Raise();
}
