/*
 * Implements the audio interface with empty methods, so that callers can use it like the real
 * service; it keeps no state and saves no settings.
 */
#pragma once

#include "app/audio/IAudioService.h"

/// Replaces the AudioManager where no sound is wanted, such as in tests.
struct SilentAudioService : IAudioService {
    void SetGlobalMusicVolume(int) override {}
    void SetGlobalSfxVolume(int) override {}
    // The same answer as for an effects volume of 0.
    bool IsSfxOn() const override { return false; }

    void PlaySfxSound(const std::string&) override {}
    void PlayOnceShot(std::shared_ptr<AudioClip>) override {}

    void PlayMusic(const std::string&) override {}
    using IAudioService::SetLocalVol;
    void SetLocalVol(int) override {}
    void FadeMusic(int, int) override {}
    void PauseMusic() override {}
    void UnPauseMusic() override {}
    void ReleaseMusic() override {}
};
