#include "platform/sound_output.h"

#include <SDL.h>
#include <fmt/format.h>

#include "platform/log.h"

namespace {

constexpr int bufferFrames = 1024;  // 23 ms: short enough that a shot is heard with its flash

SDL_AudioDeviceID device = 0;
std::function<void(std::span<float>)> fillSamples;

void FillBuffer(void*, Uint8* bytes, int length) {
    fillSamples({reinterpret_cast<float*>(bytes), static_cast<std::size_t>(length) / sizeof(float)});
}

bool OpenDevice() {
    SDL_AudioSpec wanted = {};
    wanted.freq = sampleRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = bufferFrames;
    wanted.callback = FillBuffer;
    device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (device == 0) LogWarning(fmt::format("No sound: {}", SDL_GetError()));
    SDL_PauseAudioDevice(device, 0);
    return device != 0;
}

}  // namespace

bool OpenSoundOutput(std::function<void(std::span<float>)> fill) {
    CloseSoundOutput();
    fillSamples = std::move(fill);
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) {
        LogWarning(fmt::format("No sound: {}", SDL_GetError()));
        return false;
    }
    if (!OpenDevice()) CloseSoundOutput();
    return device != 0;
}

void MendSoundOutput() {
    if (!SDL_WasInit(SDL_INIT_AUDIO) || SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED) return;
    SDL_CloseAudioDevice(device);
    OpenDevice();
}

void CloseSoundOutput() {
    if (!SDL_WasInit(SDL_INIT_AUDIO)) return;
    SDL_CloseAudioDevice(device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    device = 0;
}
