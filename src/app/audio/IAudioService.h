#pragma once

#include <memory>
#include <string>

class AudioClip;

/// What screens ask of the sound, through Locator<IAudioService>. All volumes are in percent. Sounds are
/// named by their files below "sounds", such as "UI/BattleStart"; see also SoundNames.
struct IAudioService {
    virtual ~IAudioService() = default;

    // The player's settings. They outlive the run; at 0 there is none at all.
    virtual void SetGlobalMusicVolume(int percent) = 0;
    virtual void SetGlobalSfxVolume(int percent) = 0;
    virtual bool IsSfxOn() const = 0;

    virtual void PlaySfxSound(const std::string& name) = 0;
    virtual void PlayOnceShot(std::shared_ptr<AudioClip> clip) = 0;

    /// Plays it from its beginning, again and again, in the place of the music before.
    virtual void PlayMusic(const std::string& name) = 0;
    /// How loud this music is compared to other music.
    virtual void SetLocalVol(int percent) = 0;
    /// The same from 0 to 1.
    void SetLocalVol(float share) { SetLocalVol(static_cast<int>(share * 100)); }
    /// Takes a second.
    virtual void FadeMusic(int from, int to) = 0;
    virtual void PauseMusic() = 0;
    /// Begins the paused music anew.
    virtual void UnPauseMusic() = 0;
    virtual void ReleaseMusic() = 0;
};
