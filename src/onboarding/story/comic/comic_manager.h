#pragma once

#include "engine/objects/object.h"

class ComicPage;

// The scene of the opening comic: plays it once, records that it was seen, and starts the main mode.
class ComicManager : public Component {
public:
    Ref<ComicPage> page;

    void Start() override;

    static void SetComicFunelViewed();

private:
    Routine InitializeComic();
    Routine Leave();
};

void BuildIntroComic();
