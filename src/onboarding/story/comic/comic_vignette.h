#pragma once

#include "engine/interface/build.h"
#include "engine/objects/event.h"

class CharacterUnitSO;

// One panel of a comic. Each kind draws its picture and has a timeline of its own.
class ComicVignette : public Component {
public:
    Event<> OnVignetteFinished;

    // Plays the timeline, and raises `OnVignetteFinished` at its end.
    void AnimateVignette();
    // Skips to the final picture. Panels with a timeline ignore this, and play on.
    virtual void ShowInstantVignette() {}

    void Wake() override;

protected:
    virtual void Build(Object& picture) = 0;
    virtual Routine PlayTimeline() = 0;

    // Fades the cover away.
    void ShowVignette();
    // Shakes the whole panel.
    void Jolt(float strength);

    Image* vignette = nullptr;  // the cover

private:
    Routine Animate();

    Object* picture = nullptr;
};

// A panel without a timeline, which is simply uncovered. Its picture may still move by itself.
class Vignette_RudoreStatic : public ComicVignette {
public:
    // `draw` is called when it is the panel's turn.
    explicit Vignette_RudoreStatic(void (*draw)(Object& picture)) : draw(draw) {}

    float delayFinish = 1;

    void ShowInstantVignette() override;

private:
    void Build(Object&) override {}
    Routine PlayTimeline() override;

    void (*draw)(Object& picture);
};

template <class Kind, class... Arguments>
Kind& AddVignette(Parent page, const Place& place, Arguments... arguments) {
    return AddBox(page, place, "Vignette").GetObject().Add<Kind>(arguments...);
}

// Returns the hero of the stories: the first hero, or the grandmother in the alternative cast.
const CharacterUnitSO& GetStoryHero();
