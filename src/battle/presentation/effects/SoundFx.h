#pragma once

#include "app/kit/SingletonComponent.h"
#include "engine/audio/SoundPool.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

/// Plays the sounds of effects by their file names. All of them are loaded before a battle begins, so that
/// none has to be decoded during a hit. See SkillSoundFx and BuffSoundFx below.
template <class T>
class SoundFx : public SingletonComponent<T> {
public:
    static constexpr SingletonAttribute singleton{.destroyOnLoad = true}; ///< the sounds take 15 MB

    using Clips = std::map<std::string, std::shared_ptr<AudioClip>>;
    /// Calls back with the sounds of these names, or with all sounds if `keys` is empty. May do so later.
    using Loader = std::function<void(const std::vector<std::string>& keys, Callback<Clips> onLoaded)>;

    /// If more than this many sounds are playing, new ones are dropped, because too many would become noise.
    static constexpr int maxConcurrent = 2;

    Loader asyncLoader;
    std::function<float()> getVolumn; ///< returns the volume of the next sound, from 0 to 1; may be empty

    /// Ends once the sounds are loaded.
    Routine Preload(std::vector<std::string> keys);
    /// Loads the sounds with these names from a folder of the client's files, or all of them if `keys` is
    /// empty. Can be called from any thread.
    static Clips PreloadResources(const std::string& folder, std::vector<std::string> keys);

    /// Does nothing if there's no such sound.
    void PlayOneShot(const std::string& key);
    void Stop(const std::string& key) { pool.Stop(key); }
    /// Removes all sounds and the volume function.
    void Clear();

private:
    Clips clips;
    SoundPool pool{maxConcurrent + 1};
};

/// A skill has up to three sounds, named after the id of its effect.
class SkillSoundFx : public SoundFx<SkillSoundFx> {
public:
    static std::string KeyAttack(const std::string& name) { return name + "_attack"; }
    static std::string KeyFly(const std::string& name) { return name + "_fly"; }
    static std::string KeyHit(const std::string& name) { return name + "_hit"; }
};

/// A buff has one sound, with the same name as its effect.
class BuffSoundFx : public SoundFx<BuffSoundFx> {};
