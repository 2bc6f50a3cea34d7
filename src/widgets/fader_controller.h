#pragma once

#include <string>

#include "engine/content/content.h"
#include "engine/interface/canvas.h"
#include "engine/interface/image.h"
#include "engine/interface/label.h"

// A part of the cover that is switched on and off with it.
class FaderEffect : public Component {
public:
    virtual void ActivateEffect() = 0;
    virtual void DeactivateEffect() = 0;
};

// Covers the whole game while scenes change.
class FaderController : public Component {
public:
    Group* canvasGroup = nullptr;
    bool fading = false;
    std::vector<FaderEffect*> faderEffects;

    // `FadeIn` makes the cover opaque, `FadeOut` makes it transparent. If a fade is interrupted by another,
    // its `onFinish` still runs at that moment, as scene changes wait for it.
    void FadeIn(float fadeTime, std::function<void()> onFinish = {}, float delay = 0);
    void FadeOut(float fadeTime, std::function<void()> onFinish = {}, float delay = 0);
    void InmeadiateFadeIn();
    bool IsFading() const { return fading; }

    void ActivateFaderEffects();
    void DeactivateFaderEffects();

private:
    void StartFade(float from, float to, float fadeTime, float delay, std::function<void()> onFinish,
                   std::function<void()> onEnd);

    std::function<void()> unfinished;
    int fadeNumber = 0;
};

// Shows picture, text and tip after a short delay. Between two modes, the cover is gone by then: the loading
// screen below it has a picture of its own, and a glimpse of this one would look like a flicker.
class FaderPatience : public FaderEffect {
public:
    Group* details = nullptr;

    void ActivateEffect() override;
    void DeactivateEffect() override;
};

enum class FaderSkinEnum { SPACE, DRAGON, NORMAL };

struct FaderSkinToSprite {
    FaderSkinEnum faderSkin = FaderSkinEnum::NORMAL;
    std::string faderSprite;
};

// The picture on the cover.
class FaderSkin : public FaderEffect {
public:
    std::vector<FaderSkinToSprite> faderSkinToSprite;
    Image* faderImage = nullptr;
    FaderSkinEnum currentFaderSkin = FaderSkinEnum::NORMAL;

    void ActivateEffect() override;
    void DeactivateEffect() override {}
};

// "Loading", "Loading.", "Loading.." and round again.
class FaderText : public FaderEffect {
public:
    bool activated = false;
    Label* faderText = nullptr;
    float period = 0.4f;  // seconds from one dot to the next
    float counter = 0;
    int dotCounter = 0;
    int maxDots = 3;
    std::string originalText = "Loading";
    std::string dotFormat = ".";

    void ActivateEffect() override;
    void DeactivateEffect() override { activated = false; }
    void Update() override;
};

class FaderTipSO : public Asset {
public:
    std::string message;
    const std::string& Message() const { return message; }
    void Fields(FieldList& fields) override { fields("message", message); }
};

class FaderTipListSO : public Asset {
public:
    std::vector<FaderTipSO*> tips;
    const std::vector<FaderTipSO*>& Tips() const { return tips; }
    // After the last tip, starts again with the first. Returns null if the list is empty.
    FaderTipSO* GetTipByIndex(int index) const;
    void Fields(FieldList& fields) override { fields("tips", tips); }
};

// Shows the next tip on the cover at each change of scene.
class FaderTipSystem : public FaderEffect {
public:
    FaderTipListSO* tips = nullptr;
    Label* tipText = nullptr;

    void ShowTipRandom();
    void ShowTip(const FaderTipSO* tip);

    void ActivateEffect() override;
    void DeactivateEffect() override {}

private:
    int shownIndex = 0;
};

Object& CreateFader();
