#include "engine/sound/song.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <optional>

#include "engine/content/content.h"
#include "platform/sound_output.h"

const AssetClasses<Instrument, Song> songClasses;

namespace {

constexpr float fanfareTail = 1.5f;                    // seconds for which a fanfare rings on after its end
constexpr std::size_t ringingFrames = 4 * sampleRate;  // after which echo and room are silent
constexpr float softHit = 0.5f;                        // volume, as a share of a full hit
constexpr int echoSteps = 3;                           // steps between two echoes
constexpr float echoFeedback = 0.38f;                  // how much of each echo is in the next
constexpr float echoDullness = 0.45f;                  // each echo loses some of its brightness
constexpr float roomFeedback = 0.8f;                   // how much of the sound a wall returns
constexpr float roomDullness = 0.35f;
constexpr std::array roomWalls = {1557, 1617, 1491, 1422, 1277, 1356};  // samples from wall to wall

// Returns the pitch of a note like "F#4" in Hz, or nothing if the text is not a note.
std::optional<float> ReadPitch(std::string_view note) {
    constexpr std::string_view letters = "C D EF G A B";
    if (note.size() < 2) return {};
    const std::size_t letter = letters.find(note[0]);
    if (letter == std::string_view::npos || note[0] == ' ') return {};
    int key = static_cast<int>(letter);
    if (note[1] == '#') ++key;
    if (note[1] == 'b') --key;
    const char octave = note.back();
    if (octave < '0' || octave > '8' || note.size() > 3 ||
        (note.size() == 3) != (note[1] == '#' || note[1] == 'b')) {
        return {};
    }
    constexpr int keyOfA4 = 4 * 12 + 9;
    return 440 * std::exp2(static_cast<float>((octave - '0') * 12 + key - keyOfA4) / 12);
}

std::vector<std::string_view> Split(std::string_view text, char at) {
    std::vector<std::string_view> pieces;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(at), text.size());
        if (end > 0) pieces.push_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return pieces;
}

struct Note {
    float start, length;  // seconds
    float pitch;          // Hz; 0 for a drum, which has its own
    float volume;
};

struct Sign {
    enum class Kind { Begins, GoesOn, Silent, Unknown } kind = Kind::Unknown;
    std::vector<float> pitches;
    float volume = 1;
};

Sign ReadSign(std::string_view text) {
    if (text == ".") return {Sign::Kind::GoesOn};
    if (text == "-") return {Sign::Kind::Silent};
    if (text == "x") return {Sign::Kind::Begins, {0}};
    if (text == "o") return {Sign::Kind::Begins, {0}, softHit};
    Sign sign = {Sign::Kind::Begins};
    for (const std::string_view note : Split(text, '+')) {
        const std::optional<float> pitch = ReadPitch(note);
        if (!pitch) return {};
        sign.pitches.push_back(*pitch);
    }
    return sign;
}

std::vector<std::string_view> ReadSteps(const SongLine& line) {
    std::vector<std::string_view> steps;
    for (const std::string& text : line.notes) {
        const std::vector<std::string_view> more = Split(text, ' ');
        steps.insert(steps.end(), more.begin(), more.end());
    }
    return steps;
}

// Appends the notes of `line` from `firstStep` on, repeated until they fill `steps`.
void AppendNotes(const SongLine& line, int firstStep, int steps, float stepSeconds, float swing,
                 std::vector<Note>& notes) {
    const std::vector<std::string_view> signs = ReadSteps(line);
    if (signs.empty()) return;
    std::size_t sounding = 0;  // how many of the last notes are still sounding
    for (int i = 0; i < steps; ++i) {
        const Sign sign = ReadSign(signs[i % signs.size()]);
        if (sign.kind == Sign::Kind::GoesOn) {
            for (std::size_t n = 1; n <= sounding; ++n) notes[notes.size() - n].length += stepSeconds;
            continue;
        }
        const float late = i % 2 == 1 ? swing : 0;
        const float start = (static_cast<float>(firstStep + i) + late) * stepSeconds;
        for (const float pitch : sign.pitches) {
            notes.push_back({start, stepSeconds, pitch, sign.volume * line.volume});
        }
        sounding = sign.pitches.size();
    }
}

