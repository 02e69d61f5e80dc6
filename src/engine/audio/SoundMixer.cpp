#include "engine/audio/SoundMixer.h"

#include "engine/core/Log.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace SoundMixer {

namespace {

constexpr int frequency = 44100;
constexpr int bytesASecond = frequency * 2 * 2; // two channels of 16 bits
constexpr int samplesAtOnce = 1024;             // about 23 ms

bool OpenDevice() {
    // Opening one that isn't there makes some drivers talkative.
    return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && SDL_GetNumAudioDevices(false) != 0 &&
           Mix_OpenAudio(frequency, AUDIO_S16SYS, 2, samplesAtOnce) == 0;
}

bool OpenAny() {
    if (!OpenDevice()) {
        Log::Info("There is no sound device ({}), so the client stays silent", SDL_GetError());
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
        if (!OpenDevice()) return false;
    }
    // Named now, since sounds may be unpacked on several threads later.
    Mix_Init(MIX_INIT_OGG | MIX_INIT_MP3 | MIX_INIT_FLAC);
    Mix_AllocateChannels(channels);
    return true;
}

} // namespace

void Open() {
    [[maybe_unused]] static const bool isOpen = OpenAny();
}

int Steps(float volume) {
    return static_cast<int>(std::lround(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME));
}

int FadeTime(float seconds) {
    return std::max(static_cast<int>(seconds * 1000), 10);
}

unsigned Length(const Mix_Chunk& samples) {
    return static_cast<unsigned>(samples.alen * std::uint64_t(1000) / bytesASecond) + 1;
}

} // namespace SoundMixer
