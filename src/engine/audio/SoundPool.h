#pragma once

#include "engine/audio/AudioClip.h"

#include <cstdint>
#include <string_view>
#include <vector>

/// A sound effect that was started. Once it has ended, its operations do nothing.
class Sound {
public:
    bool IsPlaying() const;
    void Stop();
    /// Lets a repeating sound come to its end.
    void EndLoop();

private:
    friend class SoundPool;

    int channel = -1;
    int playNumber = 0; ///< which of the channel's sounds it is
    std::uint32_t start = 0;
    std::uint32_t length = 1;
};

/// Plays sound effects, a limited number at a time: a surplus one is dropped, so that a crowd of effects
/// doesn't become noise.
class SoundPool {
public:
    explicit SoundPool(int maxSounds = 16);
    ~SoundPool();
    SoundPool(const SoundPool&) = delete;

    /// `volume` goes from 0 to 1 and comes before the pool's own.
    Sound Play(std::shared_ptr<AudioClip> clip, float volume = 1, bool loop = false);

    /// Stops the oldest sound that plays the clip of this name.
    void Stop(std::string_view clipName);
    void StopAll();

    /// From 0 to 1, for all sounds of the pool, running ones too.
    void SetVolume(float volume);

private:
    struct Running {
        Sound sound;
        std::shared_ptr<AudioClip> clip;
        float volume;
    };

    int maxSounds;
    float volume = 1;
    std::vector<Running> running; ///< and ended ones until the next Play
};
