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

/// Whether the device has been removed, for example because the sound server restarts. Atomic, because SDL
/// reports that on another thread.
std::atomic<bool> isLost = false;

int OnEvent(void*, SDL_Event* event) {
    // `which` is 0 if the removed device wasn't open.
    const bool isOurs = event->type == SDL_AUDIODEVICEREMOVED && event->adevice.which != 0;
    if (isOurs && !event->adevice.iscapture) isLost = true;
    return 0;
}

bool OpenDevice() {
    // Some drivers print messages if a missing device is opened.
    const bool hasDevice = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && SDL_GetNumAudioDevices(false) != 0;
    constexpr const char* defaultDevice = nullptr;
    constexpr int allowedChanges = 0;
    const bool isOpen = hasDevice && Mix_OpenAudioDevice(frequency, AUDIO_S16SYS, outputChannels,
                                                         bufferSamples, defaultDevice, allowedChanges) == 0;
    if (isOpen) {
        Mix_AllocateChannels(mixerChannels);
        SDL_AddEventWatch(&OnEvent, nullptr);
        return true;
    }
    static bool isReported = false;
    if (!isReported) Log::Info("No sound device ({}): the client stays silent", SDL_GetError());
    isReported = true;
    // If audio was never initialized, quitting it would shut down SDL's events, which the window needs.
    if (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return false;
}

void CloseDevice() {
    SDL_DelEventWatch(&OnEvent, nullptr);
    Mix_AllocateChannels(0); // so that no channel can be used any more
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

} // namespace

bool Open() {
    // Looking for a device takes some milliseconds, and there may never be one. The pauses between attempts
    // therefore get longer.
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