// Echo and room are calculated over two rounds of the song, of which only the second is heard. Returns the
// frame at which to begin. For a loop, that is near the end of the first round, so that the song's end rings
// on at its beginning.
std::size_t FirstHeardFrame(const SoundBuffer& input, SoundBuffer::Ends ends) {
    const std::size_t frames = input.CountFrames();
    return ends == SoundBuffer::Ends::Cut ? frames : frames - std::min(frames, ringingFrames);
}

// Adds echoes that wander from side to side.
void AddEcho(SoundBuffer& song, const SoundBuffer& input, float seconds, SoundBuffer::Ends ends) {
    const auto delay = static_cast<std::size_t>(seconds * sampleRate);
    std::array<std::vector<float>, 2> lines = {std::vector<float>(delay), std::vector<float>(delay)};
    std::array<float, 2> dull = {};
    const std::size_t frames = input.CountFrames();
    for (std::size_t i = FirstHeardFrame(input, ends); i < frames * 2; ++i) {
        const std::size_t frame = i < frames ? i : i - frames, slot = i % delay;
        const std::array heard = {lines[0][slot], lines[1][slot]};
        for (std::size_t side = 0; side < 2; ++side) {
            dull[side] += (1 - echoDullness) * (heard[1 - side] - dull[side]);
            lines[side][slot] = dull[side] * echoFeedback + (side == 0 ? input.samples[frame * 2] : 0);
            if (i >= frames) song.samples[frame * 2 + side] += heard[side];
        }
    }
}

// Adds the sound of a hall, whose walls return the sound at different times.
void AddRoom(SoundBuffer& song, const SoundBuffer& input, SoundBuffer::Ends ends) {
    const std::size_t frames = input.CountFrames();
    for (std::size_t wall = 0; wall < roomWalls.size(); ++wall) {
        const std::size_t side = wall % 2;
        std::vector<float> line(roomWalls[wall]);
        float dull = 0;
        std::size_t slot = 0;
        for (std::size_t i = FirstHeardFrame(input, ends); i < frames * 2; ++i) {
            const std::size_t frame = i < frames ? i : i - frames;
            const float heard = line[slot];
            dull += (1 - roomDullness) * (heard - dull);
            line[slot] = dull * roomFeedback + input.samples[frame * 2 + side];
            if (++slot == line.size()) slot = 0;
            if (i >= frames) song.samples[frame * 2 + side] += heard / (roomWalls.size() / 2);
        }
    }
}

// Everything that one instrument does in a song. It has copies of all values, because another thread makes
// the song.
struct Player {
    std::vector<SoundLayer> layers;
    std::array<float, 2> volume;  // left, right
    float echo, room;
    std::vector<Note> notes;
};

// Adds the notes of one instrument to the song, and to the input of the echo and the room, as loud as the
// instrument's settings say.
void Perform(const Player& player, SoundBuffer& song, SoundBuffer& echo, SoundBuffer& room,
             SoundBuffer::Ends ends) {
    // Finished notes by pitch and length, because songs repeat many of them.
    std::map<std::pair<float, float>, SoundBuffer> known;
    for (const Note& note : player.notes) {
        auto found = known.find({note.pitch, note.length});
        if (found == known.end()) {
            SoundBuffer sound = PlayNote(player.layers, note.pitch, note.length);
            for (std::size_t i = 0; i < sound.samples.size(); ++i) sound.samples[i] *= player.volume[i % 2];
            found = known.emplace(std::pair(note.pitch, note.length), std::move(sound)).first;
        }
        const SoundBuffer& sound = found->second;
        song.Add(sound, note.start, note.volume, ends);
        if (player.echo > 0) echo.Add(sound, note.start, note.volume * player.echo, ends);
        if (player.room > 0) room.Add(sound, note.start, note.volume * player.room, ends);
    }
}

}  // namespace

