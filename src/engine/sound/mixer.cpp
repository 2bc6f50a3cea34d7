#include "engine/sound/mixer.h"

#include <algorithm>
#include <cmath>
#include <memory>

#include "engine/content/content.h"
#include "engine/sound/song.h"
#include "engine/sound/sound_effect.h"
#include "platform/sound_output.h"

namespace {

constexpr std::size_t maxVoices = 32;
constexpr int maxVoicesOfOneClip = 4;   // loud enough for a minigun in a crowd
constexpr float sameClipPause = 0.03f;  // seconds; of two equal sounds closer than this, only one is played
// Seconds; equal sounds at least this far apart have their full volume.
constexpr float unhurriedPause = 0.25f;
constexpr float softestInRow = 0.35f;     // share of the volume
constexpr int longestClimb = 24;          // repeats after which the pitch stops rising
constexpr float volumeStep = 1.0f / 256;  // per frame of sound, so full volume takes 6 ms
constexpr float wholeVolume = 1.35f;      // as loud as other apps on a phone
// Shares of full scale: everything above the first is made softer, and nothing gets louder than the second.
// That leaves some room, because between two samples the loudspeakers go higher still.
constexpr float loudnessAtWhichItYields = 0.62f, loudestPeak = 0.87f;

std::unique_ptr<Mixer> activeMixer;

// Leaves quiet samples alone, and makes loud ones softer, so that they stay below the loudest peak.
float Press(float sample) {
    const float size = std::abs(sample);
    if (size <= loudnessAtWhichItYields) return sample;
    constexpr float room = loudestPeak - loudnessAtWhichItYields;
    const float over = (size - loudnessAtWhichItYields) / room;
    return std::copysign(loudnessAtWhichItYields + room * over / (1 + over), sample);
}

}  // namespace

void Mixer::Play(LifeHandle channel, AudioClip& clip, Kind kind, float volume) {
    // A loop may begin anywhere in its wave, which would click at full volume.
    const float firstVolume = kind == Kind::LoopingClip ? 0 : volume;
    Voice voice = {channel, clip.GetSamples(), kind, volume, firstVolume};
    const std::lock_guard lock(mutex);
    if (kind == Kind::OneShot) {
        if (!FitIntoRow(voice, clip)) return;
        MakeRoomFor(*voice.samples);
    }
    if (clip.pitchSpread > 0) {
        randomState = randomState * 1664525 + 1013904223;
        voice.step += clip.pitchSpread * (static_cast<double>(randomState >> 8) / (1 << 23) - 1);
    }
    voices.push_back(std::move(voice));
}

// A sound that repeats quickly gets softer, and may get higher. Returns false if it comes too soon to be
// heard as a separate sound.
bool Mixer::FitIntoRow(Voice& voice, const AudioClip& clip) const {
    const auto last = std::find_if(voices.rbegin(), voices.rend(), [&](const Voice& other) {
        return other.kind == Kind::OneShot && other.samples == voice.samples && !other.ending;
    });
    if (last == voices.rend()) return true;
    const auto pause = static_cast<float>(last->position / sampleRate);
    if (pause < sameClipPause) return false;
    voice.share = std::clamp(pause / unhurriedPause, softestInRow, 1.0f);
    voice.repeats = last->repeats + 1;
    voice.step += clip.climb * static_cast<float>(std::min(voice.repeats, longestClimb));
    return true;
}

// Ends the oldest short sounds first, because most of each has already been heard.
void Mixer::MakeRoomFor(const ClipSamples& samples) {
    const auto drop = [&](auto test) {
        const auto oldest = std::find_if(voices.begin(), voices.end(), test);
        if (oldest != voices.end()) oldest->ending = true;
    };
    const auto isSame = [&](const Voice& voice) {
        return voice.kind == Kind::OneShot && voice.samples.get() == &samples && !voice.ending;
    };
    if (std::count_if(voices.begin(), voices.end(), isSame) >= maxVoicesOfOneClip) drop(isSame);
    if (voices.size() >= maxVoices) {
        drop([](const Voice& voice) { return voice.kind == Kind::OneShot && !voice.ending; });
    }
}

