#pragma once

#include "app/kit/SingletonComponent.h"
#include "engine/audio/SoundPool.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

/// The sounds of effects, by the names of their files. A battle loads them all before it begins, so that none
/// is unpacked in the middle of a blow. See SkillSoundFx and BuffSoundFx below.
template <class T>
class SoundFx : public SingletonComponent<T> {
public:
    static constexpr SingletonAttribute singleton{.destroyOnLoad = true}; ///< they need 15 MB

    using Clips = std::map<std::string, std::shared_ptr<AudioClip>>;
    /// Hands over the sounds of these names, or all without any, now or later.
    using Loader = std::function<void(const std::vector<std::string>& keys, Callback<Clips> onLoaded)>;

    /// One more may begin while so many play. The next is dropped, or a crowd becomes noise.
    static constexpr int maxConcurrent = 2;

    Loader asyncLoader;
    std::function<float()> getVolumn; ///< from 0 to 1, for the next sound; 1 without it

    /// Ends when the sounds are there.
    Routine Preload(std::vector<std::string> keys);
    /// Those of these names in a folder of the client's files, or all that lie there. Any thread may ask.
    static Clips PreloadResources(const std::string& folder, std::vector<std::string> keys);

    /// Nothing without such a sound.
    void PlayOneShot(const std::string& key);
    void Stop(const std::string& key) { pool.Stop(key); }
    /// Forgets all sounds and the volume.
    void Clear();

private:
    Clips clips;
    SoundPool pool{maxConcurrent + 1};
};

/// Each skill has up to three, named by the id of its effect.
class SkillSoundFx : public SoundFx<SkillSoundFx> {
public:
    static std::string KeyAttack(const std::string& name) { return name + "_attack"; }
    static std::string KeyFly(const std::string& name) { return name + "_fly"; }
    static std::string KeyHit(const std::string& name) { return name + "_hit"; }
};

/// A buff has one, named like its effect.
class BuffSoundFx : public SoundFx<BuffSoundFx> {};
