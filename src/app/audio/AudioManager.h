#pragma once

#include "app/audio/IAudioService.h"
#include "app/kit/SingletonComponent.h"
#include "engine/audio/SoundPool.h"
#include "engine/core/Task.h"

#include <map>

/// The game's music and sound effects, at the volumes that the player has set.
class AudioManager : public SingletonComponent<AudioManager>, public IAudioService {
public:
    int GlobalMusicVolume() const { return globalMusicVolume; }
    int GlobalSfxVolume() const { return globalSfxVolume; }
    /// The name of the music that was requested last, even if it is muted or still loading.
    const std::string& CurrentPlayingBGM() const { return currentBGMName; }

    void SetGlobalMusicVolume(int percent) override;
    void SetGlobalSfxVolume(int percent) override;
    bool IsSfxOn() const override { return globalSfxVolume > 0; }

    /// Plays a sound effect, but the same one only once per frame.
    void PlaySfxSound(const std::string& name) override;
    /// Loads a sound effect ahead of its first use.
    void PrepareSfx(const std::string& name);
    /// Like PlaySfxSound, but does nothing if `name` is empty.
    void PlayBattleSfx(const std::string& name);
    void PlayOnceShot(std::shared_ptr<AudioClip> clip) override;

    void PlayMusic(const std::string& name) override;
    /// Loads music from the downloadable content and plays it, unless other music has been requested
    /// meanwhile. Does nothing if `name` was also the last request.
    void PlayBattleMusic(const std::string& name);
    using IAudioService::SetLocalVol;
    void SetLocalVol(int percent) override;
    void FadeMusic(int from, int to) override;
    void PauseMusic() override;
    void UnPauseMusic() override;
    void ReleaseMusic() override;

protected:
    void InitManager() override;

private:
    struct Effect {
        std::shared_ptr<AudioClip> clip; ///< null if there's no such sound
        std::int64_t lastFrame = -1;     ///< the frame in which it was last played
    };

    Effect& GetOrLoadEffect(const std::string& name);
    void Play(std::shared_ptr<AudioClip> clip);
    void ApplyMusicVolume();
    Task<> LoadBattleMusic(std::string name);

    int globalMusicVolume = 50;
    int globalSfxVolume = 100;
    int localMusicVolume = 50;
    std::string currentBGMName;
    std::shared_ptr<AudioClip> music;
    SoundPool effects;
    std::map<std::string, Effect> effectsByName; ///< all that have been requested so far
};
