#include "onboarding/story/comic/comic_vignette.h"

#include "engine/objects/tween.h"
#include "records/characters/alternative_cast.h"
#include "records/characters/characters.h"
#include "widgets/sounds.h"

namespace {

constexpr Color paper = Color::Hex(0xFFF6E0), unread = Color::Hex(0x1C1838), unreadRim = Color::Hex(0x463E78);
constexpr float paperRim = 6, inkRim = 12;

const NamedAsset<CharacterUnitSO> firstHero("rook");
const Sound turnSound("card_deal");

}  // namespace

void ComicVignette::Wake() {
    Frame& rim = AddFrame(*this, Fill(), frames::flat, unreadRim, 0.3f);
    rim.receivesTouches = false;
    AddImage(*this, Fill(paperRim), "", theme::ink);
    Box& window = AddBox(*this, Fill(inkRim), "Window");
    window.clips = true;
    picture = &AddBox(window, Fill(), "Picture").GetObject();
    Build(*picture);
    picture->Get<Box>()->shown = false;
    vignette = &AddImage(window, Fill(), "", unread);
}

void ComicVignette::AnimateVignette() {
    picture->Get<Box>()->shown = true;
    Frame& rim = *GetObject().GetInChildren<Frame>();
    tween::To(rim, rim.color, paper, 0.3f);
    tween::PunchScale(GetObject(), {0.035f, 0.035f}, 0.4f, 2, 0);
    PlayOneShotLow(turnSound);
    StartRoutine(Animate());
}

Routine ComicVignette::Animate() {
    co_await PlayTimeline();
    OnVignetteFinished.Raise();
}

void ComicVignette::ShowVignette() {
    tween::To(*vignette, vignette->color, unread.WithAlpha(0), 1).SetEase(Ease::OutCubic);
}

void ComicVignette::Jolt(float strength) {
    tween::ShakePosition(GetObject(), 0.3f, {strength, strength}, 20);
}

// --- Without a timeline ---

Routine Vignette_RudoreStatic::PlayTimeline() {
    CreateTogether([this] { draw(*GetObject().FindChild("Picture")); });
    co_await Seconds(0.3f);
    tween::To(*vignette, vignette->color, unread.WithAlpha(0), 0.3f);
    co_await Seconds(delayFinish);
}

void Vignette_RudoreStatic::ShowInstantVignette() {
    StopAllRoutines();
    tween::Kill(*vignette);
    vignette->color = unread.WithAlpha(0);
}

const CharacterUnitSO& GetStoryHero() {
    return ModularGrannyEnabler::GetGrannyStatus() ? *ModularGrannyEnabler::GetGrannyCharacterUnit()
                                                   : *firstHero;
}
