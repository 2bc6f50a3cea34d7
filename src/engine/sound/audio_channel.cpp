#include "engine/sound/audio_channel.h"

#include <algorithm>
#include <limits>

#include "engine/clock.h"
#include "engine/sound/mixer.h"

// Whether a sound is playing depends on the clock, not on the loudspeakers, so that a game without sound
// behaves the same.

void AudioChannel::Play() {
    if (Mixer* mixer = ActiveMixer()) mixer->StopClip(Life());
    endOfClip = 0;
    if (!clip || !IsActive()) return;
    endOfClip = loop ? std::numeric_limits<double>::infinity() : Now().realTime + clip->GetSeconds();
    if (Mixer* mixer = ActiveMixer()) {
        mixer->Play(Life(), *clip, loop ? Mixer::Kind::LoopingClip : Mixer::Kind::Clip, volume);
    }
}

void AudioChannel::Prepare(AudioClip* next) {
    if (next && ActiveMixer()) next->GetSamples();
}

void AudioChannel::PlayOneShot(AudioClip* sound) {
    if (!sound || !IsActive()) return;
    endOfOneShots = std::max(endOfOneShots, Now().realTime + sound->GetSeconds());
    if (Mixer* mixer = ActiveMixer()) mixer->Play(Life(), *sound, Mixer::Kind::OneShot, volume);
}

void AudioChannel::Stop() {
    endOfClip = endOfOneShots = 0;
    if (Mixer* mixer = ActiveMixer()) mixer->Stop(Life());
}

bool AudioChannel::IsPlaying() const { return Now().realTime < std::max(endOfClip, endOfOneShots); }

void AudioChannel::Update() {
    if (Mixer* mixer = ActiveMixer()) mixer->SetVolume(Life(), volume);
}
