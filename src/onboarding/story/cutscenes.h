#pragma once

#include <vector>

#include "engine/content/asset.h"
#include "engine/interface/canvas.h"
#include "engine/objects/event.h"

class CutsceneSO : public Asset {};

// Shows the canvas of its object over the whole screen, for two frames.
class CutsceneController : public Component {
public:
    const CutsceneSO* cutsceneSO = nullptr;
    Event<> OnCutsceneEnd;

    void StartCutscene();
    void EndCutscene();

    void Wake() override;

private:
    Routine Play();
    void Show(float alpha);

    Group* cutsceneCanvasGroup = nullptr;
};

// Starts the overlay that belongs to a cutscene, and tells when any has ended.
class CutsceneManager : public Component {
public:
    std::vector<Ref<CutsceneController>> cutsceneControllersList;
    Event<> OnCutsceneRequestEnd;

    // Does nothing where no overlay plays this one.
    void RequestCutscene(const CutsceneSO* cutscene);

    void Start() override;
};
