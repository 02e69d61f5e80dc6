/*
 * Keeps the sounds of effects by name and plays them through a small pool. Preload passes its keys
 * to asyncLoader and waits until the clips have arrived; PreloadResources does the actual reading
 * and touches no member, so a loader can run it on another thread.
 */
#include "battle/presentation/effects/SoundFx.h"

#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"

#include <filesystem>

REFLECT(SkillSoundFx, Component) {}
REFLECT(BuffSoundFx, Component) {}

template <class T>
Routine SoundFx<T>::Preload(std::vector<std::string> keys) {
    if (!asyncLoader) co_return;
    const auto isLoaded = std::make_shared<bool>(false);
    asyncLoader(keys, {this, [this, isLoaded](const Clips& loaded) {
                           // Replaces all earlier clips, even if only some keys were requested.
                           clips = loaded;
                           *isLoaded = true;
                       }});
    const Wait loaded = Until([isLoaded] { return *isLoaded; });
    if (!*isLoaded) co_await loaded; // the loader may have called back at once
}

template <class T>
typename SoundFx<T>::Clips SoundFx<T>::PreloadResources(const std::string& folder,
                                                        std::vector<std::string> keys) {
    std::vector<std::string> paths;
    if (keys.empty()) paths = Resources::List(folder); // all sounds
    for (const std::string& key : keys) paths.push_back(folder + "/" + key + ".ogg");
    Clips found;
    for (const std::string& path : paths) {
        const std::string name = std::filesystem::path(path).stem().string();
        // The key is the file name without folder and extension, so the first of several files
        // with the same stem wins.
        if (found.contains(name)) continue;
        auto content = Resources::Read(path);
        auto clip = content ? AudioClip::FromFile(name, std::move(*content)) : nullptr;
        // Files that can't be read or turned into a clip are left out, and playing them later does
        // nothing.
        if (!clip) continue;
        if (!keys.empty()) Log::Info("preload sound: {}", name);
        found.emplace(name, std::move(clip));
    }
    return found;
}

template <class T>
void SoundFx<T>::PlayOneShot(const std::string& key) {
    const auto found = clips.find(key);
    if (found != clips.end()) pool.Play(found->second, getVolumn ? getVolumn() : 1);
}

template <class T>
void SoundFx<T>::Clear() {
    pool.StopAll();
    clips.clear();
    // Sounds play at volume 1 until a new function is set. The loader is kept, so Preload can fill
    // the clips again.
    getVolumn = nullptr;
}

// The templates are defined in this file, so each new kind of sound needs its own line here.
template class SoundFx<SkillSoundFx>;
template class SoundFx<BuffSoundFx>;
