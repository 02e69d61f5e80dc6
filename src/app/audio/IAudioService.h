#pragma once

#include <memory>
#include <string>

class AudioClip;

/// Music and sound effects for screens, found as Locator<IAudioService>. All volumes are in percent. Sounds
/// are named after their files in "sounds", such as "UI/BattleStart"; see also SoundNames.
struct IAudioService {
    virtual ~IAudioService() = default;

    // The player's settings, which are saved. Nothing is played at volume 0.
    virtual void SetGlobalMusicVolume(int percent) = 0;
    virtual void SetGlobalSfxVolume(int percent) = 0;
    virtual bool IsSfxOn() const = 0;

    virtual void PlaySfxSound(const std::string& name) = 0;
    virtual void PlayOnceShot(std::shared_ptr<AudioClip> clip) = 0;

    /// Replaces the current music. Plays from the start, in a loop.
    virtual void PlayMusic(const std::string& name) = 0;
    /// Sets how loud the current music is compared to other music.
    virtual void SetLocalVol(int percent) = 0;
    /// The same, but from 0 to 1 instead of in percent.
    void SetLocalVol(float share) { SetLocalVol(static_cast<int>(share * 100)); }
    /// Changes the volume gradually, within one second.
    virtual void FadeMusic(int from, int to) = 0;
    virtual void PauseMusic() = 0;
    /// Plays the paused music again, from its start.
    virtual void UnPauseMusic() = 0;
    virtual void ReleaseMusic() = 0;
};
