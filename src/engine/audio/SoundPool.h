#pragma once

#include "engine/audio/AudioClip.h"

#include <cstdint>
#include <string_view>
#include <vector>

/// A sound effect that was started. Once it has ended, its functions do nothing.
class Sound {
public:
    bool IsPlaying() const;
    void Stop();
    /// Lets a looping sound end with its current loop.
    void EndLoop();

private:
    friend class SoundPool;

    int channel = -1;
    int playNumber = 0; ///< which of the sounds on its channel this is
    std::uint32_t start = 0;
    std::uint32_t length = 1;
};

/// Plays sound effects, but only a limited number at a time. Surplus ones are dropped, so that many effects
/// at once don't become noise.
class SoundPool {
public:
    explicit SoundPool(int maxSounds = 16);
    ~SoundPool();
    SoundPool(const SoundPool&) = delete;

    /// `volume` goes from 0 to 1 and is multiplied by the pool's own.
    Sound Play(std::shared_ptr<AudioClip> clip, float volume = 1, bool loop = false);

    /// Stops the oldest sound that is playing the clip with this name.
    void Stop(std::string_view clipName);
    void StopAll();

    /// From 0 to 1, for all sounds of the pool, including those that are playing.
    void SetVolume(float volume);

private:
    struct Running {
        Sound sound;
        std::shared_ptr<AudioClip> clip;
        float volume;
    };

    int maxSounds;
    float volume = 1;
    std::vector<Running> running; ///< includes sounds that have ended since the last Play
};
