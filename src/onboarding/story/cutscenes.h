#pragma once

#include <vector>

#include "engine/content/asset.h"
#include "engine/interface/canvas.h"
#include "engine/objects/event.h"

class CutsceneSO : public Asset {};

// Shows the canvas of its object for two frames.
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

// Starts the overlay that belongs to a cutscene, and raises an event when any of them has ended.
class CutsceneManager : public Component {
public:
    std::vector<Ref<CutsceneController>> cutsceneControllersList;
    Event<> OnCutsceneRequestEnd;

    // Does nothing if no overlay belongs to this cutscene.
    void RequestCutscene(const CutsceneSO* cutscene);

    void Start() override;
};
