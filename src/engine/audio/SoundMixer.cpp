#include "engine/audio/SoundMixer.h"

#include "engine/core/Log.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <cmath>
#include <cstdint>
#include <utility>

namespace SoundMixer {

namespace {

constexpr int bytesASecond = frequency * sides * 2;
constexpr int samplesAtOnce = 1024; // about 23 ms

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
    return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && SDL_GetNumAudioDevices(false) != 0 &&
           Mix_OpenAudioDevice(frequency, AUDIO_S16SYS, sides, samplesAtOnce, nullptr, 0) == 0;
}

/// False when it is a silent one.
bool OpenAny() {
    const bool isHeard = OpenDevice();
    if (!isHeard) {
        [[maybe_unused]] static const bool isTold =
            (Log::Info("There is no sound device ({}), so the client stays silent", SDL_GetError()), true);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
        OpenDevice();
        SDL_ResetHint(SDL_HINT_AUDIODRIVER);
    }
    Mix_AllocateChannels(channels);
    SDL_AddEventWatch(&OnEvent, nullptr);
    return isHeard;
}

/// Opens the device anew, where the music begins again. Other sounds are over.
bool Replace() {
    struct Track {
        Mix_Chunk* samples = nullptr;
        bool isPaused = false;
    };
    std::array<Track, musicChannels> tracks;
    for (int i = 0; i < musicChannels; ++i) {
        if (Mix_Playing(i) && Mix_FadingChannel(i) != MIX_FADING_OUT)
            tracks[i] = {Mix_GetChunk(i), Mix_Paused(i) != 0};
    }
    SDL_DelEventWatch(&OnEvent, nullptr);
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    const bool isHeard = OpenAny();
    for (int i = 0; i < musicChannels; ++i) {
        if (!tracks[i].samples) continue;
        Mix_FadeInChannel(i, tracks[i].samples, -1, FadeTime(0));
        if (tracks[i].isPaused) Mix_Pause(i);
    }
    return isHeard;
}

} // namespace

void Open() {
    // Trying stops the game for a moment, and there may never be a device.
    constexpr Uint32 firstPause = 5000, longestPause = 60'000;
    static Uint32 pause = firstPause;
    static Uint32 nextTry = 0;
    static bool isOpen = false;
    if (isOpen && !(isLost && SDL_TICKS_PASSED(SDL_GetTicks(), nextTry))) return;
    isLost = false;
    const bool isHeard = std::exchange(isOpen, true) ? Replace() : OpenAny();
    if (!isHeard) {
        isLost = true;
        nextTry = SDL_GetTicks() + pause;
    }
    pause = isHeard ? firstPause : std::min(2 * pause, longestPause);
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