void Instrument::Fields(FieldList& fields) {
    fields("volume", volume);
    fields("pan", pan);
    fields("echo", echo);
    fields("room", room);
    fields("layers", layers);
}

void Instrument::Check(const ContentComplaint& complain) const {
    if (layers.empty()) complain("layers is empty");
}

void SongLine::Fields(FieldList& fields) {
    fields("instrument", instrument);
    fields("volume", volume);
    fields("notes", notes);
}

void SongPart::Fields(FieldList& fields) {
    fields("name", name);
    fields("bars", bars);
    fields("lines", lines);
}

void Song::Fields(FieldList& fields) {
    AudioClip::Fields(fields);
    fields("beatsPerMinute", beatsPerMinute);
    fields("stepsPerBar", stepsPerBar);
    fields("swing", swing);
    fields("repeats", repeats);
    fields("order", order);
    fields("parts", parts);
}

void Song::Check(const ContentComplaint& complain) const {
    if (beatsPerMinute <= 0 || stepsPerBar <= 0) {
        complain("beatsPerMinute and stepsPerBar must be above 0");
        return;
    }
    AudioClip::Check(complain);
    for (const std::string& name : order) {
        if (!FindPart(name)) complain(fmt::format("order names no part: \"{}\"", name));
    }
    for (const SongPart& part : parts) {
        for (const SongLine& line : part.lines) {
            const std::vector<std::string_view> steps = ReadSteps(line);
            const std::string place =
                fmt::format("part \"{}\", {}", part.name, line.instrument ? line.instrument->ID : "nobody");
            if (steps.empty() || part.bars * stepsPerBar % steps.size() != 0) {
                complain(fmt::format("{}: {} steps do not fill {} bars", place, steps.size(), part.bars));
            }
            for (const std::string_view step : steps) {
                if (ReadSign(step).kind == Sign::Kind::Unknown)
                    complain(fmt::format("{}: no note \"{}\"", place, step));
            }
        }
    }
}

const SongPart* Song::FindPart(std::string_view name) const {
    const auto found = std::ranges::find(parts, name, &SongPart::name);
    return found == parts.end() ? nullptr : &*found;
}

float Song::GetSeconds() const {
    int bars = 0;
    for (const std::string& name : order) {
        if (const SongPart* part = FindPart(name)) bars += part->bars;
    }
    return static_cast<float>(bars * stepsPerBar) * GetStepSeconds() + (repeats ? 0 : fanfareTail);
}

AudioClip::Recipe Song::GetRecipe() const {
    std::vector<const Instrument*> instruments;
    std::vector<Player> players;
    int firstStep = 0;
    for (const std::string& name : order) {
        const SongPart* part = FindPart(name);
        if (!part) continue;
        const int steps = part->bars * stepsPerBar;
        for (const SongLine& line : part->lines) {
            if (!line.instrument) continue;
            const Instrument& instrument = *line.instrument;
            const auto known = std::ranges::find(instruments, &instrument);
            const std::size_t index = known - instruments.begin();
            if (known == instruments.end()) {
                instruments.push_back(&instrument);
                const float left = std::min(1.0f, 1 - instrument.pan),
                            right = std::min(1.0f, 1 + instrument.pan);
                players.push_back({instrument.layers,
                                   {instrument.volume * left, instrument.volume * right},
                                   instrument.echo,
                                   instrument.room});
            }
            AppendNotes(line, firstStep, steps, GetStepSeconds(), swing, players[index].notes);
        }
        firstStep += steps;
    }
    return [players = std::move(players), seconds = GetSeconds(), echoSeconds = GetStepSeconds() * echoSteps,
            ends = repeats ? SoundBuffer::Ends::Wrap : SoundBuffer::Ends::Cut] {
        SoundBuffer song(seconds), echo(seconds), room(seconds);
        for (const Player& player : players) Perform(player, song, echo, room, ends);
        AddEcho(song, echo, echoSeconds, ends);
        AddRoom(song, room, ends);
        return std::move(song.samples);
    };
}
