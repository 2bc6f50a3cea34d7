#pragma once

#include "engine/sound/audio_clip.h"
#include "engine/sound/synthesiser.h"

// A short sound, or a loop that lasts as long as needed, such as an engine.
class SoundEffect : public AudioClip {
public:
    std::vector<SoundLayer> layers;
    float loopSeconds = 0;  // 0 for a sound that is played once

    void Fields(FieldList& fields) override;
    float GetSeconds() const override;

protected:
    Recipe GetRecipe() const override;
};
