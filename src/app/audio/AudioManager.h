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
    /// The name of the music that was asked for last, even if it is silent or still on its way.
    const std::string& CurrentPlayingBGM() const { return currentBGMName; }

    void SetGlobalMusicVolume(int percent) override;
    void SetGlobalSfxVolume(int percent) override;
    bool IsSfxOn() const override { return globalSfxVolume > 0; }

    /// Once a frame at most.
    void PlaySfxSound(const std::string& name) override;
    /// Reads a sound ahead of its first use.
    void PrepareSfx(const std::string& name);
    /// The same; without a name nothing.
    void PlayBattleSfx(const std::string& name);
    void PlayOnceShot(std::shared_ptr<AudioClip> clip) override;

    void PlayMusic(const std::string& name) override;
    /// Music of the downloadable content: it begins when it has come, unless other music was asked for
    /// meanwhile. What plays already goes on.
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
        std::shared_ptr<AudioClip> clip; ///< none where there is no such sound
        std::int64_t lastFrame = -1;     ///< in which it was played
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
    std::map<std::string, Effect> effectsByName; ///< those that were asked for so far
};
