/*
 * Sets up the static options of both effect classes, unpacks two sprite sheets and starts to load
 * the sounds. The sounds take a round trip: Preload calls asyncLoader, a worker reads and decodes
 * the files, and the result is posted back to the main thread.
 */
#include "battle/presentation/effects/InitVFX.h"

#include "app/audio/AudioManager.h"
#include "battle/presentation/effects/BuffEffect.h"
#include "battle/presentation/effects/SkillEffect.h"
#include "battle/presentation/effects/SoundFx.h"
#include "engine/audio/SoundMixer.h"
#include "engine/core/Layout.h"
#include "engine/core/MainThread.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Worker.h"

static std::shared_ptr<const Layout> FindLayout(const std::string& address) {
    return Layout::Exists(address) ? Layout::Get(address) : nullptr;
}

template <class T>
static void InitSounds(Component& battle, const char* folder) {
    using Clips = typename T::Clips;
    T& sounds = *T::Instance();
    // Evaluated for each sound, so a changed setting applies from the next one on. A setting of 80
    // gives 0.8.
    sounds.getVolumn = [] { return static_cast<float>(AudioManager::Instance()->GlobalSfxVolume()) * 0.01f; };
    // Decoding all sounds takes up to 0.2 s, so another thread does it.
    const auto worker = std::make_shared<Worker>();
    // The loader shares ownership of the worker, which would otherwise be destroyed when this
    // function returns, perhaps before the sounds are decoded.
    sounds.asyncLoader = [folder, worker](const std::vector<std::string>& keys, Callback<Clips> onLoaded) {
        SoundMixer::Open();
        worker->Do([folder, keys, onLoaded = std::move(onLoaded)]() mutable {
            Clips clips = T::PreloadResources(folder, keys);
            for (const auto& [name, clip] : clips) clip->Samples(); // decodes the sound
            // The callback replaces the clips that PlayOneShot reads, so it must not run on the
            // worker's thread.
            MainThread::Post([clips = std::move(clips), onLoaded = std::move(onLoaded)] { onLoaded(clips); });
        });
    };
    // Must come after asyncLoader is set, since Preload ends at once without it.
    battle.StartRoutine(sounds.Preload({}));
}

void InitVFX(Component& battle) {
    VfxConstants::SkillScale = 1;
    VfxConstants::BuffScale = 1;
    SkillEffect::multipleEffect = true;
    BuffEffect::multipleEffect = true;
    SkillEffect::asyncLoader = FindLayout;
    BuffEffect::asyncLoader = FindLayout;
    // Unpacked ahead: on first use, either sheet would delay the hit too much.
    for (const char* sprite : {"skills/default/burst", "buffs/green/ring"})
        if (const auto found = SpriteCatalogue::Find(sprite)) found->texture->ReadAhead();
    InitSounds<SkillSoundFx>(battle, "SkillSounds");
    InitSounds<BuffSoundFx>(battle, "BuffSounds");
}