// Lowers a loop that plays several times at once. Otherwise, five heroes with lasers would drown everything
// else.
void Mixer::BalanceLoops() {
    for (Voice& voice : voices) {
        if (voice.kind != Kind::LoopingClip || voice.ending) continue;
        const auto equal = std::ranges::count_if(voices, [&voice](const Voice& other) {
            return other.kind == Kind::LoopingClip && other.samples == voice.samples && !other.ending;
        });
        voice.crowdShare = 1 / std::sqrt(static_cast<float>(equal));
    }
}

void Mixer::SetVolume(LifeHandle channel, float volume) {
    const std::lock_guard lock(mutex);
    for (Voice& voice : voices) {
        if (voice.channel == channel) voice.volume = volume;
    }
}

void Mixer::Stop(LifeHandle channel) {
    const std::lock_guard lock(mutex);
    for (Voice& voice : voices) {
        if (voice.channel == channel) voice.ending = true;
    }
}

void Mixer::StopClip(LifeHandle channel) {
    const std::lock_guard lock(mutex);
    for (Voice& voice : voices) {
        if (voice.channel == channel && voice.kind != Kind::OneShot) voice.ending = true;
    }
}

int Mixer::CountVoices() {
    const std::lock_guard lock(mutex);
    return static_cast<int>(voices.size());
}

void Mixer::Mix(std::span<float> output) {
    std::ranges::fill(output, 0.0f);
    const std::lock_guard lock(mutex);
    BalanceLoops();
    std::erase_if(voices, [&](Voice& voice) { return !Add(voice, output); });
    for (float& sample : output) sample = Press(sample * wholeVolume);
}

bool Mixer::Add(Voice& voice, std::span<float> output) {
    // A sound that has not begun yet ends without a fade: even a short one would contain the whole crack of a
    // shot.
    if (voice.ending && voice.position == 0) return false;
    if (!voice.samples->isReady) return true;
    const std::vector<std::int16_t>& samples = voice.samples->values;
    const std::size_t frames = samples.size() / 2;
    for (std::size_t i = 0; i + 1 < output.size(); i += 2) {
        const float wanted = voice.ending ? 0 : voice.volume * voice.crowdShare;
        voice.heardVolume += std::clamp(wanted - voice.heardVolume, -volumeStep, volumeStep);
        if (voice.ending && voice.heardVolume <= 0) return false;

        if (voice.position >= static_cast<double>(frames)) {
            if (voice.kind != Kind::LoopingClip || frames == 0) return false;
            voice.position -= static_cast<double>(frames);
        }
        const float loudness = voice.heardVolume * voice.share;
        const auto frame = static_cast<std::size_t>(voice.position);
        const std::size_t next =
            frame + 1 < frames ? frame + 1 : (voice.kind == Kind::LoopingClip ? 0 : frame);
        const float part = static_cast<float>(voice.position - static_cast<double>(frame));
        for (std::size_t side = 0; side < 2; ++side) {
            const float from = samples[frame * 2 + side], to = samples[next * 2 + side];
            output[i + side] += (from + (to - from) * part) / 32768 * loudness;
        }
        voice.position += voice.step;
    }
    return true;
}

void StartSound() {
    // Make these before any song: a song takes a second, and the first shot must not wait for that.
    for (SoundEffect* effect : AllAssets<SoundEffect>()) effect->GetSamples();
    for (Song* song : AllAssets<Song>()) {
        if (!song->repeats) song->GetSamples();
    }
    activeMixer = std::make_unique<Mixer>();
}

void OpenLoudspeakers() {
    const bool opened =
        OpenSoundOutput([mixer = activeMixer.get()](std::span<float> output) { mixer->Mix(output); });
    if (!opened) activeMixer.reset();
}

void StopSound() {
    CloseSoundOutput();
    activeMixer.reset();
}

Mixer* ActiveMixer() { return activeMixer.get(); }
