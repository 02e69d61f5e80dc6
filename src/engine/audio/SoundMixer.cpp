#include "engine/audio/SoundMixer.h"

#include "engine/core/Log.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdint>

namespace SoundMixer {

namespace {

constexpr int bytesPerSecond = frequency * outputChannels * 2;
constexpr int bufferSamples = 1024; // about 23 ms

/// The device has gone, as when the sound server restarts. SDL tells it on a thread of its own.
std::atomic<bool> isLost = false;

int OnEvent(void*, SDL_Event* event) {
    // A device that nobody had opened has no number.
    const bool isOurs = event->type == SDL_AUDIODEVICEREMOVED && event->adevice.which != 0;
    if (isOurs && !event->adevice.iscapture) isLost = true;
    return 0;
}

bool OpenDevice() {
    // Opening one that isn't there makes some drivers talkative.
    const bool hasDevice = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && SDL_GetNumAudioDevices(false) != 0;
    const bool isOpen = hasDevice && Mix_OpenAudioDevice(frequency, AUDIO_S16SYS, outputChannels,
                                                         bufferSamples, nullptr, 0) == 0;
    if (isOpen) {
        Mix_AllocateChannels(mixerChannels);
        SDL_AddEventWatch(&OnEvent, nullptr);
        return true;
    }
    static bool isReported = false;
    if (!isReported) Log::Info("No sound device ({}): the client stays silent", SDL_GetError());
    isReported = true;
    // One that never began would take the window's events along.
    if (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return false;
}

void CloseDevice() {
    SDL_DelEventWatch(&OnEvent, nullptr);
    Mix_AllocateChannels(0); // nobody may ask for one any more
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

} // namespace

bool Open() {
    // Looking for one takes some milliseconds, and there may never be any.
    constexpr Uint32 firstPause = 5000, longestPause = 60'000;
    static Uint32 pause = firstPause;
    static Uint32 nextTry = 0;
    static bool isOpen = false;
    const bool wasLost = isLost.exchange(false);
    if (wasLost) {
        CloseDevice();
        isOpen = false;
        nextTry = SDL_GetTicks();
    }
    if (isOpen || !SDL_TICKS_PASSED(SDL_GetTicks(), nextTry)) return isOpen;
    isOpen = OpenDevice();
    nextTry = SDL_GetTicks() + pause;
    pause = isOpen ? firstPause : std::min(2 * pause, longestPause);
    if (isOpen) onOpened();
    return isOpen;
}

int ToMixerVolume(float volume) {
    return static_cast<int>(std::lround(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME));
}

int ToFadeMilliseconds(float seconds) {
    return std::max(static_cast<int>(seconds * 1000), 10);
}

unsigned GetMilliseconds(const Mix_Chunk& samples) {
    return static_cast<unsigned>(samples.alen * std::uint64_t(1000) / bytesPerSecond) + 1;
}

} // namespace SoundMixer
