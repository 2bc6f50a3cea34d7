#pragma once

#include "engine/interface/canvas.h"

// Shows who published and who made the game, then lets the loading begin.
class CompanyLogosSequenceAction : public Component {
public:
    Object* loadingText = nullptr;  // hidden while the logos cover it
    bool logosFinished = false;

    void Wake() override;

private:
    Routine ShowLogin();

    Group* whiteCanvas = nullptr;
    Group* logoPLENTH = nullptr;  // the publisher's
    Group* logoTARSEL = nullptr;  // the maker's
};
