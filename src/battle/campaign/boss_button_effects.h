#pragma once

#include "engine/objects/object.h"

class Image;

// Red rings that spread from the button that retries a lost boss.
class BossButtonEffects : public Component {
public:
    Ref<Image> redCircle, redCircle2, whiteBlur;
    float originalRedScale = 0.1f;

    void Start() override;
    void StartEffects();
    void StopEffects();

private:
    Routine Pulse();
    void SpreadRing(Image& ring);

    RoutineHandle pulse;
};
