#pragma once

#include "engine/sound/audio_clip.h"
#include "engine/sound/synthesiser.h"

// Plays the lines of a song.
class Instrument : public Asset {
public:
    std::vector<SoundLayer> layers;  // that make up each note
    float volume = 1;
    float pan = 0;   // -1 left to 1 right
    float echo = 0;  // how loud its echo is; echoes alternate between left and right, in time with the song
    float room = 0;  // how loud it rings on, as in a hall

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// The notes of one instrument for a part of a song, one for each step, separated by spaces: "A4" or
// "A3+C4+E4" begins, "." goes on, "-" is silent, "x" hits a drum and "o" hits it softly. A short line is
// repeated until the part ends.
struct SongLine {
    Instrument* instrument = nullptr;
    std::vector<std::string> notes;
    float volume = 1;

    void Fields(FieldList& fields);
};

struct SongPart {
    std::string name;
    int bars = 8;
    std::vector<SongLine> lines;

    void Fields(FieldList& fields);
};

// Music, or a fanfare if it does not repeat.
class Song : public AudioClip {
public:
    float beatsPerMinute = 120;
    int stepsPerBar = 16;
    float swing = 0;  // how late every second step comes, as a share of a step
    bool repeats = true;
    std::vector<SongPart> parts;
    std::vector<std::string> order;  // the names of the parts, as they are played

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
    float GetSeconds() const override;

protected:
    Recipe GetRecipe() const override;

private:
    const SongPart* FindPart(std::string_view name) const;
    float GetStepSeconds() const { return 60 / beatsPerMinute * 4 / static_cast<float>(stepsPerBar); }
};
