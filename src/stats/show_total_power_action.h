#pragma once

#include "engine/objects/object.h"

class Frame;
class Group;
class Image;
class Label;
class ParticleImage;

// Shows the player's total power. A new figure jumps up for a moment, with what was gained or lost.
class ShowTotalPowerAction : public Component {
public:
    bool canShow = false;  // false while the scene opens: what changes then is no news

    void ShowTotalPowerSequence();

    void Wake() override;
    void Start() override;

private:
    Routine StartDisabledSequence();
    Routine ShowChange(float delay);

    Label* permanentTotalPowerText = nullptr;
    Group* permanentFigure = nullptr;
    Object* totalPowerCanvas = nullptr;  // what jumps up
    Group* totalPowerCanvasGroup = nullptr;
    Label* totalPowerText = nullptr;
    Label* totalPowerImproveText = nullptr;
    Image* arrow = nullptr;
    ParticleImage* glowParticles = nullptr;
    Frame* glowImage = nullptr;
    RoutineHandle showing;
};
